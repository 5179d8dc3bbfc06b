#include "story/script/DialogueRunner.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/frame/Raise.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(DialogueRunner)

/// Ends scripts that take more steps than this without waiting, since they would loop forever.
constexpr int mostSteps = 1000;

void LineAnswer::operator()() const {
    if (runner) runner->Answer(question, view);
}

void OptionAnswer::operator()(int option) const {
    if (runner) runner->Choose(question, option);
}

void InterruptRequest::operator()() const {
    if (runner) runner->Interrupt(dialogue);
}

VariableStorage& DialogueRunner::Variables() {
    return variables ? *variables : ownVariables;
}

std::string_view DialogueRunner::CurrentNode() const {
    return run.Node() ? std::string_view(run.Node()->name) : "";
}

bool DialogueRunner::StartNode(std::shared_ptr<const Script> script, std::string_view name) {
    const ScriptNode* node = script ? script->FindNode(name) : nullptr;
    if (!engine::Check(node, "{0}: there is no node \"{1}\"", script ? script->file : "no script", name))
        return false;
    ++busy;
    Stop();
    --busy;
    run.Enter(std::move(script), *node);
    phase = Phase::Starting;
    ++dialogue;
    ++question;
    hasLine = needsRefresh = false;
    Continue();
    return true;
}

std::string DialogueRunner::Stop() {
    if (!IsRunning()) return "";
    std::string left = run.Node()->name;
    run.Leave();
    phase = Phase::Idle;
    ++question;
    NotifyViews("DialogueComplete", [](DialogueView& view) { view.DialogueComplete(); });
    Continue();  // a view may have started another dialogue
    return left;
}

void DialogueRunner::RefreshViews() {
    needsRefresh = hasLine;
    Continue();
}

void DialogueRunner::OnLateFrame() {
    Continue();  // a command's routine may have ended, or a view may be gone
}

void DialogueRunner::Continue() {
    if (busy) return;  // the outer call continues
    ++busy;
    int steps = 0;
    for (; steps < mostSteps && CanContinue(); ++steps) {
        try {
            TakeStep();
        } catch (...) {
            engine::LogCurrentException(this, CurrentNode());
        }
    }
    if (CanContinue()) {
        engine::LogError("{0}: {1} goes round in circles without ever waiting", run.CurrentScript()->file,
                         CurrentNode());
        EndNode();
    }
    --busy;
}

bool DialogueRunner::CanContinue() const {
    if (needsRefresh) return true;
    switch (phase) {
        case Phase::Idle: return false;
        case Phase::Starting:
        case Phase::InScript:
        case Phase::Interrupted: return true;
        case Phase::Command: return !command.IsRunning();
        default: return std::all_of(asked.begin(), asked.end(), [](const auto& view) { return !view; });
    }
}

void DialogueRunner::TakeStep() {
    if (std::exchange(needsRefresh, false)) return RefreshViewsNow();
    switch (phase) {
        case Phase::Idle: break;
        case Phase::Starting: return NotifyDialogueStart();
        case Phase::Interrupted:
            return Ask(Phase::FinishingLine, "InterruptLine",
                       [&](DialogueView& view, LineAnswer finished) { view.InterruptLine(line, finished); });
        case Phase::Line:
        case Phase::FinishingLine:
            return Ask(Phase::Dismissing, "DismissLine",
                       [](DialogueView& view, LineAnswer dismissed) { view.DismissLine(dismissed); });
        case Phase::Options:
            engine::LogError("{0}: there is nothing to choose with", CurrentNode());
            return EndNode();
        case Phase::Dismissing:
        case Phase::Command: phase = Phase::InScript; [[fallthrough]];
        case Phase::InScript: return RunScript();
    }
}

void DialogueRunner::NotifyDialogueStart() {
    const int started = dialogue;
    phase = Phase::InScript;
    NotifyViews("DialogueStarted", [&](DialogueView& view) {
        if (!IsStillRunning(started)) return;
        view.requestInterrupt = InterruptRequest(*this, started);
        view.DialogueStarted();
    });
    if (IsStillRunning(started)) engine::Raise(OnNodeStart, "OnNodeStart", CurrentNode());
}

void DialogueRunner::RunScript() {
    // Keeps the script alive, as a listener may start another one.
    const std::shared_ptr<const Script> script = run.CurrentScript();
    const ScriptNode& node = *run.Node();
    const int running = dialogue;
    const ScriptStep& step = run.TakeStep(Variables());
    if (!IsStillRunning(running)) return;
    switch (step.kind) {
        case ScriptStep::Kind::Line: return ShowLine(step.index);
        case ScriptStep::Kind::Choice: return ShowOptions();
        case ScriptStep::Kind::Command: return RunCommand(script->commands[step.index]);
        case ScriptStep::Kind::Jump: return step.index < 0 ? EndNode() : NotifyJump(node.name);
        case ScriptStep::Kind::End: return EndNode();
        default: break;
    }
}

