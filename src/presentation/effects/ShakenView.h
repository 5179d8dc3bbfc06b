#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"
#include "presentation/effects/EffectTarget.h"

namespace quib {

/// What a shake or a zoom acts on: the effect's target if that is a part of a menu, otherwise all that the
/// main camera shows.
class ShakenView {
public:
    explicit ShakenView(const EffectTarget& target);

    /// The menu has been closed, and there is no more to shake.
    bool IsGone() const { return isMenu && !menu; }

    // For this frame; see Jolts.h.

    void Move(glm::vec2 distance) const;
    /// Adds to the scale of the menu, or to the size of the camera.
    void Zoom(float difference) const;

    /// For good.
    void StayZoomed(float difference) const;

private:
    bool isMenu;
    Ref<Object> menu;
};

}  // namespace quib
