/*
 * Lays out the Japanese texts of dialogues and comics in the game's own windows and checks that
 * they fit and that their lines break only where a phrase may end. The fixture selects Japanese
 * before a window or comic is copied. The tests then hand one text after another to Check, which
 * takes the broken lines from the layout and lets TornIn compare them with the phrases. The
 * content paths are relative, so the tests have to run from the folder that holds content.
 */
#include <cstdlib>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <regex>

#include "core/Engine.h"
#include "engine/data/FileReader.h"
#include "engine/locales/Locales.h"
#include "engine/objects/Copy.h"
#include "engine/text/Phrases.h"
#include "engine/text/TextTest.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/UiText.h"

namespace quib {
namespace {

/// To see the line breaks of all Japanese texts, run
///
///     LINES=1 build/story-comics-tests --gtest_filter=*JapaneseLines*
///
/// and add phrases that are torn apart to the exceptions in content/fonts/phrases-ja.json.
class JapaneseLinesTest : public TextTest {
protected:
    JapaneseLinesTest() {
        auto& locales = world.Part<Locales>();
        locales.Select(*locales.Find("ja"));
    }

    void Check(UiText& text) {
        const TextLayout& layout = text.Layout();
        const std::string lines = LinesOf(layout);
        if (std::getenv("LINES") && layout.LineCount() > 1) printf("%s\n", lines.c_str());
        // One unit of tolerance, so that a text exactly as large as its rectangle passes the
        // strict comparison.
        const glm::vec2 room = UiRect::Of(text.Owner()).LocalRect().size + 1.0f;
        EXPECT_TRUE(layout.Size().x < room.x && layout.Size().y < room.y) << lines << " is too large";
        EXPECT_EQ(TornIn(lines), "") << lines;
    }

private:
    // Takes the bars out of the text and notes how many characters stand before each. For "ab|cd"
    // that is 2, so ends[1] has to be true, otherwise the result is "2 ". A bar needs a character
    // before it, because end - 1 is used as an index.
    std::string TornIn(std::string_view lines) const {
        std::u32string text;
        std::vector<size_t> lineEnds;
        while (!lines.empty()) {
            const char32_t character = TakeCharacter(lines);
            if (character == U'|')
                lineEnds.push_back(text.size());
            else
                text += character;
        }
        const std::vector<bool> ends = Phrases::Japanese()->FindEnds(text);
        std::string torn;
        for (size_t end : lineEnds)
            if (!ends[end - 1]) torn += std::to_string(end) + " ";
        return torn;
    }
};

TEST_F(JapaneseLinesTest, NoPhraseInABubbleIsTornApart) {
    Object& window = Copy(*Ref(Assets::Get<Object>("dialogue/window.json")));
    UiText& text = *Ref(window.GetInChildren<UiText>());
    for (const auto& entry : std::filesystem::directory_iterator("content/texts/ja/dialogue")) {
        const std::string file = "texts/ja/dialogue/" + entry.path().filename().string();
        std::string mistake;
        const auto table = ParseJson(world.assets.ReadText(file).value(), mistake);
        for (const auto& [name, line] : table->items()) {
            static const std::regex buttons("%[A-Za-z]+%");
            // A placeholder such as %Name% is laid out as a gap, so its own letters take no room.
            text.SetText(std::regex_replace(line.get<std::string>(), buttons, "<gap=200% button>"));
            Check(text);
        }
    }
}

TEST_F(JapaneseLinesTest, NoPhraseInAComicIsTornApart) {
    for (const auto& entry : std::filesystem::directory_iterator("content/comics")) {
        if (!entry.is_directory() || entry.path().filename() == "bubbles") continue;
        const std::string file = "comics/" + entry.path().filename().string() + ".json";
        Object& comic = Copy(*Ref(Assets::Get<Object>(file)));
        for (Object* frame : comic.Children())
            frame->SetActive(true);
        for (UiText* text : comic.AllInChildren<UiText>())
            Check(*text);
        comic.DestroyNow();
    }
}

}  // namespace
}  // namespace quib
