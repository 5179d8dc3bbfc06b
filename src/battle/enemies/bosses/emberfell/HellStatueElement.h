#pragma once

#include "battle/enemies/bosses/emberfell/HellRootElement.h"
#include "battle/grid/elements/DyingElement.h"
#include "battle/grid/view/AnimationPair.h"

namespace quib {

/// A snowman of stone. He isn't involved, but a bed of plants hangs on him.
class HellStatueElement : public HellRootElement<DyingElement> {
public:
    ElementKind Kinds() const override { return ElementKind::Statue; }
    void HasGrown(HellVegetationElement& planter, CellElement& plantee) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    int friendlyFireLight = 5;  // at most, from a light attack of a monster
    AnimationPair vegetationSpawn;

protected:
    void OnPlanted(HellVegetationElement& plant) override { plant.WasSpawnedBy(*this); }

private:
    BOOST_DESCRIBE_CLASS(HellStatueElement, (HellRootElement), (friendlyFireLight, vegetationSpawn), (), ())
};

}  // namespace quib
