/*
 * Tells by its height whether a screen counts as handheld: under 3.5 inches, or under 500 points
 * where the dots per inch aren't known.
 */
#include "ui/layout/PhoneLayout.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"

namespace quib {

REGISTER_COMPONENT(PhoneLayout)

bool PhoneLayout::IsOnPhone() {
    const auto& screen = World::Current().Part<Screen>();
    const auto height = float(screen.Pixels().y);
    constexpr float highestInches = 3.5f, highestPoints = 500;
    if (screen.DotsPerInch() > 0) return height / screen.DotsPerInch() < highestInches;
    return height / screen.Density() < highestPoints;
}

}  // namespace quib
