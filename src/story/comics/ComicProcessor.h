#pragma once

#include "engine/basics/Color.h"
#include "engine/events/Multicast.h"
#include "engine/routines/Routine.h"
#include "game/catalog/DialogueReference.h"
#include "story/comics/ComicBreak.h"

namespace engine {
class Sprite;
class Timeline;
}  // namespace engine

namespace quib {

class ComicFrame;
class DialogInComic;

/// The root of a comic. Shows its children named "frame..." one after the other. The children of a frame
/// appear one by one: a picture, a noise, a bubble. Each tap brings the next. A tag can give a frame a
/// behaviour of its own.
class ComicProcessor : public Component {
public:
    static constexpr std::string_view TAG_COMIC_BREAK_FRAME = "comic_break_frame";    // see ComicBreak
    static constexpr std::string_view TAG_COMIC_BATTLE_FRAME = "comic_battle_frame";  // shown before a fight
    /// Plays the dialogue of its ObjectDialogueReference.
    static constexpr std::string_view TAG_COMIC_DIALOG_FRAME = "comic_dialog_frame";

    bool HasFrames() const { return !frames.empty(); }
    /// Plays the whole comic. Ends at the last frame and leaves it visible.
    Routine Read();
    /// Called when the player wants to continue.
    void NextImg();
    /// Lets this bubble type its line.
    void OnLineReady(DialogInComic& dialogInComic);

    bool noGlobalSafeArea = false;  // lets it fill the whole screen
    Ref<Sprite> backgroundSprite;
    Color backgroundColor{0.11f, 0.106f, 0.2f, 1};

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void ShowFrame(size_t index);
    void ShowImg(size_t index);
    void TakeStep();
    void LeaveFrame();
    void HideContinueButton();
    void PrepareNextFrame() const;
    Routine PlayFramesDialogue(DialogueReference reference);

    Object& Frame() const { return *frames[currentFrameIndex]; }
    bool HasMoreImgs() const;
    bool IsTooEarly() const;
    bool IsTyping() const;

    Ref<SoundDef> imgSound;
    Ref<Object> continueButton;  // shown if a gamepad's player hasn't pressed anything for a while
    float secondsBeforeContinueButton = 5;
    std::vector<BreakStep> breakSteps;
    float timeBeforeFrameSkippable = 1.5f;  // for frames shown before a fight
    Ref<Timeline> endAnimation;             // played when such a frame is left
    std::vector<Ref<SoundDef>> stopPermanentSounds;

    std::vector<Ref<Object>> frames;
    size_t currentFrameIndex = 0;
    size_t currentImgIndex = 0;
    Ref<ComicFrame> currentFrame;
    Ref<DialogInComic> bubble;
    ComicBreak breaking;
    RoutineHandle dialogue;
    bool isOver = false;
    double currentFrameTime = 0;
    double lockedUntil = 0;
    double lastInputTime = 0;

    BOOST_DESCRIBE_CLASS(ComicProcessor, (Component), (noGlobalSafeArea, backgroundSprite, backgroundColor),
                         (),
                         (imgSound, continueButton, secondsBeforeContinueButton, breakSteps,
                          timeBeforeFrameSkippable, endAnimation, stopPermanentSounds))
};

}  // namespace quib
