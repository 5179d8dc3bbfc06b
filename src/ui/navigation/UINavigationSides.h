#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiEvents.h"

namespace engine {
class Selectable;
}

namespace quib {

/// Where left and right lead from a control of a column that has others beside it: to the first of them that
/// can be used. Stands beside the control.
///
///     {"class": "UINavigationSides", "right": ["Menu/Phone", "Menu/Pages/First"]}
class UINavigationSides : public UiComponent, public MoveHandler {
public:
    void OnMove(MoveEvent& event) override;

private:
    std::vector<Ref<Selectable>> left, right;

    BOOST_DESCRIBE_CLASS(UINavigationSides, (UiComponent), (), (), (left, right))
};

}  // namespace quib
