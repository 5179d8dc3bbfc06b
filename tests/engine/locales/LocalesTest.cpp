/*
 * Checks how texts are looked up by table and name in the selected language. The fixture writes a
 * list of three locales and their tables as JSON files, and the tests select a language and ask
 * for texts. They also cover what happens if a text, a value or all the files are missing, when
 * tables are loaded, and which locale suits the machine.
 */
#include "engine/locales/Locales.h"

#include <cstdlib>

#include "engine/FileTest.h"
#include "engine/TestListener.h"

namespace engine {
namespace {

using LocalesFileTest = FileTest;

class LocalesTest : public FileTest {
protected:
    // The tables have gaps on purpose: Japanese has an empty text and lacks one, and Chinese has
    // no table at all.
    Locales& WriteTexts() {
        Write("texts/locales.json",
              R"({"class": "LocaleList", "locales": ["texts/en.json", "texts/ja.json", "texts/zh.json"]})");
        Write("texts/en.json", R"({"class": "Locale", "code": "en", "name": "English"})");
        Write("texts/ja.json", R"({"class": "Locale", "code": "ja", "name": "日本語"})");
        Write("texts/zh.json", R"({"class": "Locale", "code": "zh", "name": "中文"})");
        Write("texts/en/Menus.json",
              R"({"play": "Play", "stars": "{count} of {all} {stars", "quit": "Quit"})");
        Write("texts/ja/Menus.json", R"({"play": "はじめる", "quit": ""})");
        return world.Part<Locales>();
    }

    // Being initialized by the call, this makes sure that the files are there before the tests ask
    // for the texts.
    Locales& locales = WriteTexts();
};

TEST_F(LocalesTest, TextsFollowTheSelectedLanguage) {
    std::string heard;
    const TestListener listener(locales.OnSelected, [&](Locale* locale) { heard += locale->Code(); });
    EXPECT_EQ(locales.Selected(), locales.Find("en"));
    EXPECT_EQ(locales.Text("Menus", "play"), "Play");
    Locale& japanese = *locales.Available().at(1);
    // The second time changes nothing, so the listener must hear of it only once.
    for (int i = 0; i < 2; ++i)
        locales.Select(japanese);
    EXPECT_EQ(heard, "ja");
    EXPECT_EQ(locales.Selected()->Name(), "日本語");
    EXPECT_EQ(locales.Text("Menus", "play"), "はじめる");
}

TEST_F(LocalesTest, PlaceholdersAreFilledAndUnknownOnesAreSeen) {
    // There is no value for {all}, and {stars is never closed, so both stay as they are.
    EXPECT_EQ(locales.Text("Menus", "stars", {{"count", "3"}}), "3 of {all} {stars");
}

TEST_F(LocalesTest, AMissingTextIsSeenAndLoggedOnce) {
    locales.Select(*locales.Find("ja"));
    // An empty text counts as missing. This lookup says so with null, while Text looks in the
    // first language and at last shows the table and the name.
    EXPECT_EQ(locales.FindText("Menus", "quit"), nullptr);
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(locales.Text("Menus", "quit"), "Quit") << "the first language stands in";
        EXPECT_EQ(locales.Text("Menus", "load"), "Menus/load");
    }
    EXPECT_EQ(TakeErrors(),
              "there is no text Menus/quit in \"ja\"\n"
              "there is no text Menus/load in \"ja\"\n");
    // The file is written after the language was selected, yet it is found, as its table is read
    // when it is first needed. The mistake in one entry doesn't spoil the other.
    Write("texts/ja/Broken.json", R"({"a": 1, "b": "b"})");
    EXPECT_EQ(locales.Text("Broken", "b"), "b");
    EXPECT_EQ(TakeErrors(), "texts/ja/Broken.json: a: expected a text\n");
}

TEST_F(LocalesTest, ATableCanBeReadyBeforeItIsNeeded) {
    Ref<Task> loading = locales.Preload("Menus");
    EXPECT_TRUE(loading);
    EXPECT_EQ(locales.Text("Menus", "play"), "Play") << "it is loaded at once if needed earlier";
    locales.Select(*locales.Find("ja"));
    // Each language has its own table, so there is something to load again.
    loading = locales.Preload("Menus");
    RunFrames(1);
    EXPECT_FALSE(loading);
    // The file changes after its table was loaded; the old text shows that it isn't read again.
    Write("texts/ja/Menus.json", "{}");
    EXPECT_EQ(locales.Text("Menus", "play"), "はじめる");
    EXPECT_FALSE(locales.Preload("Menus")) << "there is nothing to wait for";
}

TEST_F(LocalesTest, TheLanguageOfTheMachineIsMatched) {
    struct Case {
        const char* variable;
        const char* system;
        const char* selected;
    };
    // The Chinese of Taiwan is content with plain zh, and French, which isn't in the list, gets
    // its first locale.
    const Case cases[] = {
        {"ja_JP.UTF-8", "ja", "ja"}, {"zh_TW.UTF-8", "zh-Hant", "zh"}, {"fr_FR", "fr", "en"}};
    // Only LANG shall differ between the cases.
    unsetenv("LANGUAGE");
    for (const Case& one : cases) {
        setenv("LANG", one.variable, true);
        EXPECT_EQ(Locales::SystemLanguage(), one.system);
        EXPECT_EQ(locales.FindForSystem()->Code(), one.selected);
    }
    // The environment belongs to the whole process, so the last case would reach later tests.
    unsetenv("LANG");
}

// Uses the plain FileTest, under a name of its own, because the other fixture would write the
// texts.
TEST_F(LocalesFileTest, WithoutAnyTextsTheirNamesAreShown) {
    world.Part<Locales>();
    EXPECT_EQ(world.Part<Locales>().Selected(), nullptr);
    EXPECT_EQ(world.Part<Locales>().Text("Menus", "play"), "Menus/play");
}

}  // namespace
}  // namespace engine
