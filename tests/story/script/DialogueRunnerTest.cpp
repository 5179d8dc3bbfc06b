/*
 * Runs small scripts through a dialogue runner and compares what views and listeners heard,
 * written as short strings: ( and ) for the start and end of a dialogue, a| for a line, ->b| for
 * an option. A view gets an answer callback with each line, and the runner goes on inside the last
 * answer it waits for. The tests keep old callbacks, call the runner from within its own calls,
 * throw, and destroy a view. Play leaves in place what it returns, so the next TakeHeard can give
 * the same text again.
 */
#include "engine/FileTest.h"
#include "engine/locales/Locales.h"
#include "story/script/ScriptTest.h"

namespace quib {
namespace {

/// Interferes with the runner from within its callbacks.
class Meddler : public engine::Component,
                public DialogueView,
                public LineProvider,
                public InMemoryVariableStorage {
public:
    engine::Ref<DialogueRunner> runner;
    std::shared_ptr<const Script> next;
    std::string when;  // "line", "command", ...
    std::string what;  // "stop", "start", ...
    std::string heard;

    // Acts only once: when is cleared first, since a restarted or refreshed dialogue comes back
    // through the same callbacks and would meddle without end. An empty when afterwards also shows
    // that the point was reached.
    void Meddle(std::string_view now) {
        if (when != now) return;
        when.clear();
        if (what == "stop") heard += "stopped " + runner->Stop() + "|";
        if (what == "start") runner->StartNode(next, "Next");
        if (what == "again") runner->RefreshViews();
        if (what == "interrupt") requestInterrupt();
        if (what == "throw") throw std::runtime_error("oops");
    }

    void DialogueStarted() override { Meddle("started"); }
    void DialogueComplete() override { Meddle("complete"); }
    // The answer is given even after a stop or restart, so a late answer to the old dialogue is
    // part of those cases. A throw skips it.
    void RunLine(const DialogueLine&, LineAnswer finished) override {
        Meddle("line");
        finished();
    }
    void InterruptLine(const DialogueLine&, LineAnswer finished) override {
        Meddle("hurry");
        finished();
    }
    void DismissLine(LineAnswer dismissed) override {
        Meddle("dismiss");
        dismissed();
    }
    void RunOptions(std::span<const DialogueOption>, OptionAnswer selected) override {
        Meddle("options");
        selected(0);
    }
    void Command() { Meddle("command"); }
    std::string TextOf(const Script&, const ScriptLine& line) override {
        // The first option in the scripts that use this provider is b, so it stands for the option
        // text.
        Meddle(line.text == "b" ? "option text" : "text");
        return line.text;
    }
    void Set(std::string_view name, ScriptValue value) override {
        // The value is stored before the meddling, so a throw comes after the change.
        InMemoryVariableStorage::Set(name, value);
        Meddle("variable");
    }
    void HearStart(const std::string_view& node) {
        heard += "+" + std::string(node) + "|";
        Meddle("node start");
    }
    void HearComplete(const std::string_view& node) {
        // A jump shows here as a runner that is still running while the node completes.
        heard += "-" + std::string(node) + (runner->IsRunning() ? ", goes on|" : "|");
        Meddle("node complete");
    }

private:
    BOOST_DESCRIBE_CLASS(Meddler, (engine::Component), (), (), ())
};
REGISTER_COMPONENT(Meddler)

class DialogueRunnerTest : public ScriptTest {
protected:
    DialogueRunnerTest() {
        meddler.runner = &runner;
        runner.OnNodeStart.Subscribe(&meddler, &Meddler::HearStart);
        runner.OnNodeComplete.Subscribe(&meddler, &Meddler::HearComplete);
    }

