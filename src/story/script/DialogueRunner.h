#pragma once

#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "story/script/CommandTable.h"
#include "story/script/DialogueView.h"
#include "story/script/LineProvider.h"
#include "story/script/ScriptRun.h"
#include "story/script/VariableStorage.h"

namespace quib {

/// Plays a dialogue: shows its lines in views, lets them choose, gives commands.
///
///     runner.commands.Add("wait", this, &Stage::Wait);
///     runner.SetViews({&leftBubble, &rightBubble});
///     runner.StartNode(script, "Door");
///
/// The script runs to the first thing that waits before `StartNode` returns, and goes on inside the call that
/// ends the wait. Every function may be called from wherever the runner calls others; what follows from it
/// happens when that call has returned. Answers to a question that no longer stands do nothing.
class DialogueRunner : public engine::Component {
public:
    /// Asked in this order, even while their objects are hidden. Holds from the next line on.
    void SetViews(std::vector<engine::Ref<DialogueView>> value) { views = std::move(value); }
    /// Without one, lines have their `TranslatedText`.
    void SetLineProvider(engine::Ref<LineProvider> value) { lineProvider = value; }
    /// Without one, variables are kept until the runner goes.
    void SetVariables(engine::Ref<VariableStorage> value) { variables = value; }
    VariableStorage& Variables();

    CommandTable commands;

    /// Stops what is running. False, and a logged error, if there is no such node: then nothing changes.
    bool StartNode(std::shared_ptr<const Script> script, std::string_view node);
    /// Ends the dialogue at once, without `OnNodeComplete`. Gives the name of the node that was left; empty
    /// if there was none. A routine of a command that is under way goes on alone.
    std::string Stop();

    bool IsRunning() const { return run.Node(); }
    /// Empty if none runs.
    std::string_view CurrentNode() const;
    /// Each start has a number of its own, so that a wait for its end isn't fooled by another dialogue in a
    /// node of the same name.
    int DialogueNumber() const { return dialogue; }

    /// Hands the views once more what they show, in the present language: the last line, even if it has
    /// stayed after the end, and the options.
    void ShowAgain();

    /// The runner is where it goes next when a node is complete: in another one after a jump, nowhere after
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
        Starting,  // not known yet
        InScript,
        Line,         // until all views have finished it
        Interrupted,  // but the views don't know yet
        Hurrying,     // until all views have finished it after all
        Dismissing,   // until all views have done so
        Options,      // until one is chosen
        Command,      // until its routine has ended
    };

    void GoOn();
    bool CanGoOn() const;
    void TakeStep();
    void TellOfStart();
    void RunScript();
    void TellOfJump(std::string_view left);
    void EndNode();
    void GiveCommand(const ScriptCommand& given);
    void ShowLine(int index);
    void OfferOptions();
    void ShowNow();
    /// Whether this dialogue still runs after a call that may have stopped it, or started another one.
    bool IsStill(int number) const { return dialogue == number && IsRunning(); }

    void FillLine(DialogueLine& result, int index);
    void Translate(DialogueLine& result);

    template <class Call>
    void Tell(const char* what, Call call);
    template <class Call>
    void Ask(Phase newPhase, const char* what, Call call);
    void AskForLine();
    void AskForChoice();

    // What the answers and requests call.
    void Answer(int toQuestion, int view);
    void Choose(int toQuestion, int option);
    void Interrupt(int ofDialogue);

    std::vector<engine::Ref<DialogueView>> views;
    engine::Ref<LineProvider> lineProvider;
    engine::Ref<VariableStorage> variables;
    VariablesInMemory ownVariables;

    ScriptRun run;
    Phase phase = Phase::Idle;
    bool hasLine = false;  // in this dialogue
    bool isToShowAgain = false;
    int busy = 0;  // calls of others are under way, and what they want has to wait
    int dialogue = 0;
    int question = 0;                              // the one that views may answer now
    std::vector<engine::Ref<DialogueView>> asked;  // by their places; none where the answer has come
    DialogueLine line;                             // the last one
    std::vector<DialogueOption> options;
    engine::RoutineHandle command;

    BOOST_DESCRIBE_CLASS(DialogueRunner, (engine::Component), (), (), ())
};

}  // namespace quib
