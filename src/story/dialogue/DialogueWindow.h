#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>
#include <optional>

#include "core/data/Flags.h"
#include "engine/animation/Timeline.h"
#include "engine/fields/StoredDictionary.h"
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

/// A speech bubble on one side of the screen, with its speaker's head. Every window gets every line: the
/// speaker's types it, and the others show their character listening.
class DialogueWindow : public Component, public DialogueView {
public:
    /// The side of the screen, and the mode it is used in.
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

    /// Parses "left", "Right" and so on; anything else is Undefined.
    static Position ParsePosition(std::string_view position);

    Position WindowPosition() const { return windowPosition; }

    /// Sets who speaks here; empty for nobody. "none" is an unnamed speaker, whose lines give the name
    /// themselves.
    void ChangeAvatar(std::string_view name);
    const std::string& CharacterName() const { return characterName; }
    bool IsSpokenBy(std::string_view name) const;

    /// Whether its bubble is visible.
    bool IsVisible() const;
    bool IsTyping() const { return isTyping; }

    /// Shows the whole line at once.
    void FinishTyping();
    void UserRequestedViewAdvancement() override;
    void UserRequestedImmediateViewAdvancement();

    void ToggleIcon(const Ref<Sprite>& icon);
    /// The space between the text and either side of the bubble. Null restores the usual margins.
    void SetTextMargin(std::optional<float> margin);
    /// Plays the entry of `animations` with this name, such as a shake.
    void TriggerAnimation(const std::string& trigger);
    /// Shows how long a press has been held to skip the dialogue, from 0 to 1.
    void ShowHoldProgress(float part);
    void HideContinueArrow();

    /// Replaces the bubble by a small one beside the battlefield, where the line finishes typing while the
    /// player goes on playing.
    void MakeSmall();
    /// Hides the small bubble for a while, or shows it again.
    void ShowSmall(bool isShown);
    void ResetWindow();

    void DialogueStarted() override { ResetWindow(); }
    void RunLine(const DialogueLine& line, LineAnswer finished) override;
    void InterruptLine(const DialogueLine& line, LineAnswer finished) override;

protected:
    void OnFrame() override;

private:
    void Clear();
    void Listen();
    void ShowLine(const LineText& line, const std::string& speaker);
    void ChangeDialogType(const std::string& type);
    void SetLocalizedDialogName(const std::string& key);
    void StartTyping(const LineText& line, const std::string& soundKey);
    float ReadSpeed(const LineText& line) const;
    std::vector<Typewriter::Span> ReadSpans(const LineText& line) const;
    void LineAnimationComplete();
    void ShowTyped();
    void Play(const Ref<SoundDef>& sound);

    Position windowPosition = Position::Undefined;
    Ref<DialogueAvatar> avatar;
    float listenerSize = 0.78f;  // scale of the avatar while somebody else speaks; 0 hides it
    Ref<Object> bubble;          // contains everything below
    Ref<UiImage> background;
    StoredDictionary<std::string, Ref<Sprite>> backgrounds;  // keyed by type: "regular", "spike"
    Ref<UiText> text;
    Ref<UiText> dialogName;  // the speaker's name, on a label
    float labelPadding = 62;
    Ref<Object> continueArrow;
    Ref<UiImage> holdFill;
    Ref<UiImage> icon;
    Ref<Timeline> animation;  // plays the tracks of `animations`
    StoredDictionary<std::string, std::vector<Owned<TimelineTrack>>> animations;
    Ref<Object> small;  // replaces the bubble when the window is small; has an avatar and a text

    std::string defaultCharacter;   // speaks here until a script says otherwise; empty: nobody
    std::string defaultDialogType;  // of the bubble; empty: the speaker's own
    bool useTypewriterEffect = true;

    std::string characterName;
    std::string chosenType;  // of the bubble, by the script; empty: the speaker's own
    std::string shownExpression;
    std::string shownHead;
    Typewriter typewriter;
    bool isTyping = false;
    bool isArrowDue = false;                  // visible while a press continues
    std::optional<glm::vec2> initialMargins;  // left and right, where no script has changed them

    BOOST_DESCRIBE_CLASS(DialogueWindow, (Component), (), (),
                         (windowPosition, avatar, listenerSize, bubble, background, backgrounds, text,
                          dialogName, labelPadding, continueArrow, holdFill, icon, animation, animations,
                          small, defaultCharacter, defaultDialogType, useTypewriterEffect))
};

}  // namespace quib