void DialogueRunner::NotifyJump(std::string_view left) {
    const int jumping = dialogue;
    engine::Raise(OnNodeComplete, "OnNodeComplete", left);
    if (IsStillRunning(jumping)) engine::Raise(OnNodeStart, "OnNodeStart", CurrentNode());
}

void DialogueRunner::EndNode() {
    const std::string left = Stop();
    engine::Raise(OnNodeComplete, "OnNodeComplete", left);
}

void DialogueRunner::RunCommand(const ScriptCommand& given) {
    const int giving = dialogue;
    engine::RoutineHandle routine;
    try {
        routine = commands.Run(*run.CurrentScript(), given, Variables());
    } catch (...) {
        engine::LogCurrentException(this, given.name);
    }
    if (!IsStillRunning(giving)) return;
    command = routine;
    phase = Phase::Command;
}

void DialogueRunner::ShowLine(int index) {
    const int showing = dialogue;
    FillLine(line, index);
    if (IsStillRunning(showing)) AskForLine();
}

void DialogueRunner::ShowOptions() {
    const int offering = dialogue;
    const std::vector<ScriptRun::Option> found = run.Options();
    if (std::none_of(found.begin(), found.end(), [](const auto& option) { return option.isAvailable; }))
        return run.ChooseNone();
    options.resize(found.size());
    for (size_t i = 0; i < found.size(); ++i) {
        options[i].id = int(i);
        options[i].isAvailable = found[i].isAvailable;
        FillLine(options[i].line, found[i].line);
        if (!IsStillRunning(offering)) return;
    }
    AskForChoice();
}

void DialogueRunner::RefreshViewsNow() {
    const int shown = question;
    Translate(line);
    switch (phase) {
        case Phase::Line:
        case Phase::Interrupted:
        case Phase::FinishingLine: return AskForLine();
        case Phase::Starting:
        case Phase::Dismissing: return;  // the line is already being replaced
        default: break;
    }
    NotifyViews("RunLine", [&](DialogueView& view) { view.RunLine(line, {}); });  // nothing awaits the answer
    if (phase != Phase::Options) return;
    for (DialogueOption& option : options)
        Translate(option.line);
    if (question == shown) AskForChoice();
}

void DialogueRunner::FillLine(DialogueLine& result, int index) {
    result.source = run.Line(index);
    result.values.clear();
    for (const ScriptLine::Placeholder& placeholder : result.source->placeholders)
        result.values.push_back(ToText(run.Evaluate(placeholder.value, Variables()).value_or(ScriptValue())));
    Translate(result);
}

void DialogueRunner::Translate(DialogueLine& result) {
    const Script& script = *run.CurrentScript();
    try {
        result.SetText(lineProvider ? lineProvider->TextOf(script, *result.source)
                                    : TranslatedText(script, *result.source));
    } catch (...) {
        engine::LogCurrentException(this, result.source->name);
        result.SetText(result.source->text);
    }
}

template <class Call>
void DialogueRunner::NotifyViews(const char* what, Call call) {
    ++busy;
    for (size_t i = 0; i < views.size(); ++i) {
        try {
            if (const engine::Ref<DialogueView> view = views[i]) call(*view);
        } catch (...) {
            engine::LogCurrentException(this, what);
        }
    }
    --busy;
}

template <class Call>
void DialogueRunner::Ask(Phase newPhase, const char* what, Call call) {
    phase = newPhase;
    asked = views;
    const int mine = ++question;
    for (size_t i = 0; i < asked.size() && question == mine; ++i) {
        const engine::Ref<DialogueView> view = asked[i];
        try {
            if (view) call(*view, LineAnswer(*this, mine, int(i)));
        } catch (...) {
            engine::LogCurrentException(this, what);
            // If showing a line fails, the player can still continue. Anything else would wait forever.
            if (newPhase != Phase::Line) asked[i] = nullptr;
        }
    }
}

void DialogueRunner::AskForLine() {
    hasLine = true;
    Ask(Phase::Line, "RunLine",
        [&](DialogueView& view, LineAnswer finished) { view.RunLine(line, finished); });
}

void DialogueRunner::AskForChoice() {
    Ask(Phase::Options, "RunOptions", [&](DialogueView& view, const LineAnswer&) {
        view.RunOptions(options, OptionAnswer(*this, question));
    });
}

void DialogueRunner::Answer(int toQuestion, int view) {
    if (toQuestion != question) return;
    asked[view] = nullptr;
    Continue();
}

void DialogueRunner::Choose(int toQuestion, int option) {
    if (toQuestion != question) return;
    const bool isOffered = option >= 0 && option < int(options.size()) && options[option].isAvailable;
    if (!engine::Check(isOffered, "{0}: there is no option {1}", CurrentNode(), option)) return;
    ++question;
    run.Choose(option);
    phase = Phase::InScript;
    Continue();
}

void DialogueRunner::Interrupt(int ofDialogue) {
    if (ofDialogue != dialogue || phase != Phase::Line) return;
    phase = Phase::Interrupted;
    Continue();
}

}  // namespace quib
