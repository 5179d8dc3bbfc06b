/*
 * Fills the gaps of a text with pictures in two stages. Update creates the pictures, adds up their
 * widths and writes these into the gap tags, so that the text reserves enough room. OnLateFrame
 * then reads the finished layout and moves, scales and shows the pictures to match. The index of a
 * gap links glyphs, widths and the gaps of the layout, so all three must keep the same order.
 */
#include "input/labels/TextGlyphs.h"

#include <cmath>

#include "core/objects/Containers.h"
#include "engine/data/Describe.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/UiText.h"
#include "input/InputNames.h"
#include "input/labels/UIInputLabelTemplate.h"

namespace quib {

REGISTER_COMPONENT(TextGlyphs)

constexpr float pictureHeight = 96;
constexpr float heightInText = 1.5f;  // height of a picture in ems
constexpr float margin = 8;           // at both ends of a gap

// Replaces the size in each gap tag with a percentage. Needs one tag per width, in the same order,
// with a space after the size. A single square picture makes a gap of 8 + 96 + 8 = 112 units,
// which becomes 100 * 1.5 * 112 / 96 = 175%.
static std::string WithWidths(std::string_view text, const std::vector<float>& widths) {
    constexpr std::string_view tag = "<gap=";
    std::string result;
    for (const float width : widths) {
        const size_t begin = text.find(tag) + tag.size();
        result += text.substr(0, begin);
        result += std::to_string(std::lround(100 * heightInText * width / pictureHeight)) + "%";
        // Drops what has been handled, so the next search finds the next tag.
        text.remove_prefix(text.find(' ', begin));
    }
    return result += text;
}

void TextGlyphs::OnEnabled() {
    auto* text = Get<UiText>();
    if (!text) return;
    WhileEnabled(text->OnChanged, &TextGlyphs::Update);
    WhileEnabled(World::Current().Part<InputNames>().OnInputNamesUpdated, &TextGlyphs::Update);
    Update();
}

void TextGlyphs::Clear() {
    for (const Glyph& glyph : glyphs)
        if (glyph.picture) {
            glyph.picture->SetActive(false);  // new pictures may appear in the same frame
            glyph.picture->Destroy();
        }
    glyphs.clear();
    // Cleared together with the glyphs, whose gap is an index into it.
    widths.clear();
}

void TextGlyphs::Update() {
    if (isUpdating) return;  // caused by our own change
    Clear();
    const Ref<UiText> text = Get<UiText>();
    // The size before adding is the index of this gap. A gap without pictures still adds its two
    // margins, 16 units, which keeps the later indices right.
    for (const TextGap& gap : text->Layout().Gaps())
        widths.push_back(AddGlyphs(int(widths.size()), gap.name));
    if (widths.empty()) return;
    isUpdating = true;
    // Only after the loop, which walks the layout of the text that is replaced here.
    text->SetText(WithWidths(text->Text(), widths));
    isUpdating = false;
}

float TextGlyphs::AddGlyphs(int gap, const std::string& name) {
    float left = margin;
    for (const UIInputLabelsLibrary::Label& label : InputNames::LabelsFor(name)) {
        if (!label.control.appearance) continue;
        const Ref<Object>& look =
            label.control.appearance->GetTemplateForContext(UIInputLabelsAppearance::Context::UI);
        if (!look) continue;
        Object& picture = Containers::CreateInstance(*look, &Owner());
        // Filled in before measuring, since the label can affect the width.
        if (auto* filled = picture.Get<UIInputLabelTemplate>()) filled->UpdateLabel(label);
        // Never narrower than high, so that a narrow key still gets a square.
        const float width = std::max(Layouts::Measure(picture, 0).preferred, pictureHeight);
        glyphs.push_back({gap, &picture, left, width});
        left += width;
    }
    return left + margin;
}

void TextGlyphs::OnLateFrame() {
    if (glyphs.empty()) return;
    const Ref<UiText> text = Get<UiText>();
    const TextLayout& layout = text->Layout();
    const glm::vec2 corner = UiRect::Of(Owner()).LocalRect().min;
    const int visible = text->VisibleCharacters();
    for (const Glyph& glyph : glyphs) {
        if (!glyph.picture) continue;
        const int character = layout.Gaps()[glyph.gap].character;
        // A negative count means that the whole text is visible. With a count of 5, characters 0
        // to 4 are shown.
        glyph.picture->SetActive(visible < 0 || character < visible);
        const Rect place = layout.CharacterPlace(character);
        // Converts picture units to layout units. If a gap of 112 units is laid out 56 wide, the
        // scale is 0.5, and the middle of its first picture is (8 + 96 / 2) * 0.5 = 28 from its
        // start.
        const float scale = place.size.x / widths[glyph.gap];
        const glm::vec2 middle(place.min.x + (glyph.left + glyph.width / 2) * scale, place.Center().y);
        glyph.picture->transform.SetLocalScale(glm::vec3(scale));
        glyph.picture->transform.SetLocalPosition(glm::vec3(corner + middle, 0));
    }
}

}  // namespace quib
