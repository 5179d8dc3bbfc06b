#pragma once

#include <functional>

#include "engine/basics/Color.h"
#include "engine/objects/Component.h"
#include "game/flow/DialoguePlayer.h"
#include "story/dialogue/DialogueWindow.h"
#include "story/script/DialogueRunner.h"

namespace engine {
struct Finger;
class Locale;
}  // namespace engine

namespace quib {

class DialogueCast;
class DialogueContinueButton;
class DialogueOptions;
class GameSave;
class Menu;
class OverTimeButton;
class TypingStyle;

/// The place and colours of a question's answers, and the margins of its text.
struct OptionsTextSettings {
    float optionLeftXPosition = 0;  // where the answer's text begins on its button
    float optionRightXPosition = 0;
    float textLRMargin = 0;  // between the question and either side of its bubble
    Color colorLeftOption;
    Color colorRightOption;
    bool disableAvatar = false;

    BOOST_DESCRIBE_CLASS(OptionsTextSettings, (),
                         (optionLeftXPosition, optionRightXPosition, textLRMargin, colorLeftOption,
                          colorRightOption, disableAvatar),
                         (), ())
};

/// Plays all dialogues of the game: starts and ends them, filters the player's presses, and remembers what
/// was played. The commands are in DialogueCommands, the display is in DialogueWindow. Part of the global
/// scene.
class DialogueSystem : public Component, public DialoguePlayer {
public:
    static constexpr int order = -20;

    /// Null outside of the game.
    static DialogueSystem* Instance();
    /// Whether the dialogue preview is running, which plays scripts without the places they refer to.
    static bool IsInPreview();

    // See DialoguePlayer.
    Routine StartDialogueAndWait(DialogueReference dialogue, Skip skip, bool isAtTop) override;
    void Stop(const DialogueReference& dialogue) override;
    void Do(PlayerAction action) override;
    DialogueReference Invitation() const override {
        return state.isLastLineKept ? state.dialogue : DialogueReference();
    }
    std::optional<bool> DialogReturnValue() const override { return state.answer; }
    void SetVariable(const std::string& name, float value) override;
    void SetCostumes(const Costumes& value) override { costumes = value; }
    Multicast<std::string>& OnNodeComplete() override { return onNodeComplete; }

    /// Stops the current dialogue. Returns false if the new one doesn't exist.
    bool StartDialogue(const DialogueReference& dialogue, Skip skip);
    /// Skips the dialogue for the player. It counts as played.
    void StopDialog();
    /// Ends the dialogue without marking it as played, because whoever started it is gone.
    void Abandon();

    bool DialogInProgress() const { return state.isInProgress; }
    const DialogueReference& CurrentDialogue() const { return state.dialogue; }
    /// Only dialogues that were played before can be skipped, and not while the player has to answer.
    bool CanSkip() const;

    /// Presses that respect the input lock are ignored shortly after something has changed, since the player
    /// meant them for what was there before.
    enum class Press { RespectsInputLock, IgnoresInputLock };
    enum class Typing { FinishesFirst, IsCutShort };
    /// The player's press. Does what a command has planned for it, or else continues.
    void ContinueButton(Press press, Typing typing = Typing::FinishesFirst);
    /// Continues, or only completes a line that is still being typed.
    void ContinueDialogue(Press press, Typing typing = Typing::FinishesFirst);
    /// Multiplies the typing speed while a key is held.
    void SpeedUp() { speedMultiplier = holdButtonSpeedUp; }
    void ResetSpeedUp() { speedMultiplier = 1; }
    float SpeedMultiplier() const { return speedMultiplier; }

    // For windows

    const DialogueCast& Cast() const { return *cast; }
    /// The one whose head this speaker has now: mostly his own.
    const std::string& InCostume(const std::string& speaker) const;
    const TypingStyle& Style() const { return *style; }
    DialogueWindow* ActiveWindow() const { return state.window.Get(); }
    void LineAppeared(DialogueWindow& window);
    /// Shows or hides `dialogEnvironment`.
    void SetEnvironmentActive(bool value);
    /// Returns whether a press can continue from here. If so, the window shows an arrow.
    bool LineIsComplete();
    /// Whether presses are still ignored, as they could be meant for what was there before.
    bool IsInputLocked() const;
    /// Whether a press would continue a complete line now.
    bool CanBeContinued() const;
    /// Whether a line is being repeated in another language, without typing it again.
    bool IsRefreshing() const { return isRefreshing; }
    /// The small characters that show how kanji are read.
    bool Furigana() const { return furigana; }
    void SetFurigana(bool value);
    bool Interruptible() const { return state.isInterruptible; }
    void SetIsRunningOptions(bool value);

    // For commands

