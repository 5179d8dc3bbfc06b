/*
 * Checks that the language service offers the system's language by default.
 */
#include "engine/locales/Locales.h"
#include "game/GameTest.h"
#include "game/platform/Platformer.h"
#include "spare/game/Language.h"

namespace quib {
namespace {

using LanguageTest = GameTest;

TEST_F(LanguageTest, TheSystemSuggestsALanguage) {
    // The service has to be registered before it can be fetched.
    Platformer::Current().UseService<Language>();
    EXPECT_EQ(Platformer::Current().GetService<Language>()->GetDefaultLanguage(), Locales::SystemLanguage());
}

}  // namespace
}  // namespace quib
