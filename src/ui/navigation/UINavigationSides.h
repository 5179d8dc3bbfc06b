#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiEvents.h"

namespace engine {
class Selectable;
}

namespace quib {

/// Left and right lead from the control beside it to the given one, or to the nearest: for a column that has
/// others beside it, while a loop leads up and down, or for the ends of a row.
class UINavigationSides : public UiComponent, public MoveHandler {
public:
    void OnMove(MoveEvent& event) override;

    /// The given one if it can be used, else the nearest on that side.
    static Selectable* Beside(Selectable& control, MoveDirection side, const Ref<Selectable>& given);

private:
    Ref<Selectable> left, right;

    BOOST_DESCRIBE_CLASS(UINavigationSides, (UiComponent), (), (), (left, right))
};

}  // namespace quib
