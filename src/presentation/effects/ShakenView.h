#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"
#include "presentation/effects/EffectTarget.h"

namespace quib {

/// What a shake or zoom applies to: the effect's target if that is part of a menu, or else the main camera.
class ShakenView {
public:
    explicit ShakenView(const EffectTarget& target);

    /// Whether the menu has been closed, so that there is nothing left to shake.
    bool IsGone() const { return isMenu && !menu; }

    // Lasts for this frame; see FrameShakes.h.

    void Move(glm::vec2 distance) const;
    /// Adds to the scale of the menu or the size of the camera, for this frame.
    void Zoom(float difference) const;

    /// Zooms permanently.
    void StayZoomed(float difference) const;

private:
    bool isMenu;
    Ref<Object> menu;
};

}  // namespace quib
