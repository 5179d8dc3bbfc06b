#pragma once

#include "battle/enemies/spawners/InvisibleSpawnerElement.h"

namespace quib {

/// Grows plants in its cell, whatever stands there, but never two of a kind. Those skipped count towards
/// `spawnCount`.
class InvisibleSpawnerHellVegetationElement : public InvisibleSpawnerElement {
protected:
    bool HasRoomFor(CellElement& original) override;
    void OnNoRoom() override {}

private:
    BOOST_DESCRIBE_CLASS(InvisibleSpawnerHellVegetationElement, (InvisibleSpawnerElement), (), (), ())
};

}  // namespace quib
