#pragma once

#include "battle/enemies/bosses/emberfell/IHellStatueElement.h"
#include "battle/grid/Phase.h"
#include "battle/grid/elements/BurnDamageOnlyElement.h"
#include "core/math/Range.h"

namespace quib {

/// A plant of a bed. Anybody may walk over it, and only fire hurts it. It is connected to a root, directly or
/// through other plants, and grows into the cells beside it. When there is no room left, it grows a flower
/// that bites.
///
/// Plants cut off from their root stop growing until others reach them again. When the root falls, the whole
/// bed withers with its flowers.
class HellVegetationElement : public BurnDamageOnlyElement {
public:
    ElementKind Kinds() const override { return ElementKind::Vegetation; }
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override {
        return DefaultCostButAvoidFire();
    }

    /// Connects loose plants to a root, through `parent` or directly if that is null. ExecuteFloodConnect
    /// then connects the plants they touch. If several roots are queued first, each plant goes to the nearest
    /// one.
    static void QueueFloodConnect(IHellStatueElement& statue, HellVegetationElement* parent,
                                  const std::vector<Ref<HellVegetationElement>>& toConnect);
    static void ExecuteFloodConnect();
    /// The plants that an element touches.
    static std::vector<Ref<HellVegetationElement>> Beside(const CellElement& element);
    static bool IsIn(const Cell& cell);

    bool IsConnected() const { return isConnected; }
    IHellStatueElement* Statue() const { return statue.Get(); }  // null if it is gone
    HellVegetationElement* Parent() const { return parent.Get(); }
    int Depth() const { return depth; }  // how many plants are between it and the root

    /// Grows a copy of itself beside it. Null if there is no room.
    HellVegetationElement* Grow();
    /// Grows a flower in its own cell, once in its life.
    CellElement* GrowTrap();

    Range growPerTurn;  // how many cells it grows in each turn
    float trapSpawnChance = 1;
    int maxSurroundingTraps = 3;       // with this many blocked cells around it, it grows no flower
    std::vector<Ref<Tracked>> spawns;  // flowers: templates, or groups of them

protected:
    void OnEnabled() override;
    void OnAddedToCell() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void Connect(IHellStatueElement& newStatue, HellVegetationElement* newParent);
    void Disconnect();
    void Wither();
    void GrowThisTurn();
    bool HasRoomForTrap();
    void FindExistingTrap();

    Ref<IHellStatueElement> statue;
    Ref<HellVegetationElement> parent;
    bool isConnected = false;
    bool isBesideRoot = false;
    int depth = 0;
    float growAccum = 0;
    bool hasGrownTrap = false;
    Ref<CellElement> grownTrap;

    BOOST_DESCRIBE_CLASS(HellVegetationElement, (BurnDamageOnlyElement),
                         (growPerTurn, trapSpawnChance, maxSurroundingTraps, spawns), (), ())
};

}  // namespace quib
