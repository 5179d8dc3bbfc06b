#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/events/Multicast.h"

namespace quib {

class SpriteOutline;

/// Something in a room that the player can use. With a stick or keys the nearest one is selected before it is
/// used; a tap does both.
class IInteractive {
public:
    virtual bool CanBeSelected() const = 0;
    virtual Multicast<IInteractive*>& OnCanBeSelectedChanged() = 0;
    /// What shows that it is selected, or none.
    virtual SpriteOutline* Outline() const = 0;
    /// Another one that is selected in its place, or none.
    virtual IInteractive* ProxySelection() const { return nullptr; }

    virtual void OnSelected() = 0;
    virtual void OnDeselected() = 0;
    virtual void OnTap() = 0;
    /// With one of the two buttons, while it is selected.
    virtual void OnInteract(bool secondary) = 0;

    virtual float DistanceTo(glm::vec2 point) const = 0;

protected:
    ~IInteractive() = default;
};

}  // namespace quib
