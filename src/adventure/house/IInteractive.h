#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/events/Multicast.h"

namespace quib {

class SpriteOutline;

/// Something in a room that the player can use. With a stick or keys the nearest one is selected first and
/// then used; a tap does both.
class IInteractive {
public:
    virtual bool CanBeSelected() const = 0;
    virtual Multicast<IInteractive*>& OnCanBeSelectedChanged() = 0;
    /// Shows that it is selected; may be null.
    virtual SpriteOutline* Outline() const = 0;
    /// Another one to select in its place, or null.
    virtual IInteractive* ProxySelection() const { return nullptr; }

    virtual void OnSelected() = 0;
    virtual void OnDeselected() = 0;
    virtual void OnTap() = 0;
    /// Called when one of the two buttons is pressed while it is selected.
    virtual void OnInteract(bool secondary) = 0;

    virtual float DistanceTo(glm::vec2 point) const = 0;
    /// Whether it is a door, and somebody at this place who goes this way is about to walk into it.
    virtual bool IsDoorAhead(glm::vec2 /*place*/, glm::vec2 /*way*/) const { return false; }

protected:
    ~IInteractive() = default;
};

}  // namespace quib
