#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Gives each hero the displays of his plan on the field.
class PlanDisplays : public Component {
public:
    static constexpr int order = -9;  // after the battle and before the grid

protected:
    void OnEnabled() override;

private:
    void ElementEntered(CellElement& element);

    Ref<Object> selection, path;  // templates

    std::vector<Ref<CellElement>> heroes;  // those who already have theirs

    BOOST_DESCRIBE_CLASS(PlanDisplays, (Component), (), (), (selection, path))
};

}  // namespace quib
