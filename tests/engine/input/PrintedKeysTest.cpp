/*
 * Checks which name a key gets from the character it prints. A character that has a capital is
 * named by it, as ö gives Ö, and one without a capital keeps its own form, as ß does.
 */
#include "engine/input/PrintedKeys.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(PrintedKeysTest, KeysAreNamedAsPrinted) {
    struct Case {
        Key key;
        char32_t printed;
        const char* name;
        const char* why;
    };
    // The empty names stand for keys whose printed character gives them no name of its own.
    for (const Case& one : {
             Case{Key::W, U'z', "Z", "France"},
             Case{Key::W, U'w', "", "the same as on a US keyboard"},
             Case{Key::Semicolon, U'ö', "Ö", "Germany"},
             Case{Key::Minus, U'ß', "ß", "has no capital"},
             Case{Key::Slash, U'-', "-", "Germany"},
             Case{Key::LeftBracket, U'х', "", "Russian keyboards also have the US sign"},
             Case{Key::W, U'ц', "", "and the US letter"},
             Case{Key::Digit1, U'&', "", "France, where digits need Shift"},
             Case{Key::Enter, U'\r', "", "prints nothing"},
         })
        EXPECT_EQ(PrintedKeys::NameOf(one.key, one.printed), one.name) << one.why;
}

}  // namespace
}  // namespace engine
