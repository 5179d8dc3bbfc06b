#pragma once

#include <span>

#include "engine/references/Ref.h"
#include "story/script/DialogueLine.h"

namespace quib {

class DialogueRunner;

// Passed to views to answer with. Can be kept, copied and called at any time. Only the first answer counts,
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

/// Shows dialogues, or part of them. Implemented by components, which are called even while their object is
/// hidden. Answers may come at once or later.
class DialogueView {
public:
    virtual ~DialogueView() = default;

    virtual void DialogueStarted() {}
    /// Called for every line on every view. The script continues once all of them have finished.
    virtual void RunLine(const DialogueLine&, LineAnswer finished) { finished(); }
    /// Called when the player wants to leave the line.
    virtual void InterruptLine(const DialogueLine&, LineAnswer finished) { finished(); }
    /// Called once all views have finished the line.
    virtual void DismissLine(LineAnswer dismissed) { dismissed(); }
    /// The first view to answer decides.
    virtual void RunOptions(std::span<const DialogueOption>, OptionAnswer) {}
    /// Also called if the dialogue was stopped.
    virtual void DialogueComplete() {}

    /// Called when the player presses to continue.
    virtual void UserRequestedViewAdvancement() { requestInterrupt(); }

    /// Leaves the current line, if there is one. Set by the runner before each dialogue.
    InterruptRequest requestInterrupt;
};

}  // namespace quib
