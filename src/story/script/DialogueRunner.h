#pragma once

#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "story/script/CommandTable.h"
#include "story/script/DialogueView.h"
#include "story/script/LineProvider.h"
#include "story/script/ScriptRun.h"
#include "story/script/VariableStorage.h"

namespace quib {

/// Plays a dialogue: shows its lines and options in views, and runs its commands.
///
///     runner.commands.Add("wait", this, &Stage::Wait);
///     runner.SetViews({&leftBubble, &rightBubble});
///     runner.StartNode(script, "Door");
///
/// `StartNode` returns at the first thing that has to wait. The script continues inside the call that ends
/// the wait. All functions can be called from views, commands and listeners; they then take effect when that
/// call returns. Late answers are ignored.
class DialogueRunner : public engine::Component {
public:
    /// Called in this order, even while their objects are hidden. Takes effect with the next line.
    void SetViews(std::vector<engine::Ref<DialogueView>> value) { views = std::move(value); }
    /// Null uses `TranslatedText`.
    void SetLineProvider(engine::Ref<LineProvider> value) { lineProvider = value; }
    /// Null keeps the variables in the runner itself.
    void SetVariables(engine::Ref<VariableStorage> value) { variables = value; }
    VariableStorage& Variables();

    CommandTable commands;

    /// Replaces the current dialogue. If the node doesn't exist, logs an error, returns false and changes
    /// nothing.
    bool StartNode(std::shared_ptr<const Script> script, std::string_view node);
    /// Ends the dialogue at once, without `OnNodeComplete`. Returns the name of its node, or an empty string
    /// if none was running. The routine of the current command continues on its own.
    std::string Stop();

    bool IsRunning() const { return run.Node(); }
    /// Empty if no dialogue is running.
    std::string_view CurrentNode() const;
    /// Changes with each start, so that waiting for one dialogue isn't confused by another start of the same
    /// node.
    int DialogueNumber() const { return dialogue; }

    /// Repeats to the views what they show, in the current language: the last line, even if it was kept open
    /// after the end, and the options.
    void RefreshViews();

    /// When OnNodeComplete is raised, the runner is already in the next node after a jump, or in none after
    /// the end.
    engine::Multicast<std::string_view> OnNodeStart;
    engine::Multicast<std::string_view> OnNodeComplete;

protected:
    void OnLateFrame() override;

private:
    friend LineAnswer;
    friend OptionAnswer;
    friend InterruptRequest;

    enum class Phase : uint8_t {
        Idle,
        Starting,  // views and listeners don't know yet
        InScript,
        Line,           // waits until all views have finished the line
        Interrupted,    // the views don't know yet
        FinishingLine,  // waits until all views have finished the interrupted line
        Dismissing,     // waits until all views have dismissed the line
        Options,        // waits until one is chosen
        Command,        // waits until its routine has ended
    };

    void Continue();
    bool CanContinue() const;
    void TakeStep();
    void NotifyDialogueStart();
    void RunScript();
    void NotifyJump(std::string_view left);
    void EndNode();
    void RunCommand(const ScriptCommand& given);
    void ShowLine(int index);
    void ShowOptions();
    void RefreshViewsNow();
    /// Whether the dialogue survived a call that may have stopped it or started another.
    bool IsStillRunning(int number) const { return dialogue == number && IsRunning(); }

    void FillLine(DialogueLine& result, int index);
    void Translate(DialogueLine& result);

    template <class Call>
    void NotifyViews(const char* what, Call call);
    template <class Call>
    void Ask(Phase newPhase, const char* what, Call call);
    void AskForLine();
    void AskForChoice();

    // Called by the answers and requests that views hold.
    void Answer(int toQuestion, int view);
    void Choose(int toQuestion, int option);
    void Interrupt(int ofDialogue);

    std::vector<engine::Ref<DialogueView>> views;
    engine::Ref<LineProvider> lineProvider;
    engine::Ref<VariableStorage> variables;
    InMemoryVariableStorage ownVariables;

    ScriptRun run;
    Phase phase = Phase::Idle;
    bool hasLine = false;  // this dialogue has shown one
    bool needsRefresh = false;
    int busy = 0;  // depth of calls to others; while above 0, their requests wait
    int dialogue = 0;
    int question = 0;                              // number of the question that views can answer now
    std::vector<engine::Ref<DialogueView>> asked;  // a slot becomes null once its view has answered
    DialogueLine line;                             // the latest
    std::vector<DialogueOption> options;
    engine::RoutineHandle command;

    BOOST_DESCRIBE_CLASS(DialogueRunner, (engine::Component), (), (), ())
};

}  // namespace quib
