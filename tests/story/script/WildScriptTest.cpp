/*
 * Plays damaged scripts and those of the game at random, to find any that hang, crash or throw.
 * The first test spoils one long sample in a different way for each seed, and the second takes the
 * files of a folder as they are. Both hand the script to PlayRandomly, which makes its own runner
 * and views, and the errors logged on the way are taken at the end without being compared.
 */
#include <filesystem>

#include "engine/basics/WholeFile.h"
#include "story/script/RandomPlay.h"
#include "story/script/ScriptTest.h"

namespace quib {
namespace {

using WildScriptTest = ScriptTest;

// Garden jumps to Door, and one answer in Door jumps to Door again, so play can go in circles
// until the limit in PlayRandomly ends it.
const std::string everything = R"(title: Door
---
// Somebody knocks.
<<wait>>
Quib: [expr=shock/][ts=10]Who[/ts] is {$name + "?"} there\: [wave size=2 speed=1.5]猫[/wave] #line:who
-> Open it. <<if $is_open or $count >= 3 and not $name == "Gerald">>
    <<set $count to $count * 2 - 1 / 4 % 3>>
    -> Wider!
        Quib: [continue/]Oh.
        <<jump Door>>
    -> Shut it!
-> Sleep #tag
    <<if $count < 5>>
    Zendri: Chrrr ...
    <<elseif $is_open>>
    <<stop>>
    <<else>>
    <<wait "a b" $count>>
    <<endif>>
It's dark.
===
title: Garden
---
<<jump Door>>
===
)";

/// Damages text the way files get damaged, and the way people mistype.
std::string Mangle(std::string text, std::mt19937& random) {
    static constexpr const char* parts[] = {"<<",
                                            ">>",
                                            "[",
                                            "]",
                                            "/]",
                                            "{",
                                            "}",
                                            "\\",
                                            "\"",
                                            "#",
                                            ":",
                                            "->",
                                            "\n",
                                            "===\n",
                                            "---",
                                            "  ",
                                            "$a",
                                            "if",
                                            "(",
                                            "!",
                                            "\xe7",
                                            "<<if true>>\n",
                                            "<<endif>>\n",
                                            "<<else>>\n",
                                            "<<jump Door>>\n",
                                            "title: ",
                                            "<<set $a to $a + $a>>\n"};
    // Up to three changes are made, and none once the text is empty, as its size is a divisor
    // below.
    for (size_t times = random() % 4; times > 0 && !text.empty(); --times) {
        const size_t place = random() % text.size();
        // Places are bytes, not characters, so an erasure can cut 猫 in half and leave invalid
        // UTF-8. A quarter of the changes erase up to 19 bytes, a quarter repeat up to 199 bytes
        // from elsewhere in the text, and half insert one of the parts.
        switch (random() % 4) {
            case 0: text.erase(place, random() % 20); break;
            case 1: text.insert(place, text.substr(random() % text.size(), random() % 200)); break;
            default: text.insert(place, parts[random() % std::size(parts)]); break;
        }
    }
    return text;
}

/// For a longer run: WILD_SCRIPTS=100000 build/story-script-tests --gtest_filter=*NoScript*
TEST_F(WildScriptTest, NoScriptHangsOrEndsTheGame) {
    const char* count = std::getenv("WILD_SCRIPTS");
    // Text that isn't a number counts as 0 for atoi, and then no script is played at all.
    for (int seed = 0; seed < (count ? std::atoi(count) : 300); ++seed) {
        SCOPED_TRACE(seed);
        // The same generator damages the text and then plays it, so the seed shown with a failure
        // brings back both.
        std::mt19937 random{uint32_t(seed)};
        std::vector<std::string> mistakes;
        // Seed 0 is the sample without damage, and the only one that must be read without
        // mistakes.
        auto script = ReadScript("wild", seed == 0 ? everything : Mangle(everything, random), mistakes);
        if (seed == 0) EXPECT_EQ(testing::PrintToString(mistakes), "{}");
        PlayRandomly(script, random);
    }
    TakeErrors();
}

/// Plays the game's scripts, or those in the folder given by DIALOGUES.
TEST_F(WildScriptTest, EveryNodeOfTheGameCanBePlayed) {
    const char* folder = std::getenv("DIALOGUES") ? std::getenv("DIALOGUES") : "content/dialogue";
    // The default folder is relative, so the test is skipped when started from a directory that
    // doesn't have it.
    if (!std::filesystem::exists(folder)) GTEST_SKIP() << "there is no " << folder;
    std::mt19937 random;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        if (file.path().extension() != ".txt") continue;
        std::vector<std::string> mistakes;
        auto script = ReadScript(file.path(), engine::ReadWholeFile(file.path()).value(), mistakes);
        EXPECT_EQ(testing::PrintToString(mistakes), "{}");
        // One play takes only some of the branches, so each script is played ten times with the
        // generator running on.
        for (int i = 0; i < 10; ++i)
            PlayRandomly(script, random);
    }
    TakeErrors();
}

}  // namespace
}  // namespace quib
