/*
 * Pairs a platform mask with a filter that says whether the mask names where the object shows or
 * where it hides. A platform change runs Apply again.
 */
#pragma once

#include "game/catalog/GameFlags.h"
#include "ui/layout/ShowRule.h"

namespace quib {

enum class PlatformFilter { ShowOnPlatforms = 0, HideOnPlatforms = 1 };
BOOST_DESCRIBE_ENUM(PlatformFilter, ShowOnPlatforms, HideOnPlatforms)

/// Hides an object on certain platforms, or on all others.
class UIHideOnPlatforms : public ShowRule {
protected:
    void Listen() override;
    bool IsShown() const override;

private:
    void PlatformChanged(GamePlatform) { Apply(); }

    // By default the mask lists the platforms to show on, despite the name of the class.
    PlatformFilter filter = PlatformFilter::ShowOnPlatforms;
    GamePlatform platforms = GamePlatform::None;

    BOOST_DESCRIBE_CLASS(UIHideOnPlatforms, (ShowRule), (), (), (filter, platforms))
};

}  // namespace quib