    DialogueRunner& Runner() const { return *runner; }
    const std::vector<Ref<DialogueWindow>>& Windows() const { return windows; }
    DialogueWindow* GetDialogueWindow(DialogueWindow::Position position) const;
    /// Takes the character out of all other windows.
    void AssignCharacter(const std::string& character, DialogueWindow& window);
    void SetAnswer(bool value) { state.answer = value; }
    void SetCannotSkipDialog(bool value) { state.cannotBeSkipped = value; }
    /// Keeps the last line open after the end, in a small window beside the battle.
    void KeepLastWindowOpen() { state.keepsLastLine = true; }
    /// Unset unless a script has chosen them.
    const std::optional<OptionsTextSettings>& CurrentOptionsTextSettings() const {
        return currentOptionsTextSettings;
    }
    void SetOptionsTextSettings(std::optional<OptionsTextSettings> value) {
        currentOptionsTextSettings = std::move(value);
    }
    const OptionsTextSettings& DefaultOptionsTextSettings() const { return defaultOptionsTextSettings; }
    std::optional<float> TextMargin() const {
        return currentOptionsTextSettings ? currentOptionsTextSettings->textLRMargin
                                          : adventureDefaultLeftRightMarginText;
    }
    void ForbidInterruption() { state.isInterruptible = false; }
    /// Whether dialogues in the house keep presses from whatever lies behind them, from now on.
    void SetAdventureCaptureInput(bool value);
    bool TakeForceTopAdventureWindow() { return std::exchange(forceTopAdventureWindow, false); }
    /// Runs `action` when the next line appears, or instead of continuing at the next press.
    void DoAtNextLine(std::function<void()> action) { toRunForNextLine.push_back(std::move(action)); }
    void DoAtNextPress(std::function<void()> action) { continueOperation.push_back(std::move(action)); }
    DialogueContinueButton& GetContinueButton() const { return *continueButton; }

    /// Raised however the dialogue ended. Undo here whatever was changed for it.
    enum class End { Played, Stopped };
    Multicast<End> OnDialogueEnd;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    /// State of a single dialogue.
    struct DialogueState {
        DialogueReference dialogue{};
        bool isInProgress = false;
        bool isStopped = false;  // only while its end is reported
        bool isClosing = false;  // closes at the end of the frame, unless another dialogue begins
        bool wasPlayedBefore = false;
        bool cannotBeSkipped = false;
        bool isInterruptible = true;
        bool isWaitingForAnswer = false;
        bool keepsLastLine = false;  // keeps the last line open after the end
        bool isLastLineKept = false;
        std::optional<bool> answer{};
        double startTime = 0;
        double lineTime = 0;  // when the last line began or finished typing
        Ref<DialogueWindow> window{};
    };

    void NodeStarted(const std::string_view& node);
    void NodeCompleted(const std::string_view& node);
    void EndDialogue();
    void MarkPlayed() const;
    void KeepOpen();
    void Close();
    void SelectedLocaleChanged(Locale*);
    void LoadingChanged(const bool& isLoading);
    void MenuIsGone(Menu&) { ResetWindows(); }
    void ResetWindows();
    void SetActiveWindow(DialogueWindow* value);
    void SetCaptureInput(bool value);
    void FingerTap(const Finger&) {
        if (state.isInProgress && !capturesInput) ContinueDialogue(Press::RespectsInputLock);
    }

    Ref<DialogueCast> cast;
    Ref<TypingStyle> style;
    std::vector<Ref<DialogueWindow>> windows;  // the first that matches a position is used
    Ref<DialogueOptions> options;
    Ref<Menu> dialogueMenu;
    Ref<DialogueContinueButton> continueButton;
    Ref<OverTimeButton> skipButton;              // visible while the dialogue can be skipped
    std::vector<Ref<Object>> dialogEnvironment;  // shown behind the dialogues of a battle
    // In seconds.
    float dialogStartIgnoreInputFor = 1;
    float dialogDisplayedSafety = 0.4f;  // after a line has begun or finished typing
    float holdButtonSpeedUp = 3;
    std::optional<float> adventureDefaultLeftRightMarginText;  // unset: as each window has it
    OptionsTextSettings defaultOptionsTextSettings{30, 30, 250, {}, {}, false};

    Ref<DialogueRunner> runner;
    Multicast<std::string> onNodeComplete;
    DialogueState state;
    Costumes costumes;
    bool isRefreshing = false;
    bool furigana = true;
    bool forceTopAdventureWindow = false;
    bool adventureCaptureInput = false;
    bool capturesInput = true;
    float speedMultiplier = 1;
    std::optional<OptionsTextSettings> currentOptionsTextSettings;
    std::vector<std::function<void()>> toRunForNextLine;
    std::vector<std::function<void()>> continueOperation;

    BOOST_DESCRIBE_CLASS(DialogueSystem, (Component), (), (),
                         (cast, style, windows, options, dialogueMenu, continueButton, skipButton,
                          dialogEnvironment, dialogStartIgnoreInputFor, dialogDisplayedSafety,
                          holdButtonSpeedUp, adventureDefaultLeftRightMarginText, defaultOptionsTextSettings))
};

}  // namespace quib
