#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class ProgressionObject;

/// Lists the guests who have moved in around the spaceship. The ProgressionObject of each decides when it
/// appears.
class SpaceShipCharacterManager : public Component {
public:
    const std::vector<Ref<ProgressionObject>>& Characters() const { return charactersProgressionGO; }

private:
    std::vector<Ref<ProgressionObject>> charactersProgressionGO;

    BOOST_DESCRIBE_CLASS(SpaceShipCharacterManager, (Component), (), (), (charactersProgressionGO))
};

}  // namespace quib
