/*
 * Gives the script tests a runner joined to a view that writes down what it is told. Read turns
 * text into a script, Play starts its first node and returns the log up to the first wait, and the
 * test goes on through the callbacks the view has stored.
 */
#pragma once

#include "engine/EngineTest.h"
#include "story/script/DialogueRunner.h"
#include "story/script/ScriptReader.h"

namespace quib {

/// Logs all calls, and answers at once or when the test says so.
class TestView : public engine::Component, public DialogueView {
public:
    bool answersAtOnce = true;
    std::string heard;
    LineAnswer answer;
    OptionAnswer choose;

    void DialogueStarted() override { heard += "("; }
    void DialogueComplete() override { heard += ")"; }
    void RunLine(const DialogueLine& line, LineAnswer finished) override {
        heard += line.text.text + "|";
        Hear(finished);
    }
    void InterruptLine(const DialogueLine&, LineAnswer finished) override {
        heard += "hurry|";
        Hear(finished);
    }
    void DismissLine(LineAnswer dismissed) override { dismissed(); }
    // Options are never answered here, whatever answersAtOnce says; the test calls choose with the
    // number of one.
    void RunOptions(std::span<const DialogueOption> options, OptionAnswer selected) override {
        for (const DialogueOption& option : options)
            heard += (option.isAvailable ? "->" : "-x") + option.line.text.text + "|";
        choose = selected;
    }

private:
    // The answer must be stored before it is given: finished may bring the next line at once,
    // whose own answer would otherwise be overwritten by this older one.
    void Hear(LineAnswer finished) {
        answer = finished;
        if (answersAtOnce) finished();
    }

    BOOST_DESCRIBE_CLASS(TestView, (engine::Component), (), (), ())
};

class ScriptTest : public engine::EngineTest {
protected:
    ScriptTest() { runner.SetViews({&view}); }

    /// Expects no mistakes. Text without a title becomes a node "A".
    static std::shared_ptr<const Script> Read(std::string_view text) {
        std::vector<std::string> mistakes;
        const bool isWhole = text.starts_with("title:");
        std::string file = isWhole ? std::string(text) : "title: A\n---\n" + std::string(text) + "\n===\n";
        auto script = ReadScript("test.txt", file, mistakes);
        EXPECT_EQ(testing::PrintToString(mistakes), "{}") << text;
        return script;
    }
    /// What is said from the start of the first node to the first wait.
    std::string Play(std::string_view text) {
        view.heard.clear();
        auto script = Read(text);
        runner.StartNode(script, script->nodes.at(0).name);
        return view.heard;
    }
    std::string TakeHeard() { return std::exchange(view.heard, ""); }

    DialogueRunner& runner = Make<DialogueRunner>();
    TestView& view = Make<TestView>();
};

}  // namespace quib
