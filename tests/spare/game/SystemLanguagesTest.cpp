/*
 * Checks the conversions between language values and their text codes, including the fallbacks for
 * values and codes that have no match.
 */
#include "spare/game/SystemLanguages.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

class SystemLanguagesTest : public EngineTest {};

TEST_F(SystemLanguagesTest, HaveCodes) {
    EXPECT_EQ(SystemLanguageToBCP47(SystemLanguage(40)), "zh-Hans");
    EXPECT_EQ(SystemLanguageToBCP47(SystemLanguage::Vietnamese), "vi");
    // Both 42 and 43 give "und", but the first must do so silently and the second with an error.
    // Emptying the error text between them shows which call complained.
    EXPECT_EQ(SystemLanguageToBCP47(SystemLanguage(42)), "und");
    EXPECT_EQ(TakeErrors(), "");
    EXPECT_EQ(SystemLanguageToBCP47(SystemLanguage(43)), "und");
    EXPECT_EQ(TakeErrors(), "SystemLanguageSource: No language code defined for SystemLanguage value '43'\n");

    EXPECT_EQ(SystemLanguageFromCode("pt-BR"), SystemLanguage::Portuguese);
    EXPECT_EQ(SystemLanguageFromCode("tlh"), SystemLanguage::Unknown);
    EXPECT_EQ(LanguageHelper::Get2LetterISOCode(SystemLanguage::SerboCroatian), "SH");
    EXPECT_EQ(LanguageHelper::Get2LetterISOCode(SystemLanguage::ChineseTraditional), "EN");
}

}  // namespace
}  // namespace quib
