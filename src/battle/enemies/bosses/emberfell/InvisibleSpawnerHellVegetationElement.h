#pragma once

#include "battle/enemies/spawners/InvisibleSpawnerElement.h"

namespace quib {

/// Grows plants in its cell, whatever stands there, but never two of a kind. Those skipped count towards
/// `spawnCount`. Plants get no links to triggers.
class InvisibleSpawnerHellVegetationElement : public InvisibleSpawnerElement {
protected:
    bool HasRoomFor(CellElement& original) override;
    void OnNoRoom() override {}
    void LinkTriggers(CellElement&) override {}

private:
    BOOST_DESCRIBE_CLASS(InvisibleSpawnerHellVegetationElement, (InvisibleSpawnerElement), (), (), ())
};

}  // namespace quib
