/*
 * Tests text helpers for labels, splitting, replacing and shell quoting, and the running of
 * programs with their output captured.
 */
#include "spare/text/TextExtensions.h"

#include <gtest/gtest.h>

#include "options/Texts.h"

namespace quib {
namespace {

TEST(TextExtensionsTest, MakesLabels) {
    const std::pair<const char*, const char*> labels[] = {
        {"myCamelCase", "My Camel Case"},    {"HTTPServer", "HTTP Server"}, {"useHTTP", "Use HTTP"},
        {"my HTTPServer", "My HTTP Server"}, {"level2", "Level2"},          {"", ""},
    };
    for (auto [name, label] : labels)
        EXPECT_EQ(PrettifyCamelCase(name), label);
}

TEST(TextExtensionsTest, SplitsAndReplaces) {
    // Leading blanks go and trailing ones stay, so "c " keeps its blank. Entries left empty are
    // dropped, such as the last one.
    EXPECT_EQ(SplitCommaSeparated("a, b,,c , "), (std::vector<std::string>{"a", "b", "c "}));
    // Pairs apply in order to the result so far: "$a$" becomes "$b$", then "c". The bare a lacks
    // the marks and stays.
    EXPECT_EQ(Replace("$a$ a", {{"a", "$b$"}, {"b", "c"}}, "$", "$"), "c a");
    EXPECT_THROW(Replace("a", {{"", "b"}}), std::invalid_argument);
    // The replacement contains the search text, so inserted text must not be searched again.
    EXPECT_EQ(ReplaceCaseInsensitive("Cat cAT ca", "cat", "a cat"), "a cat a cat ca");
    EXPECT_TRUE(EqualsIgnoreCase("Abc", "aBC"));
    EXPECT_FALSE(EqualsIgnoreCase("Abc", "ab"));
}

TEST(TextExtensionsTest, QuotesWhatNeedsIt) {
    EXPECT_EQ(QuoteShellArgument("plain\\"), "plain\\");
    EXPECT_EQ(QuoteShellArgument(""), "\"\"");
    // A backslash before the closing quote is doubled, or it would escape that quote.
    EXPECT_EQ(QuoteShellArgument("a b\\"), "\"a b\\\\\"");
    EXPECT_EQ(QuoteShellArgument("a\\\"b"), "\"a\\\\\\\"b\"");
}

TEST(TextExtensionsTest, RunsPrograms) {
    std::string output;
    // No shell is involved, so $HOME arrives as it is written.
    EXPECT_EQ(Execute("echo", {"a b", "$HOME"}, output), 0);
    EXPECT_EQ(output, "a b $HOME\n");
    EXPECT_EQ(Execute("sh", {"-c", "echo no >&2; exit 3"}, output), 3);
    EXPECT_EQ(output, "no\n");
    EXPECT_THROW(Execute("there-is-no-such-program", {}, output), std::exception);
}

}  // namespace
}  // namespace quib
