#pragma once

#include "battle/enemies/bosses/emberfell/HellRootElement.h"
#include "battle/grid/elements/DyingElement.h"
#include "battle/grid/view/AnimationPair.h"

namespace quib {

/// A stone snowman. He takes no part in the fight, but a bed of plants grows around him.
class HellStatueElement : public HellRootElement<DyingElement> {
public:
    ElementKind Kinds() const override { return ElementKind::Statue; }
    void HasGrown(HellVegetationElement& planter, CellElement& plantee) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    int friendlyFireLight = 5;  // most damage that a light attack of a monster does
    AnimationPair vegetationSpawn;

protected:
    void OnPlanted(HellVegetationElement& plant) override { plant.WasSpawnedBy(*this); }

private:
    BOOST_DESCRIBE_CLASS(HellStatueElement, (HellRootElement), (friendlyFireLight, vegetationSpawn), (), ())
};

}  // namespace quib
