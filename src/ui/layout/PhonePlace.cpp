/*
 * Swaps an object between two looks, of position, size and text size, when the screen becomes
 * handheld or stops being so. ScreenChanged stores the present look before it applies the handheld
 * one, and later puts the stored one back.
 */
#include "ui/layout/PhonePlace.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/UiText.h"

namespace quib {

REGISTER_COMPONENT(PhonePlace)

bool PhonePlace::IsOnPhone() {
    const auto& screen = World::Current().Part<Screen>();
    const auto height = float(screen.Pixels().y);
    constexpr float highestInches = 3.5f, highestPoints = 500;
    if (screen.DotsPerInch() > 0) return height / screen.DotsPerInch() < highestInches;
    return height / screen.Density() < highestPoints;
}

void PhonePlace::OnEnabled() {
    WhileEnabled(World::Current().Part<Screen>().OnChanged, &PhonePlace::ScreenChanged);
    // The event tells only of later changes, so the present screen is checked once here.
    ScreenChanged();
}

void PhonePlace::ScreenChanged() {
    // Without this, a second event on a handheld screen would undo the change, since the next line
    // flips the flag.
    if (isApplied == IsOnPhone()) return;
    isApplied = !isApplied;
    if (!isApplied) return Apply(*elsewhere);
    // Values that aren't set fall back to this look.
    elsewhere = Read();
    Apply({position.value_or(elsewhere->position), size.value_or(elsewhere->size),
           textSize.value_or(elsewhere->textSize)});
}

PhonePlace::Look PhonePlace::Read() {
    const auto* text = Get<UiText>();
    return {Area().AnchoredPosition(), Area().SizeDelta(), text ? text->Style().size : 0};
}

void PhonePlace::Apply(const Look& look) {
    Area().SetAnchoredPosition(look.position);
    Area().SetSizeDelta(look.size);
    auto* text = Get<UiText>();
    if (!text) return;
    TextStyle style = text->Style();
    style.size = look.textSize;
    text->SetStyle(style);
}

}  // namespace quib
