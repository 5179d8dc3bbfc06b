#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "core/data/Flags.h"
#include "core/data/StoredDictionary.h"
#include "engine/animation/Timeline.h"
#include "engine/basics/Rect.h"
#include "engine/objects/Component.h"
#include "story/dialogue/Typewriter.h"
#include "story/script/DialogueView.h"

namespace engine {
class Sprite;
class UiImage;
class UiText;
}  // namespace engine

namespace quib {

class DialogueAvatar;
class DialogueSystem;

/// A speech bubble at one side of the screen, and the head of its speaker. Every line goes to all windows:
/// the speaker's own types it, and the others listen.
class DialogueWindow : public Component, public DialogueView {
public:
    /// Where it is, and when it is used.
    enum class Position {
        Undefined = 0,
        Left = 1,
        Right = 2,
        Top = 4,
        Bottom = 8,
        Battle = 1024,
        Adventure = 2048
    };
    BOOST_DESCRIBE_NESTED_ENUM(Position, Undefined, Left, Right, Top, Bottom, Battle, Adventure)
    friend constexpr void IsSetOfFlags(Position) {}

    /// "left", "Right" and so on; Undefined for all else.
    static Position ParsePosition(std::string_view position);

    Position WindowPosition() const { return windowPosition; }

    /// Sets who speaks here from now on; empty for nobody. "none" is somebody without a name, whose lines say
    /// whose they are.
    void SetCharacter(std::string_view name);
    const std::string& CharacterName() const { return characterName; }
    bool IsSpokenBy(std::string_view name) const;

    /// How much it would hide of what is seen in that part of the screen: from 0 to 1, as the part is given.
    float Covers(const Rect& part) const;

    /// It shows the last line.
    bool IsVisible() const;
    bool IsTyping() const { return isTyping; }

    /// Shows all of the line.
    void FinishTyping();
    void UserRequestedViewAdvancement() override;
    void UserRequestedImmediateViewAdvancement();

    void ShowIcon(const Ref<Sprite>& icon);
    /// How far the text stays from both sides of the bubble; without a number, as far as in the file.
    void SetTextMargin(std::optional<float> margin);
    /// Shakes it, or whatever else the file has under this name.
    void TriggerAnimation(const std::string& trigger);
    /// A press is held to skip the dialogue: from 0, nothing, to 1.
    void ShowHold(float part);
    void HideContinueArrow();

    /// The line stays beside the field while one plays, and is typed to its end there.
    void MakeSmall();
    void ShowSmall(bool isShown);
    void ResetWindow();

    void DialogueStarted() override { ResetWindow(); }
    void RunLine(const DialogueLine& line, LineAnswer finished) override;
    void InterruptLine(const DialogueLine& line, LineAnswer finished) override;

protected:
    void OnFrame() override;

private:
    void Listen();
    void ShowLine(const LineText& line, const std::string& speaker);
    void ShowBubble(const std::string& type);
    void ShowName(const std::string& key);
    void StartTyping(const LineText& line, const std::string& soundKey);
    float ReadSpeed(const LineText& line) const;
    std::vector<Typewriter::Span> ReadSpans(const LineText& line) const;
    void LineAnimationComplete();
    void ShowTyped();
    void Play(const Ref<SoundDef>& sound);

    Position windowPosition = Position::Undefined;
    Ref<DialogueAvatar> avatar;
    float listenerSize = 0.78f;  // of the head of someone who doesn't speak; 0 hides it
    Ref<Object> bubble;          // with all that follows
    Ref<UiImage> background;
    StoredDictionary<std::string, Ref<Sprite>> backgrounds;  // by type: "regular", "spike"
    Ref<UiText> text;
    Ref<UiText> dialogName;  // on its label
    float labelPadding = 62;
    Ref<Object> continueArrow;
    Ref<UiImage> holdFill;
    Ref<UiImage> icon;
    Ref<Timeline> animation;  // of the whole window, by what has triggered it
    StoredDictionary<std::string, std::vector<Owned<TimelineTrack>>> animations;
    Ref<Object> small;  // shown in its place when it is small: an avatar and a text

    std::string characterName;
    std::string shownExpression;
    std::string shownHead;
    Typewriter typewriter;
    bool isTyping = false;
    std::optional<glm::vec2> plainMargins;  // left and right

    BOOST_DESCRIBE_CLASS(DialogueWindow, (Component), (), (),
                         (windowPosition, avatar, listenerSize, bubble, background, backgrounds, text,
                          dialogName, labelPadding, continueArrow, holdFill, icon, animation, animations,
                          small))
};

}  // namespace quib