    Meddler& meddler = Make<Meddler>();
};

TEST_F(DialogueRunnerTest, ALineWaitsForAllViews) {
    TestView& other = Make<TestView>();
    runner.SetViews({&view, nullptr, &other});
    view.answersAtOnce = other.answersAtOnce = false;
    EXPECT_EQ(Play("a\nb"), "(a|");
    // A copy, because view.answer is replaced when b arrives.
    const LineAnswer late = view.answer;
    late();
    late();
    EXPECT_EQ(TakeHeard(), "(a|") << "a second answer of the same view doesn't count";
    other.answer();
    EXPECT_EQ(TakeHeard(), "b|") << "inside the answer";
    // This one belongs to a and no longer counts, while other.answer is already the new one for b;
    // so b still waits for view.
    late();
    other.answer();
    EXPECT_EQ(TakeHeard(), "") << "an answer to the last line says nothing about this one";
    view.answer();
    EXPECT_EQ(TakeHeard(), ")");
    EXPECT_FALSE(runner.IsRunning());
}

TEST_F(DialogueRunnerTest, ThePlayerLeavesALineOnlyWhileThereIsOne) {
    runner.commands.Add("wait", &meddler, &Meddler::Command);
    view.answersAtOnce = false;
    Play("a\n-> b\nc");
    const InterruptRequest old = view.requestInterrupt;
    old();
    old();  // is already hurrying
    EXPECT_EQ(TakeHeard(), "(a|hurry|");
    view.answer();
    old();
    EXPECT_EQ(TakeHeard(), "->b|") << "not even a choice can be left";
    // A wrong number is logged and the choice stays open, so choose(0) still works.
    view.choose(7);
    EXPECT_EQ(TakeErrors(), "A: there is no option 7\n");
    view.choose(0);
    EXPECT_EQ(TakeHeard(), "c|");
    // Starting while c still waits first ends the old dialogue, which is the ) before (d|.
    Play("d");
    EXPECT_EQ(TakeHeard(), ")(d|");
    old();
    EXPECT_EQ(TakeHeard(), "") << "what belonged to the last dialogue is over";
    view.requestInterrupt();
    EXPECT_EQ(TakeHeard(), "hurry|");
}

TEST_F(DialogueRunnerTest, NodesAreCompleteOnceAndAJumpGoesOn) {
    Play("title: A\n---\n<<jump B>>\n===\ntitle: B\n---\nb\n===");
    EXPECT_EQ(std::exchange(meddler.heard, ""), "+A|-A, goes on|+B|-B|");
    // The line has to stay unanswered, or the dialogue would be over before Stop could find a
    // running node.
    view.answersAtOnce = false;
    Play("a");
    EXPECT_EQ(runner.CurrentNode(), "A");
    EXPECT_EQ(runner.Stop(), "A");
    EXPECT_EQ(runner.Stop(), "");
    EXPECT_EQ(meddler.heard, "+A|") << "a stopped node is not complete";
    EXPECT_FALSE(runner.StartNode(Read("a"), "B"));
    EXPECT_FALSE(runner.StartNode(nullptr, "B"));
    EXPECT_EQ(TakeErrors(), "test.txt: there is no node \"B\"\nno script: there is no node \"B\"\n");
}

TEST_F(DialogueRunnerTest, MayBeStoppedAndRestartedFromWithinEverythingItCalls) {
    auto script = Read("title: A\n---\n<<set $x to 1>>\na\n<<call>>\n-> b\n-> d\nc\n===");
    runner.SetLineProvider(&meddler);
    runner.SetVariables(&meddler);
    meddler.next = Read("title: Next\n---\nnext\n===");
    runner.commands.Add("call", &meddler, &Meddler::Command);
    runner.SetViews({&view, &meddler, &view});  // one view before and one after the meddler
    struct Case {
        const char* when;
        const char* stopped;
        const char* restarted;
    };
    // The same view is there twice, so a line reads a|a|. Options read ->b|->d| only once: the
    // first view lists both without choosing, then the meddler takes option 0 and the last view
    // isn't asked. In the started case only the first view has heard of the start, hence one ( but
    // two ), as both are told of the end. A stop while a line is handed out keeps it from the last
    // view. In the complete case both hear the end before the next dialogue begins.
    for (const Case& one : {
             Case{"started", "()) ", "())((next|next|)) "},
             Case{"node start", "(()) ", "(())((next|next|)) "},
             Case{"variable", "(()) ", "(())((next|next|)) "},
             Case{"text", "(()) ", "(())((next|next|)) "},
             Case{"option text", "((a|a|)) ", "((a|a|))((next|next|)) "},
             Case{"line", "((a|)) ", "((a|))((next|next|)) "},
             Case{"dismiss", "((a|a|)) ", "((a|a|))((next|next|)) "},
             Case{"command", "((a|a|)) ", "((a|a|))((next|next|)) "},
             Case{"options", "((a|a|->b|->d|)) ", "((a|a|->b|->d|))((next|next|)) "},
             Case{"node complete", "((a|a|->b|->d|c|c|)) ", "((a|a|->b|->d|c|c|))((next|next|)) "},
             Case{"complete", "((a|a|->b|->d|c|c|)) ", "((a|a|->b|->d|c|c|))((next|next|)) "},
         }) {
        for (const char* what : {"stop", "start"}) {
            meddler.when = one.when;
            meddler.what = what;
            runner.StartNode(script, "A");
            EXPECT_EQ(TakeHeard() + " ", what == std::string("stop") ? one.stopped : one.restarted)
                << what << " when " << one.when;
            // Next runs to its end within the call, as its views answer at once, so nothing is
            // running after either action.
            EXPECT_FALSE(runner.IsRunning());
            EXPECT_EQ(meddler.when, "") << one.when;
        }
    }
}

TEST_F(DialogueRunnerTest, AViewsRequestWaitsUntilAllViewsWereCalled) {
    runner.SetViews({&view, &meddler, &view});
    meddler.when = "line";
    meddler.what = "interrupt";
    // The request comes while the last view is still without the line; it is held until both have
    // it, then both are hurried.
    EXPECT_EQ(Play("a"), "((a|a|hurry|hurry|))");
    meddler.when = "line";
    meddler.what = "again";
    // These are two rounds of two views; when is empty by the second, so that one isn't refreshed
    // again.
    EXPECT_EQ(Play("a"), "((a|a|a|a|))");
}

TEST_F(DialogueRunnerTest, FailuresAreLoggedAndHoldNothingUp) {
    auto script = Read("title: A\n---\n<<set $x to 1>>\na\n<<call>>\n-> b\nc\n===");
    runner.SetLineProvider(&meddler);
    runner.SetVariables(&meddler);
    runner.commands.Add("call", &meddler, &Meddler::Command);
    runner.SetViews({&meddler, &view});
    meddler.what = "throw";
    // The meddler comes before view and takes option 0, so no ->b| is heard. When the provider
    // fails to give the text, the line is still shown as written.
    for (const char* when : {"started", "node start", "variable", "text", "dismiss", "command", "option text",
                             "node complete", "complete"}) {
        meddler.when = when;
        runner.StartNode(script, "A");
        EXPECT_EQ(TakeHeard(), "(a|c|)") << when;
        EXPECT_NE(TakeErrors().find("oops"), std::string::npos) << when;
    }
    // A throw in RunLine counts as no answer, so the line stays until the player leaves it. A
    // throw while being hurried does count as one, or the dialogue could never go on.
    meddler.when = "line";
    runner.StartNode(script, "A");
    EXPECT_EQ(TakeHeard(), "(a|") << "the player may want to see it";
    meddler.when = "hurry";
    view.requestInterrupt();
    EXPECT_EQ(TakeHeard(), "hurry|c|)");
    meddler.when = "options";
    runner.StartNode(script, "A");
    EXPECT_EQ(TakeHeard(), "(a|->b|") << "the others can still choose";
    TakeErrors();
}

class Crew : public engine::Component {
public:
    std::string heard;
    engine::RoutineHandle waiting;

