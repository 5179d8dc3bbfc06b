/*
 * Checks what the script reader makes of a text by playing the result and comparing the log of the
 * view. The log has "(" at the start, "|" after each line or option and ")" at the end, so a
 * missing ")" means that the dialogue waits for a choice. Further tests compare the mistakes
 * reported for damaged scripts, and the names under which lines are known to translations.
 */
#include "story/script/ScriptReader.h"

#include "story/script/ScriptTest.h"

namespace quib {
namespace {

using ScriptReaderTest = ScriptTest;

TEST_F(ScriptReaderTest, RunsAsItIsWritten) {
    struct Case {
        const char* body;
        const char* heard;  // up to the first choice or the end
    };
    // The value looks like markup but has to come out as plain text, as the last case shows.
    runner.Variables().Set("$bracket", "[a/]");
    // In the case with $n, 2 + 1 is doubled to 6, the unset $name leaves nothing, and the escaped
    // bracket stays. If the only option is unavailable, no choice is offered and play goes on
    // below it. In the last case the byte that is not UTF-8 becomes the replacement character, and
    // the control character is dropped.
    for (const Case& one : {
             Case{"Quib: Hi!\n\n// nothing\n  It's dark.\n", "(Quib: Hi!|It's dark.|)"},
             Case{"Two: three: four\n12:30\nHe said\\: no\n", "(Two: three: four|12:30|He said: no|)"},
             Case{"We're \\#1 #tag #other\n#1 of all", "(We're #1|#1 of all|)"},
             Case{"<<if $x>>\na\n<<elseif true>>\nb\n<<else>>\nc\n<<endif>>\nd", "(b|d|)"},
             Case{"<<if true>>\n<<if false>>\na\n<<endif>>\nb\n<<else>>\nc\n<<endif>>", "(b|)"},
             Case{"<<set $n to 2>>\n<<set $n = $n + 1>>\nI have {$n * 2} of {$name}\\{}.",
                  "(I have 6 of {}.|)"},
             Case{"<<set $a to 5>>\n<<set $a to $never>>\n{$a}", "(false|)"},
             Case{"a\n<<stop>>\nb", "(a|)"},
             Case{"<<jump B>>\na\n===\ntitle: B\n---\nb", "(b|)"},
             Case{"a\n-> b\n-> c <<if $x>> #tag\n-> d <<if not $x>>", "(a|->b|-xc|->d|"},
             Case{"-> never <<if false>>\n    a\nb", "(b|)"},
             Case{"猫: \xff\x01猫 {$bracket}", "(猫: \xef\xbf\xbd猫 [a/]|)"},
         }) {
        EXPECT_EQ(Play(one.body), one.heard) << one.body;
        // Cases that end at a choice are still running here. Whatever this logs doesn't matter, as
        // Play clears the log first.
        runner.Stop();
    }
}

// The <<if true>> ends the first group of options, so two and three form a choice of their own.
// With 0, 0, 0 play goes through a, the inner choice and b, then c, which belongs to one again,
// then d and e. With 1 at the end, three has nothing below it and leads straight to e.
TEST_F(ScriptReaderTest, AnswersGoAsFarAsTheyAreIndented) {
    const char* body = R"(
-> one
    a
    -> one one
      b
    -> one two
    c
<<if true>>
-> two
    <<if true>>
    d
    <<endif>>
-> three
<<endif>>
e)";
    struct Case {
        std::vector<int> chosen;
        const char* heard;
    };
    for (const Case& one : {
             Case{{0, 0, 0}, "(->one|a|->one one|->one two|b|c|->two|->three|d|e|)"},
             Case{{0, 1, 1}, "(->one|a|->one one|->one two|c|->two|->three|e|)"},
         }) {
        Play(body);
        for (int option : one.chosen)
            view.choose(option);
        EXPECT_EQ(TakeHeard(), one.heard);
    }
}

TEST_F(ScriptReaderTest, AMistakeCostsOnlyItsOwnLine) {
    struct Case {
        const char* text;
        const char* mistake;
        const char* heard;
    };
    // Lines and columns count from 1, and columns count characters: in "猫 <<wait 1>>" the command
    // is at 3, though 猫 takes three bytes. Indentation counts too, so the end of "  <<if true" is
    // at 12. A condition that can't be read is taken as false and its else part is played, whereas
    // one that lacks only the >> still holds. Of two nodes with the same name, the first is
    // played.
    for (const Case& one : {
             Case{"title: A\n---\na\n<<if $x >\nb\n<<else>>\nc\n<<endif>>\n===",
                  "4:10: expected $name, a number, \"text\", true or false", "(a|c|)"},
             Case{"title: A\n---\n  <<if true\nb\n<<endif>>\n===", "3:12: expected >>", "(b|)"},
             Case{"title: A\n---\na\n  <<if true>>\nb\n===", "4:3: expected <<endif>> for this <<if>>",
                  "(a|b|)"},
             Case{"title: A\n---\n-> a\n    <<if true>>\n    b\n-> c\n===",
                  "4:5: expected <<endif>> for this <<if>>", "(->a|->c|"},
             Case{"title: A\n---\na\n<<endif>>\nb\n===", "4:1: expected an <<if>> before this", "(a|b|)"},
             Case{"title: A\n---\n<<if true>>\na\n<<else>>\n<<else>>\n<<endif>>\n===",
                  "6:1: expected <<endif>> after the <<else>>", "(a|)"},
             Case{"title: A\n---\n猫 <<wait 1>>\n===", "3:3: expected a line of its own for this command",
                  "(猫|)"},
             Case{"title: A\n---\n-> a <<wait 1>>\n===", "3:8: expected if and a condition", "(->a|"},
             Case{"title: A\n---\na\n<<jump B>>\n===", "4:8: expected the name of a node of this file",
                  "(a|)"},
             Case{"title: A\n---\n<<set x to 1>>\n<<>>\n===",
                  "3:7: expected $ and the name of a variable; 4:3: expected a command", "()"},
             Case{"title: A\n---\n<<set $x 1>>\n<<set $x to 1 2>>\n===",
                  "3:10: expected to and a value; 4:15: expected >>, or a sign such as and, == or +", "()"},
             Case{"title: A\n---\n[a]b\n{$}{c\n===",
                  "3:1: expected [/a] after this, or [a/]; 4:3: expected $ and the name of a variable; "
                  "4:4: expected } after this, or \\{ for a bracket in the text",
                  "(b|{$}{c|)"},
             Case{"title: A\n---\na #line:x\nb #line:x\nQuib:\n===",
                  "4:1: expected another name than #line:x, which a line has already; 5:6: expected a text",
                  "(a|b|Quib: |)"},
             Case{"title: A\na\n===\nb\nc\n",
                  "2:1: expected ---; 4:1: expected title: and the name of a node", "(a|)"},
             Case{"title: A\n---\na\ntitle: A\n---\nb\n",
                  "4:1: expected === at the end of a node; "
                  "4:8: expected another name, for that of the node in line 1; 6:1: expected === at the end "
                  "of a node",
                  "(a|)"},
         }) {
        // Calls ReadScript itself, because the fixture's Read fails the test on a mistake.
        std::vector<std::string> mistakes;
        auto script = ReadScript("", one.text, mistakes);
        std::string all;
        // Each mistake begins with the file name and a colon. The name is empty here, so cutting
        // one character turns ":4:10: ..." into "4:10: ...".
        for (const std::string& mistake : mistakes)
            all += (all.empty() ? "" : "; ") + mistake.substr(1);
        EXPECT_EQ(all, one.mistake) << one.text;
        runner.StartNode(script, "A");
        EXPECT_EQ(TakeHeard(), one.heard) << one.text;
        runner.Stop();
        // Throws away what Stop may have logged, since no Play clears the log before the next
        // case.
        TakeHeard();
    }
}

// A name is made of the node and the text without speaker and markup, with a number from the
// second of its kind on. So a new line in front or another speaker leaves it alone, and a #line
// name replaces it altogether, node included.
TEST_F(ScriptReaderTest, ALinesNameSurvivesChangesOfOthers) {
    auto namesIn = [](const char* text) {
        std::string names;
        auto script = Read(text);
        for (const ScriptLine& line : script->lines)
            names += line.name + "|";
        return names;
    };
    EXPECT_EQ(namesIn("Quib: [expr=shock/]Who?\nQuib: Who?\n-> Me #line:me"), "A/Who?|A/Who? (2)|me|");
    EXPECT_EQ(namesIn("Zendri: Nobody.\nOwl: Who?\nWho?\n-> I #line:me"), "A/Nobody.|A/Who?|A/Who? (2)|me|");
}

}  // namespace
}  // namespace quib
