/*
 * Checks that placeholders for input actions in a text are replaced by pictures of keys or
 * buttons. The updater turns the placeholders into gaps in the text layout, and child objects of
 * the text are shown in those gaps, so the tests count the active children and compare their sizes
 * with the gaps.
 */
#include "input/labels/TextGlyphs.h"

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "input/InputTest.h"
#include "input/labels/TextInputNamesUpdater.h"

namespace quib {
namespace {

class TextGlyphsTest : public InputTest {
protected:
    std::vector<Object*> Shown() const {
        std::vector<Object*> shown;
        for (Object* child : text->Owner().Children())
            if (child->IsActive()) shown.push_back(child);
        return shown;
    }

    Ref<UiText> text = &Place<UiText>("text", {640, 360}, {900, 100});
};

TEST_F(TextGlyphsTest, KeysStandInTheTextAndChangeWithTheDevice) {
    PressAndRelease(Key::Escape);
    text->SetText("Hold %ActionBattleconfirmHold%, %ActionBattlemovePlayer% walks");
    text->Owner().Add<TextInputNamesUpdater>();
    RunFrames(2);
    // There are more keys than gaps, because the four movement keys share the second gap.
    ASSERT_EQ(Shown().size(), 5) << "Space, W, A, S, D";
    const TextLayout& layout = text->Layout();
    ASSERT_EQ(layout.Gaps().size(), 2);
    const float wide = layout.CharacterPlace(layout.Gaps()[0].character).size.x;
    const auto& key = *Shown()[0];
    // The rectangle is in the key's own units, so its scale must be included before comparing it
    // with the gap. The key should fill between 80 and 100 percent of it.
    const float width = UiRect::Find(key)->LocalRect().size.x * key.transform.LocalScale().x;
    EXPECT_GT(width, 0.8f * wide);
    EXPECT_LT(width, wide);

    PressAndRelease(GamepadControl::South);
    RunFrames(1);
    ASSERT_EQ(Shown().size(), 2);
    EXPECT_EQ(Shown()[0]->GetInChildren<UiImage>()->GetSprite()->Name(), "pad-south");
    EXPECT_LT(text->Layout().CharacterPlace(text->Layout().Gaps()[0].character).size.x, wide);

    // "Hold " takes five characters, so seven reach the first glyph but not the second.
    text->SetVisibleCharacters(7);
    RunFrames(1);
    EXPECT_EQ(Shown().size(), 1) << "the other one has not been typed yet";
    text->SetText("Nothing");
    RunFrames(1);
    EXPECT_EQ(Shown().size(), 0);
}

}  // namespace
}  // namespace quib
