/*
 * Reads expressions from text and works them out against stored variables, comparing either the
 * value as text or the first mistake. A mistake in reading has its place, counted from 0, before
 * the message; one in evaluating has only the message. Reading stops where an expression ends, so
 * the caller has to look for anything left over.
 */
#include "story/script/ExpressionReader.h"

#include <gtest/gtest.h>

#include "story/script/LineReader.h"
#include "story/script/VariableStorage.h"

namespace quib {
namespace {

TEST(ExpressionTest, IsWorkedOutAsItIsRead) {
    InMemoryVariableStorage variables;
    variables.Set("$three", 3);
    variables.Set("$yes", true);
    variables.Set("$name", "Gerald");
    // One such text is allowed, but two joined to 12000 characters are refused as endless.
    variables.Set("$long", std::string(6000, 'a'));
    struct Case {
        const char* text;
        const char* expected;  // the value, or the error from parsing or evaluation
    };
    // Here and binds tighter than or, and not is weaker than ==, so not $three == 4 means not (3
    // == 4). The sign of % follows its left side: -9 % 4 is -1. An unset variable equals false, 0
    // and an empty text alike.
    for (const Case& one : {
             Case{"1 + 2 * 3 - 4 / 2", "5"},
             Case{"10 - 3 - 2", "5"},
             Case{"(1 + 2) * -3 % 4", "-1"},
             Case{"0 * -1", "0"},
             Case{"0.1 + 1000000", "1000000.1"},
             Case{"$three >= 3 and not ($yes and $name == \"Quib\")", "true"},
             Case{"false and false or true", "true"},
             Case{"!$yes||$three!=3", "false"},
             Case{"not $three == 4", "true"},
             Case{"\"a \\\"b\\\" \" + $three", "a \"b\" 3"},
             Case{"$none + 1", "1"},
             Case{"$none == false and $none == 0 and $none == \"\" and not $none", "true"},
             Case{"$name > 2", "expected a number, got a text"},
             Case{"$three == $name", "expected a number, got a text"},
             Case{"$three and true", "expected true or false, got a number"},
             Case{"1 / ($three - 3)", "expected a number other than 0 to divide by"},
             Case{"$long + $long", "expected a text that isn't endless"},
             Case{"", "0: $name, a number, \"text\", true or false"},
             Case{"1 + ", "4: $name, a number, \"text\", true or false"},
             Case{"(1 + 2", "6: )"},
             Case{"\"text", "0: another \" at the end of this text"},
             Case{"$ 1", "1: $ and the name of a variable"},
             Case{"1e99", "0: a smaller number"},
             Case{"1 2", "2: left"},
             Case{"true false", "5: left"},
             Case{"android", "0: $name, a number, \"text\", true or false"},
         }) {
        LineReader line(one.text);
        Expression expression;
        ReadExpression(line, expression);
        std::string result;
        // In "$ 1" reading fails at 1 with text left over; this second Fail must not replace that
        // first mistake.
        if (!line.IsAtEnd()) line.Fail("left");
        if (line.HasFailed())
            result = std::to_string(line.MistakePlace()) + ": " + line.Expected();
        else if (ScriptValue value = expression.Evaluate(variables, result); result.empty())
            result = ToText(value);
        EXPECT_EQ(result, one.expected) << one.text;
    }
}

TEST(ExpressionTest, CannotBeSoDeepThatItFillsTheStack) {
    auto mistakeIn = [](const std::string& text) {
        LineReader line(text);
        Expression expression;
        ReadExpression(line, expression);
        return line.Expected();
    };
    EXPECT_EQ(mistakeIn(std::string(100'000, '(') + "1"), "fewer brackets");
    EXPECT_EQ(mistakeIn(std::string(100'000, '!') + "true"), "fewer brackets");
    std::string sum = "1", nested = "1";
    // Both end up with 21 numbers and 20 additions, so only the nesting differs. In the nested one
    // each 1 has to wait for its bracket, and 20 of them pile up.
    for (int i = 0; i < 20; ++i) {
        sum += " + 1";
        nested = "1 + (" + nested + ")";
    }
    EXPECT_EQ(mistakeIn(sum), "");
    EXPECT_EQ(mistakeIn(nested), "a shorter expression");
}

}  // namespace
}  // namespace quib
