/*
 * Plays a script with two views that behave at random, to see whether the runner copes with
 * answers at odd times, nodes started in the middle of others and exceptions. PlayRandomly sets up
 * a runner with the views, gives the variables random values before each node, and then alternates
 * between an answer and a frame. The views keep the callbacks they are given, so that Answer can
 * use old ones again. All draws come from the one generator passed in.
 */
#include "story/script/RandomPlay.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/routines/Routine.h"

namespace quib {
namespace {

/// Answers now, later, twice or never, and does random things meanwhile.
class RandomView : public engine::Component, public DialogueView, public LineProvider {
public:
    std::mt19937* random = nullptr;
    engine::Ref<DialogueRunner> runner;
    std::shared_ptr<const Script> script;
    std::vector<LineAnswer> answers;
    std::vector<OptionAnswer> choices;

    // The end must not be 0, as it is a divisor; callers check their lists first, and PlayRandomly
    // leaves at once when a script has no nodes.
    int Below(size_t end) { return int((*random)() % end); }

    // Four draws of 60 do something, one in 15, so that a dialogue mostly gets some way before it
    // is disturbed.
    void Disturb() {
        switch (Below(60)) {
            case 0: runner->Stop(); break;
            case 1: Start(); break;
            case 2: runner->RefreshViews(); break;
            case 3: throw std::runtime_error("wild");
            default: break;
        }
    }
    void Start() {
        const std::string& name = script->nodes[size_t(Below(script->nodes.size()))].name;
        runner->StartNode(script, name);
    }
    // The first call may repeat an answer to a line long past, while the second takes the newest,
    // so that play can move on. The option number goes up to 3, however many options there were.
    void Answer() {
        if (!answers.empty()) answers[size_t(Below(answers.size()))]();
        if (!answers.empty()) answers.back()();
        if (!choices.empty()) choices.back()(Below(4));
        requestInterrupt();
    }

    void DialogueStarted() override { Disturb(); }
    void DialogueComplete() override { Disturb(); }
    void RunLine(const DialogueLine& line, LineAnswer finished) override {
        LineText text = line.text;
        // Works on a copy of the text. The loop ends because deleting by attribute removes the
        // attribute too.
        while (!text.attributes.empty())
            text.Delete(text.attributes[size_t(Below(text.attributes.size()))]);
        Take(finished);
    }
    void InterruptLine(const DialogueLine&, LineAnswer finished) override { Take(finished); }
    void DismissLine(LineAnswer dismissed) override { Take(dismissed); }
    void RunOptions(std::span<const DialogueOption>, OptionAnswer selected) override {
        choices.push_back(selected);
        Disturb();
        if (Below(3) == 0) selected(Below(3));
    }
    std::string TextOf(const Script&, const ScriptLine& line) override {
        Disturb();
        return line.text;
    }
    engine::RoutineHandle Wait() {
        Disturb();
        // Half the time there is a routine to wait for, otherwise an empty handle. The base class
        // must be named, since the Start above hides its Start.
        return Below(2) ? engine::Component::Start(WaitForFrame()) : engine::RoutineHandle();
    }
    engine::Routine WaitForFrame() { co_await engine::NextFrame(); }

private:
    void Take(LineAnswer answer) {
        answers.push_back(answer);
        Disturb();
        if (Below(3) > 0) answer();
    }

    BOOST_DESCRIBE_CLASS(RandomView, (engine::Component), (), (), ())
};
REGISTER_COMPONENT(RandomView)

ScriptValue AnyValue(std::mt19937& random) {
    // Half the values are true or false, a quarter numbers from -1 to 3 and a quarter text with
    // markup in it. The draw becomes a float before 1 is subtracted, as an unsigned 0 would wrap
    // around.
    switch (random() % 4) {
        case 0: return float(random() % 5) - 1;
        case 1: return "te[x]t";
        default: return random() % 2 == 0;
    }
}

}  // namespace

void PlayRandomly(std::shared_ptr<const Script> script, std::mt19937& random) {
    if (script->nodes.empty()) return;
    engine::World& world = engine::World::Current();
    engine::Object& object = engine::Object::Create("wild");
    DialogueRunner& runner = object.Add<DialogueRunner>();
    std::vector<engine::Ref<DialogueView>> views;
    for (int i = 0; i < 2; ++i) {
        RandomView& view = object.Add<RandomView>();
        view.random = &random;
        view.runner = &runner;
        view.script = script;
        views.push_back(&view);
        runner.SetLineProvider(&view);
        runner.commands.Add("wait", &view, &RandomView::Wait);
    }
    runner.SetViews(views);
    for (const ScriptNode& node : script->nodes) {
        for (const Expression& expression : script->expressions)
            for (const Expression::Step& step : expression.steps)
                if (step.operation == Expression::Operation::Variable)
                    runner.Variables().Set(step.value.text, AnyValue(random));
        runner.StartNode(script, node.name);
        // A script may jump in circles, so each node gets at most 50 answers, with a frame of 0.02
        // seconds after each.
        for (int i = 0; i < 50 && runner.IsRunning(); ++i) {
            try {
                static_cast<RandomView&>(*views[random() % 2]).Answer();
            } catch (const std::runtime_error&) {
            }
            world.RunFrame(0.02);
        }
    }
    object.Destroy();
    world.RunFrame(0.02);
}

}  // namespace quib
