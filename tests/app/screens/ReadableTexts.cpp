#include "app/screens/ReadableTexts.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "core/ui/UiPlaces.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiMask.h"
#include "engine/ui/UiRect.h"

namespace quib {

namespace {

constexpr float smallest = 17;               // for a screen 720 units high
constexpr float smallestMillimeters = 1.6f;  // on handheld devices
constexpr float leastContrast = 4.5f;
constexpr float leastMargin = 0.2f;  // to the edge of the bubble, relative to the letter size

float Luminance(glm::vec3 color) {
    const glm::vec3 linear = glm::pow((color + 0.055f) / 1.055f, glm::vec3(2.4f));
    return glm::dot(linear, glm::vec3(0.2126f, 0.7152f, 0.0722f));
}

std::string Rounded(float value) {
    std::string text = std::to_string(std::round(value * 10) / 10);
    return text.substr(0, text.find('.') + 2);
}

}  // namespace

glm::vec3 ReadableTexts::ColorAt(const Pixels& picture, glm::ivec2 place) {
    const uint32_t pixel = picture.data[size_t(picture.size.y - 1 - place.y) * picture.size.x + place.x];
    return glm::vec3(pixel & 255, pixel >> 8 & 255, pixel >> 16 & 255) / 255.0f;
}

float ReadableTexts::Contrast(glm::vec3 one, glm::vec3 other) {
    const float a = Luminance(one) + 0.05f, b = Luminance(other) + 0.05f;
    return std::max(a, b) / std::min(a, b);
}

std::vector<UiText*> ReadableTexts::TextsIn(const std::vector<Object*>& roots) const {
    const Rect screen{{0, 0}, world.Part<Screen>().Pixels()};
    std::vector<UiText*> texts;
    for (const Object* root : roots)
        for (UiText* text : root->AllInChildren<UiText>())
            texts.push_back(text);
    std::erase_if(texts, [&](UiText* text) {
        const float alpha = text->GetColor().a * text->Tint().a * text->Style().color.a *
                            CanvasGroup::Over(text->Owner()).alpha;
        for (const Object* above = &text->Owner(); above; above = above->Parent())
            if (auto* mask = above->Get<UiMask>())
                if (const Rect seen = GetScreenRect(mask->Area()), place = PlaceOf(*text);
                    !seen.Contains(place.min) || !seen.Contains(place.Max()))
                    return true;  // can be scrolled into view
        return !text->IsActiveAndEnabled() || text->Text().empty() || alpha < 0.05f ||
               !screen.Contains(PlaceOf(*text).Center());
    });
    return texts;
}

Rect ReadableTexts::PlaceOf(UiText& text) {
    const Rect area = GetScreenRect(UiRect::Of(text.Owner())), local = UiRect::Of(text.Owner()).LocalRect();
    const TextLayout& layout = text.Layout();
    glm::vec2 from = layout.CharacterPlace(0).min, to = from;
    for (int i = 0; i < layout.CharacterCount(); ++i) {
        const Rect letter = layout.CharacterPlace(i);
        from = glm::min(from, letter.min);
        to = glm::max(to, letter.Max());
    }
    const glm::vec2 scale = area.size / glm::max(local.size, 0.01f);
    return {area.min + from * scale, (to - from) * scale};
}

float ReadableTexts::ContrastOf(UiText& text, const Rect& place, const Pixels& ground) const {
    const TextStyle& style = text.Style();
    const Color ink = style.color * text.GetColor() * text.Tint();
    const float alpha = ink.a * CanvasGroup::Over(text.Owner()).alpha;
    const glm::vec3 own(ink.r, ink.g, ink.b);
    const glm::vec3 outline(style.outlineColor.r, style.outlineColor.g, style.outlineColor.b);
    std::vector<float> found;
    const glm::vec2 last = glm::vec2(ground.size) - 1.0f;
    for (int i = 0; i < 400; ++i) {
        const glm::vec2 part(float(i % 40) / 39, float(i / 40) / 9);
        const glm::ivec2 pixel = glm::clamp(place.min + part * place.size, glm::vec2(0), last);
        const glm::vec3 behind = ColorAt(ground, pixel);
        const glm::vec3 around = style.outline >= 0.1f ? glm::mix(behind, outline, alpha) : behind;
        found.push_back(Contrast(glm::mix(behind, own, alpha), around));
    }
    // Ignores up to a fifth of the background, such as a star in the sky.
    std::ranges::nth_element(found, found.begin() + 80);
    return found[80];
}

std::string ReadableTexts::FaultsOf(UiText& text, const Pixels& withoutTexts) const {
    const auto& screen = world.Part<Screen>();
    const Rect place = PlaceOf(text), area = GetScreenRect(UiRect::Of(text.Owner()));
    const float scale = area.size.y / std::max(UiRect::Of(text.Owner()).LocalRect().size.y, 0.01f);
    const float letters = text.Layout().LetterSize() * scale;
    std::string faults;
    const auto add = [&](const std::string& fault) { faults += (faults.empty() ? "" : ", ") + fault; };

    const float units = letters * 720 / float(screen.Pixels().y);
    const float millimeters = screen.DotsPerInch() > 0 ? letters / screen.DotsPerInch() * 25.4f : 100;
    if (units < smallest) add(Rounded(units) + " units small");
    if (millimeters < smallestMillimeters) add(Rounded(millimeters) + " mm small");

    const Rect whole{{0, 0}, screen.Pixels()};
    const glm::vec2 air(0, letters / 3);  // a line is taller than its letters
    if (!whole.Contains(place.min + 1.0f + air) || !whole.Contains(place.Max() - 1.0f - air))
        add("beyond the screen");
    const bool isOnPicture = text.Style().outline >= 0.1f;
    for (Object* above = text.Owner().Parent(); above && !isOnPicture; above = above->Parent()) {
        if (!above->Get<UiImage>()) continue;
        const Rect below = GetScreenRect(UiRect::Of(*above));
        if (!below.Contains(place.Center()) || below.size.y > 0.9f * whole.size.y) break;
        const float room = std::min(place.min.x - below.min.x, below.Max().x - place.Max().x);
        if (room < leastMargin * letters) add(Rounded(room) + " px to the edge");
        break;
    }
    const float contrast = ContrastOf(text, place, withoutTexts);
    if (contrast < leastContrast) add("contrast " + Rounded(contrast));
    return faults.empty()
               ? ""
               : "  \"" + text.Layout().ParsedText() + "\" " + text.Owner().Path() + ": " + faults + "\n";
}

std::string ReadableTexts::FindFaults(const std::vector<Object*>& roots, Window& window) {
    const std::vector<UiText*> texts = TextsIn(roots);
    std::vector<int> shown;
    for (UiText* text : texts) {
        shown.push_back(text->VisibleCharacters());
        text->SetVisibleCharacters(0);
    }
    window.SetDrawsOffscreen(true);
    world.RunFrame(0);
    const Pixels picture = window.TakePicture();
    for (size_t i = 0; i < texts.size(); ++i)
        texts[i]->SetVisibleCharacters(shown[i]);
    std::string faults;
    for (UiText* text : texts)
        faults += FaultsOf(*text, picture);
    return faults;
}

}  // namespace quib
