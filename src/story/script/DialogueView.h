#pragma once

#include <span>

#include "engine/references/Ref.h"
#include "story/script/DialogueLine.h"

namespace quib {

class DialogueRunner;

// What views get to answer with. They may keep and copy it, and call it at any time: an answer counts once,
// and only while the runner waits for it. An empty one does nothing.

class LineAnswer {
public:
    LineAnswer() = default;
    void operator()() const;

private:
    friend DialogueRunner;
    LineAnswer(DialogueRunner& runner, int question, int view)
        : runner(&runner), question(question), view(view) {}

    engine::Ref<DialogueRunner> runner;
    int question = 0, view = 0;
};

class OptionAnswer {
public:
    OptionAnswer() = default;
    void operator()(int option) const;

private:
    friend DialogueRunner;
    OptionAnswer(DialogueRunner& runner, int question) : runner(&runner), question(question) {}

    engine::Ref<DialogueRunner> runner;
    int question = 0;
};

class InterruptRequest {
public:
    InterruptRequest() = default;
    void operator()() const;

private:
    friend DialogueRunner;
    InterruptRequest(DialogueRunner& runner, int dialogue) : runner(&runner), dialogue(dialogue) {}

    engine::Ref<DialogueRunner> runner;
    int dialogue = 0;
};

/// Shows dialogues, or a part of them. Implemented by a component; it is asked even while its object is
/// hidden. Each answer may come at once or later.
class DialogueView {
public:
    virtual ~DialogueView() = default;

    virtual void DialogueStarted() {}
    /// Every view gets every line. The script goes on when all have finished.
    virtual void RunLine(const DialogueLine&, LineAnswer finished) { finished(); }
    /// The player has had enough of it.
    virtual void InterruptLine(const DialogueLine&, LineAnswer finished) { finished(); }
    /// All views have finished the line.
    virtual void DismissLine(LineAnswer dismissed) { dismissed(); }
    /// The first one who answers has chosen.
    virtual void RunOptions(std::span<const DialogueOption>, OptionAnswer) {}
    /// Even when it was stopped.
    virtual void DialogueComplete() {}

    /// For whatever the player presses to go on.
    virtual void UserRequestedViewAdvancement() { requestInterrupt(); }

    /// Leaves the current line. Does nothing while there is none. The runner sets it before each dialogue.
    InterruptRequest requestInterrupt;
};

}  // namespace quib
