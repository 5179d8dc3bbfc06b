#pragma once

#include "engine/basics/Color.h"
#include "engine/events/Multicast.h"
#include "engine/routines/Routine.h"
#include "story/comics/ComicBreak.h"

namespace engine {
class Sprite;
class Timeline;
}  // namespace engine

namespace quib {

class ComicFrame;
class DialogInComic;

/// A comic, at the top of its template. Its children whose names begin with "frame" are shown one after the
/// other, and what lies in a frame appears piece by piece: the picture, a noise, a bubble. Each tap brings
/// the next one. Some frames have a tag, and a manner of their own.
class ComicProcessor : public Component {
public:
    static constexpr std::string_view TAG_COMIC_BREAK_FRAME = "comic_break_frame";    // see ComicBreak
    static constexpr std::string_view TAG_COMIC_BATTLE_FRAME = "comic_battle_frame";  // before a fight
    /// Plays the dialogue of its ObjectDialogueReference.
    static constexpr std::string_view TAG_COMIC_DIALOG_FRAME = "comic_dialog_frame";

    bool HasFrames() const { return !frames.empty(); }
    /// Reads the whole comic. Ends with the last frame, which stays.
    Routine Read();
    /// The player wants to go on.
    void NextImg();

    bool noGlobalSafeArea = false;  // it goes to the edges of the screen
    Ref<Sprite> backgroundSprite;
    Color backgroundColor{0.11f, 0.106f, 0.2f, 1};

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void ShowFrame(size_t index);
    void ShowImg(size_t index);
    void LeaveFrame();
    void HideContinueButton();
    void PrepareNextFrame() const;
    Routine PlayFramesDialogue();

    Object& Frame() const { return *frames[currentFrameIndex]; }
    bool HasMoreImgs() const;
    bool IsTooEarly() const;
    bool IsTyping() const;

    Ref<SoundDef> imgSound;
    float secondsPerImg = 0;     // until the next piece of a frame comes by itself; 0: never
    Ref<Object> continueButton;  // shows that the comic waits for the player
    float secondsBeforeContinueButton = 5;
    std::vector<BreakStep> breakSteps;
    float timeBeforeFrameSkippable = 1.5f;  // of a frame before a fight
    Ref<Timeline> endAnimation;             // likewise, when it is left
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
    double currentImgTime = 0;
    double lockedUntil = 0;
    double lastInputTime = 0;

    BOOST_DESCRIBE_CLASS(ComicProcessor, (Component), (noGlobalSafeArea, backgroundSprite, backgroundColor),
                         (),
                         (imgSound, secondsPerImg, continueButton, secondsBeforeContinueButton, breakSteps,
                          timeBeforeFrameSkippable, endAnimation, stopPermanentSounds))
};

}  // namespace quib