    // Covers truth, whole number, number and text, the last both by value and by reference.
    void Take(bool truth, int whole, float number, std::string text, const std::string& more, bool last) {
        heard += std::to_string(truth) + std::to_string(whole) + ToText(number) + text + more +
                 std::to_string(last);
    }
    engine::RoutineHandle Wait(float seconds) {
        // Without any seconds the handle is empty, and the script goes on at once.
        return waiting = seconds > 0 ? Start(WaitFor(seconds)) : engine::RoutineHandle();
    }
    engine::Routine WaitFor(float seconds) { co_await engine::Wait::ForSeconds(seconds); }

private:
    BOOST_DESCRIBE_CLASS(Crew, (engine::Component), (), (), ())
};
REGISTER_COMPONENT(Crew)

TEST_F(DialogueRunnerTest, CommandsWithWrongArgumentsAreSkipped) {
    Crew& crew = Make<Crew>();
    runner.commands.Add("take", &crew, &Crew::Take);
    const char* body = R"(<<set $count to 7>>
<<take true -3 1.5 word "two words" false>>
<<take $no $count $count "" $count $no>>
<<take true 1.5 1 a b true>>
<<take yes 1 1 a b true>>
<<take true 1>>
<<give>>
on)";
    EXPECT_EQ(Play(body), "(on|)");
    // The second call reads the unset $no as false, and $count as a whole number, a number and a
    // text: 0, 7, 7, nothing, 7, 0.
    EXPECT_EQ(crew.heard,
              "1-31.5wordtwo words0"
              "07770");
    const std::string usage = "expected <<take true/false whole-number number text text true/false>>\n";
    EXPECT_EQ(TakeErrors(), "test.txt:6:1: " + usage + "test.txt:7:1: " + usage + "test.txt:8:1: " + usage +
                                "test.txt:9:1: there is no command \"give\"\n");
    std::vector<std::string> mistakes;
    // Check finds the three wrong calls and the unknown command without running the script.
    runner.commands.Check(*Read(body), mistakes);
    EXPECT_EQ(mistakes.size(), 4u) << "the same can be known before";
}

TEST_F(DialogueRunnerTest, TheScriptWaitsForTheRoutineOfACommand) {
    Crew& crew = Make<Crew>();
    runner.commands.Add("wait", &crew, &Crew::Wait);
    EXPECT_EQ(Play("<<wait 0>>\na\n<<wait 0.1>>\nb\n<<wait 5>>\nc"), "(a|");
    view.requestInterrupt();
    // The wait of 0.1 s lasts five of these frames: nothing after four, b after the fifth.
    RunFrames(4);
    EXPECT_EQ(TakeHeard(), "(a|") << "can't be hurried";
    RunFrames(1);
    EXPECT_EQ(TakeHeard(), "b|") << "in the frame in which it ends";
    // Cuts the wait of 5 s short; the next frame finds it over.
    crew.waiting.Stop();
    RunFrames(1);
    EXPECT_EQ(TakeHeard(), "c|)") << "however it ends";

    Play("<<wait 0.1>>\nb");
    runner.Stop();
    EXPECT_TRUE(crew.waiting.IsRunning()) << "a routine under way goes on alone";
    EXPECT_EQ(Play("<<wait 1>>\nd"), "(");
    // The routine of 0.1 s from the stopped dialogue ends within this time, the new one of 1 s
    // doesn't.
    RunSeconds(0.5);
    EXPECT_EQ(TakeHeard(), "(") << "and its end means nothing to the next dialogue";
}

TEST_F(DialogueRunnerTest, NothingInAScriptRunsForEver) {
    // A line answered at once is no wait, and an option that isn't offered leaves only the jump.
    // The last body also doubles a text in every round, so other errors may come first and only
    // the end of the log is compared.
    for (const char* body : {"<<jump A>>", "a\n<<jump A>>", "-> never <<if false>>\n<<jump A>>",
                             "<<set $a to $a + $a + \"a\">>\n<<jump A>>"}) {
        Play(body);
        EXPECT_FALSE(runner.IsRunning());
        EXPECT_TRUE(TakeErrors().ends_with("test.txt: A goes round in circles without ever waiting\n"));
        EXPECT_TRUE(meddler.heard.ends_with("-A|")) << "it ends as any other";
    }
    // Without views a line is passed over, but a choice would wait for ever, so the dialogue ends
    // with an error.
    runner.SetViews({});
    Play("a\n-> b\nc");
    EXPECT_EQ(TakeErrors(), "A: there is nothing to choose with\n");
    EXPECT_FALSE(runner.IsRunning());
}

TEST_F(DialogueRunnerTest, AViewThatIsGoneHoldsNobodyUp) {
    TestView& other = Make<TestView>();
    other.answersAtOnce = false;
    runner.SetViews({&other, &view});
    EXPECT_EQ(Play("a\nb"), "(a|");
    // The other view has already answered a, so only the destroyed one is still awaited.
    other.Owner().Destroy();
    RunFrames(2);
    EXPECT_EQ(TakeHeard(), "(a|b|)");
}

// Plays a translated script on files written for each test. The runner and the view are declared
// last but already made when the constructor body uses them.
class TranslatedScriptTest : public engine::FileTest {
protected:
    TranslatedScriptTest() {
        Write("texts/locales.json", R"({"class": "LocaleList", "locales": [{"class": "Locale", "code": "en"},
                                                                          {"class": "Locale", "code": "ja"}]})");
        // A key is the node and the text, without the speaker and the tags in square brackets; the
        // translation brings its own tags and may move {$count}. An empty text counts as not
        // translated.
        Write("texts/ja/dialogue/House.json",
              R"({"A/I have {$count}.": "[expr=happy/]{$count}個ある。", "A/Yes": "はい", "A/So?": ""})");
        runner.SetViews({&view});
        view.answersAtOnce = false;
    }

    // The language must be one of those written in the constructor, because the result of Find is
    // dereferenced.
    void Select(const char* language) {
        auto& locales = world.Part<engine::Locales>();
        locales.Select(*locales.Find(language));
    }

    DialogueRunner& runner = Make<DialogueRunner>();
    TestView& view = Make<TestView>();
};

