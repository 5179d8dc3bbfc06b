#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace quib {

class CellElement;

/// Picks one of several elements at random. Allowed wherever data takes a template:
///
///     {"class": "CellElementGroup", "items": [{"element": "elements/stone.json", "probability": 3},
///                                             {"element": "elements/bush.json"}]}
class CellElementGroup : public Asset {
public:
    struct GroupItem {
        float Probability() const { return probability; }

        Ref<CellElement> element;
        float probability = 1;

        BOOST_DESCRIBE_CLASS(GroupItem, (), (element, probability), (), ())
    };

    /// Null if there is nothing to choose from.
    CellElement* Choose() const;

    std::vector<GroupItem> items;

private:
    BOOST_DESCRIBE_CLASS(CellElementGroup, (Asset), (items), (), ())
};

}  // namespace quib
