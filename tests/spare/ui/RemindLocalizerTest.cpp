/*
 * Tests that a localized label follows a change of language even if it was inactive at that
 * moment. A label has text size 40 in one locale and 32 in the other, so its size tells which
 * variant was applied last.
 */
#include "spare/ui/RemindLocalizer.h"

#include "engine/FileTest.h"
#include "engine/data/Assets.h"
#include "engine/locales/Locales.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/UiText.h"

namespace quib {
namespace {

using RemindLocalizerTest = FileTest;

TEST_F(RemindLocalizerTest, AChangeOfTheLanguageReachesObjectsThatWereInactive) {
    Write("en.json", R"({"class": "Locale", "code": "en"})");
    Write("de.json", R"({"class": "Locale", "code": "de"})");
    Write("scene.json",
          R"([{"name": "Label", "components": [{"class": "UiText"}, {"class": "RemindLocalizer"},
        {"class": "ObjectLocalizer", "variants": [
            {"locale": "en.json", "component": "UiText", "values": {"style": {"size": 40}}},
            {"locale": "de.json", "component": "UiText", "values": {"style": {"size": 32}}}]}]}])");
    auto& locales = world.Part<Locales>();
    locales.Select(*Assets::Get<Locale>("en.json"));
    world.scenes.Load("scene.json");
    RunFrames(1);
    auto& text = *world.scenes.FindFirst<UiText>();
    EXPECT_EQ(text.Style().size, 40);
    locales.Select(*Assets::Get<Locale>("de.json"));
    EXPECT_EQ(text.Style().size, 32);
    text.Owner().SetActive(false);
    // The inactive label misses this change and keeps 32.
    locales.Select(*Assets::Get<Locale>("en.json"));
    EXPECT_EQ(text.Style().size, 32);
    // Activation alone brings the label up to date; no frame runs before the check.
    text.Owner().SetActive(true);
    EXPECT_EQ(text.Style().size, 40);
}

}  // namespace
}  // namespace quib
