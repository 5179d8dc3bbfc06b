/*
 * Gives an object another look while the derived class says the screen calls for it, and then puts
 * the usual one back. Each change of the screen compares that answer with isApplied, and acts only
 * if they differ.
 */
#include "ui/layout/LayoutOverride.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/UiText.h"

namespace quib {

void LayoutOverride::OnEnabled() {
    WhileEnabled(World::Current().Part<Screen>().OnChanged, &LayoutOverride::ScreenChanged);
    ScreenChanged();
}

void LayoutOverride::ScreenChanged() {
    if (isApplied == IsForThisScreen()) return;
    // Another one beside it leaves first, or its look would be taken for the usual one.
    for (const auto& component : Owner().Components()) {
        auto* other = dynamic_cast<LayoutOverride*>(component.Get());
        if (other && other != this && other->isApplied) other->ScreenChanged();
    }
    isApplied = !isApplied;
    // Reached only after an earlier call has applied the override, so elsewhere has been filled.
    if (!isApplied) return Apply(*elsewhere);
    elsewhere = Read();
    // If only a size is given, position and text size are written back as they were read.
    Apply({position.value_or(elsewhere->position), size.value_or(elsewhere->size),
           scale.value_or(elsewhere->scale), textSize.value_or(elsewhere->textSize)});
}

LayoutOverride::Look LayoutOverride::Read() {
    const auto* text = Get<UiText>();
    return {Area().AnchoredPosition(), Area().SizeDelta(), Owner().transform.LocalScale().x,
            text ? text->Style().size : 0};
}

void LayoutOverride::Apply(const Look& look) {
    Area().SetAnchoredPosition(look.position);
    Area().SetSizeDelta(look.size);
    // Look holds only the x scale, so without an override an uneven scale must not be touched.
    if (scale) Owner().transform.SetLocalScale(glm::vec3(look.scale));
    auto* text = Get<UiText>();
    if (!text) return;
    TextStyle style = text->Style();
    style.size = look.textSize;
    text->SetStyle(style);
}

}  // namespace quib
