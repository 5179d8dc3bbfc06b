/*
 * Plays dialogues with nothing but the log: it is the view of its own runner, writes lines and
 * answers down, and replies without a player. OnCreated connects the runner with variables and
 * command handlers. Play starts a node and waits while the runner is busy with it. Meanwhile
 * RunLine and RunOptions reply through the callbacks they are given, at once or after
 * secondsPerLine.
 */
#include "story/play/DialogueLog.h"

#include "core/routines/Wait.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "game/catalog/ScriptProject.h"
#include "game/save/SaveKeeper.h"
#include "story/play/SavedVariables.h"

namespace quib {

REGISTER_COMPONENT(DialogueLog)

void DialogueLog::OnCreated() {
    runner = &Owner().Add<DialogueRunner>();
    runner->SetViews({this});
    runner->SetVariables(&Owner().Add<SavedVariables>());
    runner->OnNodeComplete.Subscribe(this, &DialogueLog::NodeCompleted);
    CommandTable& commands = runner->commands;
    // Commands without a visible effect here are still registered, since CommandTable reports
    // unknown ones as errors. The handlers' parameters matter too, because arguments must match
    // them in number and type.
    commands.Add("return", this, &DialogueLog::Return);
    commands.Add("adventure", this, &DialogueLog::IgnoreFlag);
    commands.Add("position", this, &DialogueLog::IgnorePlace);
    commands.Add("tutoWindowDown", this, &DialogueLog::IgnoreWindow);
    for (const char* name : {"icon", "emotion", "marker"})
        commands.Add(name, this, &DialogueLog::IgnoreWord);
    for (const char* name : {"clearIcon", "keepLastWindowOpen"})
        commands.Add(name, this, &DialogueLog::Ignore);
}

Routine DialogueLog::Play(DialogueReference dialogue, Skip, bool) {
    const auto* project = dynamic_cast<const ScriptProject*>(dialogue.project.Get());
    if (!Check(project, "{0} is no file of dialogues", dialogue.project->Path())) co_return;
    // Otherwise a dialogue without a "return" command would leave the answer of the one before.
    answer = std::nullopt;
    if (!runner->StartNode(project->script, dialogue.nodeName)) co_return;
    /// Whoever asked for it may go, and then nobody wants to hear the rest.
    struct Telling {
        // The number tells this dialogue from a later one on the same runner, which must be
        // neither waited for nor stopped.
        bool GoesOn() const { return runner && runner->IsRunning() && runner->DialogueNumber() == number; }
        // Also runs when the routine is destroyed during the wait, because `telling` lives in its
        // frame. After a normal end, GoesOn is false and nothing is stopped.
        ~Telling() {
            if (GoesOn()) runner->Stop();
        }
        Ref<DialogueRunner> runner;
        int number;
    };
    const Telling telling{runner, runner->DialogueNumber()};
    co_await While([&] { return telling.GoesOn(); });
    // Comes after the wait, so a dialogue whose routine is destroyed halfway is not marked.
    if (GameSave* save = SaveKeeper::Current().Save()) save->MarkDialogAsPlayed(dialogue);
}

void DialogueLog::RunLine(const DialogueLine& line, LineAnswer finished) {
    // A copy, because the speaker is deleted from it below.
    LineText text = line.text;
    std::string name;
    if (const LineAttribute* speaker = text.Find("character")) {
        name = speaker->Find("name")->text;
        text.Delete(*speaker);
    }
    // Comes second, so a "dname" replaces the name of the "character".
    if (const LineAttribute* shown = text.Find("dname")) name = shown->Find("dname")->text;
    LogInfo("{0}: {1}", name, text.text);
    if (secondsPerLine > 0)
        Start(Read(std::move(finished)));
    else
        finished();
}

Routine DialogueLog::Read(LineAnswer finished) {
    // Unscaled time lets the dialogue go on while the game's time stands still.
    co_await Wait::ForUnscaledSeconds(secondsPerLine);
    finished();
}

void DialogueLog::RunOptions(std::span<const DialogueOption> options, OptionAnswer selected) {
    const DialogueOption* first = nullptr;
    for (const DialogueOption& option : options) {
        LogInfo("-> {0}", option.line.text.text);
        // All options are logged, but only an available one is chosen: if the first is unavailable
        // and the second available, the second is taken. If there is none, `selected` is not
        // called.
        if (option.isAvailable && !first) first = &option;
    }
    if (first) selected(first->id);
}

}  // namespace quib
