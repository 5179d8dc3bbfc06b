#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "engine/references/Ref.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Selectable;

/// Where keys and gamepads go from a control: nowhere, only sideways, only up and down, to the nearest
/// control in that direction, or to the given ones.
enum class NavigationMode { None, Horizontal, Vertical, Automatic, Explicit };
BOOST_DESCRIBE_ENUM(NavigationMode, None, Horizontal, Vertical, Automatic, Explicit)

struct Navigation {
    NavigationMode mode = NavigationMode::Automatic;
    bool wrapAround = false;  // from the last control to the first one
    Ref<Selectable> up, down, left, right;

    const Ref<Selectable>& Towards(MoveDirection direction) const;
    bool Allows(MoveDirection direction) const;

    BOOST_DESCRIBE_CLASS(Navigation, (), (mode, wrapAround, up, down, left, right), (), ())
};

/// The nearest control that can be used, on the same canvas, or null.
Selectable* FindNearest(Selectable& from, MoveDirection direction, bool wrapAround);

}  // namespace engine
