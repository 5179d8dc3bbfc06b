#pragma once

#include "battle/enemies/bosses/BossBehaviour.h"
#include "battle/grid/Blocking.h"
#include "core/math/Range.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

/// A rectangle of cells, given by two opposite corners.
struct AttackRegion {
    void SwapMinMaxIfNecessary();
    bool Contains(glm::ivec2 coords) const;

    glm::ivec2 min{0}, max{0};

    BOOST_DESCRIBE_CLASS(AttackRegion, (), (min, max), (), ())
};

struct BlubmerePhase : BossPhase {
    Ref<Tracked> attackFire;  // template or group of the fire he leaves in the cells; none: nothing burns

    BOOST_DESCRIBE_CLASS(BlubmerePhase, (BossPhase), (attackFire), (), ())
};

class BlubmereContext : public BaseBossContext {
public:
    /// What he did last.
    enum class Pattern { Prepare = 0, Attack = 1 };
    Pattern currentPattern = Pattern::Prepare;

    int currentRegionIndex = -1;  // of the region he aimed at last; never wraps around
    AttackRegion currentRegion;   // the region he aimed at last
    bool firstAttack = false;     // its dialogue has been played
};

/// He stays where he is and burps fire at one region of the field after the other.
///
///     last turn    this turn
///     Prepare      Attack: what he has marked burns. In his first turn two regions do, without warning
///     Attack       Prepare: marks the next region, and calls monsters to the others
class SlimeBossBehaviour : public BossBehaviour<BlubmerePhase, BlubmereContext> {
public:
    glm::ivec2 attackCenter{0};  // the fire spreads from here
    Ref<Object> attackMark;
    Color attackMarkColor;
    std::vector<AttackRegion> attackRegions;   // struck in turn; begins with the second and fourth
    Blocking attackBlocking = Blocking::None;  // cells where something blocks this are spared
    Range attackDistanceStagger;               // seconds from ring to ring
    glm::ivec2 attackTravelingCoords{0};       // what the camera shows when he attacks, after himself
    float attackZoom = 16;                     // for himself
    float attackTravelingZoom = 20;
    AnimationEffect attack;
    DialogueReference firstAttack;

    void ReportNeeds(LevelNeeds& needs) const override;

protected:
    using Pattern = BlubmereContext::Pattern;

    Routine DoStep(Ref<BossElement> boss, std::shared_ptr<BlubmereContext> context,
                   BlubmerePhase phase) override;
    void OnBeforeSpawn(BossElement& boss, BaseBossContext& context) override;
    bool ValidateSpawnCell(BossElement& boss, BaseBossContext& context, Cell& cell,
                           CellElement& original) override;
    void OnDeathCleanUp(BossElement& boss) override;

private:
    std::vector<Cell*> IterateAttackRegion(BossElement& boss, AttackRegion region) const;
    void Prepare(BossElement& boss, BlubmereContext& context) const;
    Routine Attack(Ref<BossElement> boss, std::shared_ptr<BlubmereContext> context);
    Routine ShowAttack(Ref<BossElement> boss);
    Routine AttackByIndex(Ref<BossElement> boss, int index);

    BOOST_DESCRIBE_CLASS(SlimeBossBehaviour, (BossBehaviour),
                         (attackCenter, attackMark, attackMarkColor, attackRegions, attackBlocking,
                          attackDistanceStagger, attackTravelingCoords, attackZoom, attackTravelingZoom,
                          attack, firstAttack),
                         (), ())
};

}  // namespace quib
