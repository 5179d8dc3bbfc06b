/*
 * Shows a text in its rectangle through a single TextLayout, which is given the current text,
 * style and size whenever it is drawn or asked for. The setters therefore lay out nothing
 * themselves, but mark the object so that its layout is done again.
 */
#include "engine/ui/UiText.h"

#include <glm/ext/matrix_transform.hpp>
#include <limits>

#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/UiRect.h"

namespace engine {

REGISTER_COMPONENT(UiText)

UiText::UiText() {
    style.size = 32;
    style.bold = true;
    style.color = {0.17f, 0.14f, 0.25f, 1};
    style.horizontal = HorizontalAlignment::Center;
    style.vertical = VerticalAlignment::Middle;
}

void UiText::SetText(std::string value) {
    if (text == value) return;
    text = std::move(value);
    World::Current().Part<Layouts>().Mark(Owner());
    OnChanged();
}

void UiText::SetStyle(const TextStyle& value) {
    if (style == value) return;
    style = value;
    World::Current().Part<Layouts>().Mark(Owner());
}

const TextLayout& UiText::Layout() {
    layout.LayOut(text, style, Area().LocalRect().size);
    return layout;
}

const void* UiText::Batch(const Paint&) {
    // Its address is the same for all texts and serves as their common batch key. The value is not
    // read.
    static const char glyphs = 0;
    return text.empty() ? nullptr : &glyphs;
}

void UiText::Draw(DrawList& list, const Paint& paint) {
    const Rect rect = Area().LocalRect();
    layout.LayOut(text, style, rect.size);
    // The local origin is the pivot, so the text is shifted to the rectangle's lower left corner.
    const glm::mat4 toWorld = glm::translate(Owner().transform.ToWorldMatrix(), glm::vec3(rect.min, 0));
    layout.Draw(list, toWorld, paint.tint, visibleCharacters, {.clip = paint.clip});
}

LayoutSize UiText::Measure(int axis) {
    // The preferred width is asked for without a limit. The height depends on the current width,
    // which must therefore be set first.
    float width = axis == 0 ? std::numeric_limits<float>::infinity() : Area().LocalRect().size.x;
    return {.preferred = layout.PreferredSize(text, style, width)[axis]};
}

}  // namespace engine