TEST_F(TranslatedScriptTest, TheVisibleLineCanChangeItsLanguage) {
    std::vector<std::string> mistakes;
    auto script =
        ReadScript("dialogue/House.txt",
                   "title: A\n---\n<<set $count to 3>>\nQuib: [expr=shock/][window=mind/]I have {$count}.\n"
                   "<<set $count to 4>>\nSo?\n-> Yes\n===",
                   mistakes);
    runner.StartNode(script, "A");
    const LineAnswer english = view.answer;
    Select("ja");
    // Shows the waiting line anew with a new answer callback; the count is still 3, as the script
    // hasn't gone on.
    runner.RefreshViews();
    EXPECT_EQ(std::exchange(view.heard, ""), "(Quib: I have 3.|Quib: 3個ある。|");
    english();
    EXPECT_EQ(std::exchange(view.heard, ""), "") << "only the new one can be finished";
    // The first answer finishes the Japanese line, the second finishes So? and opens the choice.
    view.answer();
    view.answer();
    EXPECT_EQ(std::exchange(view.heard, ""), "So?|->はい|") << "what has no translation is shown as it is";
    EXPECT_EQ(TakeErrors(), "dialogue/House: \"A/So?\" isn't translated\n");
    const OptionAnswer japanese = view.choose;
    Select("en");
    // A refresh during a choice shows the last line again before the options and replaces the
    // choose callback, so the one kept above has no effect.
    runner.RefreshViews();
    japanese(0);
    EXPECT_EQ(std::exchange(view.heard, ""), "So?|->Yes|");
    view.answer();
    view.choose(0);
    EXPECT_EQ(std::exchange(view.heard, ""), ")");
    runner.RefreshViews();
    EXPECT_EQ(view.heard, "So?|") << "a window may have kept the last line";
    // No dialogue is left for this answer; it only has to do no harm.
    view.answer();
}

}  // namespace
}  // namespace quib
