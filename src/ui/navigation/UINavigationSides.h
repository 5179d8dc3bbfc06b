#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiEvents.h"

namespace engine {
class Selectable;
}

namespace quib {

/// Makes left and right lead from the control beside it to the given controls, or to the nearest ones. For
/// columns beside each other, where loops handle up and down, and for the ends of rows.
class UINavigationSides : public UiComponent, public MoveHandler {
public:
    void OnMove(MoveEvent& event) override;

private:
    Ref<Selectable> left, right;

    BOOST_DESCRIBE_CLASS(UINavigationSides, (UiComponent), (), (), (left, right))
};

}  // namespace quib
