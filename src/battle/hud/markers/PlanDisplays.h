#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Gives each hero what shows his plan on the field.
class PlanDisplays : public Component {
public:
    static constexpr int order = -9;  // after the battle and before the grid

protected:
    void OnEnabled() override;

private:
    void SomebodyCame(CellElement& element);

    Ref<Object> selection, path;  // templates

    std::vector<Ref<CellElement>> heroes;  // that have them

    BOOST_DESCRIBE_CLASS(PlanDisplays, (Component), (), (), (selection, path))
};

}  // namespace quib
