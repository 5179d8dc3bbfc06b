/*
 * Checks the table of translations made from an original script and its translated copy, and the
 * report on how a changed original differs from that table. Lines are paired by their order within
 * a node, so a copy with another number of lines is refused.
 */
#include "story/script/Translation.h"

#include "story/script/ScriptTest.h"

namespace quib {
namespace {

using TranslationTest = ScriptTest;

std::string Join(const std::vector<std::string>& lines) {
    std::string text;
    for (const std::string& line : lines)
        text += line + "\n";
    return text;
}

TEST_F(TranslationTest, ATranslatedCopyBecomesATableThatNoticesChanges) {
    auto original = Read("Owl: [expr=shock/][dname=Owl/]Who?\nOwl: Who?\n-> [b]Me[/b]");
    auto copy = Read("Owl: [expr=shock/][dname=Uhu/]ほう。\nOwl: ほうほう。\n-> [b]ぼく[/b]");
    std::vector<std::string> mistakes;
    const std::string table = MakeTranslationTable(*original, *copy, mistakes);
    // The keys are the names of the original's lines. Of the markup, expr is left out because it
    // is the same in both, while the differing dname and the b around the text are kept.
    EXPECT_EQ(table, R"json({
    "A/Who?": "[dname=Uhu/]ほう。",
    "A/Who? (2)": "ほうほう。",
    "A/Me": "[b]ぼく[/b]"
}
)json");
    EXPECT_EQ(Join(CompareTranslation(*original, table)), "");
    // Another expr changes nothing, as names contain no markup.
    EXPECT_EQ(Join(CompareTranslation(*Read("Owl: [expr=happy/]Who?\nOwl: When?\n-> Me\n-> You"), table)),
              "test.txt:4: A/When? was A/Who? (2)\n"
              "test.txt:6: A/You is new\n");
    EXPECT_EQ(Join(CompareTranslation(*Read("Owl: Who?\n-> Me"), table)), "test.txt: A/Who? (2) is gone\n");
    EXPECT_EQ(Join(CompareTranslation(*Read("a"), "[]")), "expected {\"line\": \"translation\"}\n");

    MakeTranslationTable(*original, *Read("Owl: ほう。"), mistakes);
    MakeTranslationTable(*original, *Read("title: B\n---\na\n==="), mistakes);
    // The list has been filled by all three calls, so this also shows that the first found no
    // mistake. A copy without the node A counts as 0 lines.
    EXPECT_EQ(Join(mistakes),
              "test.txt:1: expected 3 lines in A, got 1\ntest.txt:1: expected 3 lines in A, got 0\n");
}

}  // namespace
}  // namespace quib
