#pragma once

#include <functional>

#include "engine/objects/Component.h"
#include "game/flow/DialoguePlayer.h"
#include "story/dialogue/DialogueWindow.h"
#include "story/script/DialogueRunner.h"

namespace engine {
class Locale;
}

namespace quib {

class DialogueCast;
class DialogueContinueButton;
class DialogueOptions;
class GameSave;
class Menu;
class OverTimeButton;
struct OptionsTextSettings;
class TypingStyle;

/// Plays everything that is said in the game: starts and ends dialogues, decides which presses count, and
/// remembers what was played. What scripts can do is in DialogueCommands, what is seen in DialogueWindow. It
/// belongs to the global scene.
class DialogueSystem : public Component, public DialoguePlayer {
public:
    static constexpr int order = -20;

    /// None outside of the game.
    static DialogueSystem* Instance();
    /// Scripts are tried out there without the place that they are about.
    static bool IsInPreview();

    // For everybody: see DialoguePlayer.
    Routine Play(DialogueReference dialogue, Skip skip, bool isAtTop) override;
    void Stop(const DialogueReference& dialogue) override;
    void Do(Deed deed) override;
    DialogueReference Invitation() const override {
        return talk.isLastLineKept ? talk.dialogue : DialogueReference();
    }
    std::optional<bool> Answer() const override { return talk.answer; }
    void SetVariable(const std::string& name, float value) override;
    Multicast<std::string>& OnNodeComplete() override { return onNodeComplete; }

    /// Stops what is running. False if there is no such dialogue; then there is no end to wait for.
    bool StartDialogue(const DialogueReference& dialogue, Skip skip);
    /// The player has skipped it: it counts as played.
    void StopDialog();
    /// Drops the dialogue as if it had never been: its caller is gone.
    void Abandon();

    bool DialogInProgress() const { return talk.isInProgress; }
    const DialogueReference& CurrentDialogue() const { return talk.dialogue; }
    /// Only what was played before can be skipped, and not while an answer is wanted.
    bool CanSkip() const;

    // What the player presses. For a while after each change a press was meant for what was there before.

    enum class Press { Careful, Sure };
    /// The first one shows all of the line, the next one goes on.
    void ContinueButton(Press press);
    /// Goes on at once.
    void AdvanceImmediately();
    bool IsInputLocked() const;
    /// While a key is held, letters come faster.
    void SpeedUp() { speedMultiplier = holdButtonSpeedUp; }
    void ResetSpeedUp() { speedMultiplier = 1; }
    float SpeedMultiplier() const { return speedMultiplier; }

    // For windows.

    const DialogueCast& Cast() const { return *cast; }
    const TypingStyle& Style() const { return *style; }
    DialogueWindow* ActiveWindow() const { return talk.window.Get(); }
    void WindowHasLine(DialogueWindow& window);
    /// Returns whether a press goes on from here, which the window then shows.
    bool LineIsComplete();
    /// In another language: it needn't be typed again.
    bool IsShowingAgain() const { return isShowingAgain; }
    /// Small letters that say how Chinese characters are read.
    bool Furigana() const { return furigana; }
    void SetFurigana(bool value);
    bool Interruptible() const { return talk.isInterruptible; }
    void SetRunningOptions(bool value);

    // For commands.

    DialogueRunner& Runner() const { return *runner; }
    const std::vector<Ref<DialogueWindow>>& Windows() const { return windows; }
    DialogueWindow* GetDialogueWindow(DialogueWindow::Position position) const;
    /// Somebody speaks in one window at a time.
    void AssignCharacter(const std::string& character, DialogueWindow& window);
    void SetAnswer(bool value) { talk.answer = value; }
    void SetCannotSkip(bool value) { talk.cannotBeSkipped = value; }
    /// The next line invites the player to do something: it waits for no press, and stays meanwhile.
    void KeepLastWindowOpen() { talk.keepsLastLine = true; }
    bool IsInvitation() const { return talk.keepsLastLine; }
    /// Hidden while the player can't follow it.
    void ShowInvitation(bool isShown);
    void SetOptionsText(std::optional<OptionsTextSettings> value);
    void ForbidInterruption() { talk.isInterruptible = false; }
    bool TakeForceTopAdventureWindow() { return std::exchange(forceTopAdventureWindow, false); }
    /// Done when the next line shows, or by the next press instead of going on.
    void DoAtNextLine(std::function<void()> deed) { toRunForNextLine.push_back(std::move(deed)); }
    void DoAtNextPress(std::function<void()> deed) { continueOperation.push_back(std::move(deed)); }
    DialogueContinueButton& Presses() const { return *continueButton; }

    /// A dialogue is over, however it ended: undo here what was changed for it.
    enum class End { Played, Stopped };
    Multicast<End> OnDialogueEnd;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    /// State that lasts for one dialogue only.
    struct Talk {
        DialogueReference dialogue{};
        bool isInProgress = false;
        bool isStopped = false;  // as its end is told
        bool isClosing = false;  // at the end of the frame, unless another one begins
        bool wasPlayedBefore = false;
        bool cannotBeSkipped = false;
        bool isInterruptible = true;
        bool asks = false;           // and waits for an answer
        bool keepsLastLine = false;  // after its end
        bool isLastLineKept = false;
        bool goesOnByItself = false;  // from the line that has just begun
        std::optional<bool> answer{};
        double startTime = 0;
        double lineTime = 0;  // when a line last began, or was typed to its end
        Ref<DialogueWindow> window{};
    };

    void NodeStarted(const std::string_view& node);
    void NodeCompleted(const std::string_view& node);
    std::string StopRunner();
    void EndDialogue();
    void MarkPlayed() const;
    void KeepOpen();
    void Close();
    void LocaleSelected(Locale*);
    void LoadingChanged(const bool& isLoading);
    void MenuIsGone(Menu&) { ResetWindows(); }
    void ResetWindows();

    Ref<DialogueCast> cast;
    Ref<TypingStyle> style;
    std::vector<Ref<DialogueWindow>> windows;  // the first one that fits is used
    Ref<DialogueOptions> options;
    Ref<Menu> dialogueMenu;
    Ref<DialogueContinueButton> continueButton;
    Ref<OverTimeButton> skipButton;  // there while the dialogue can be skipped
    // In seconds.
    float dialogStartIgnoreInputFor = 0.5f;
    float dialogDisplayedSafety = 0.2f;  // after a line has begun, or was typed to its end
    float holdButtonSpeedUp = 3;

    Ref<DialogueRunner> runner;
    Multicast<std::string> onNodeComplete;
    Talk talk;
    bool isShowingAgain = false;
    bool furigana = true;
    bool forceTopAdventureWindow = false;
    float speedMultiplier = 1;
    std::vector<std::function<void()>> toRunForNextLine;
    std::vector<std::function<void()>> continueOperation;

    BOOST_DESCRIBE_CLASS(DialogueSystem, (Component), (), (),
                         (cast, style, windows, options, dialogueMenu, continueButton, skipButton,
                          dialogStartIgnoreInputFor, dialogDisplayedSafety, holdButtonSpeedUp))
};

}  // namespace quib
