#pragma once

#include "battle/enemies/bosses/BossActions.h"
#include "battle/enemies/bosses/BossBehaviour.h"
#include "battle/grid/mazes/MazeGenerator.h"

namespace quib {

class VelloquetContext : public BaseBossContext {
public:
    /// What he did last. He never enters the last two.
    enum class Pattern {
        None = 0,
        AppearMaze = 1,
        Spawn = 2,
        MazeSpawn = 3,
        PrepareAttack = 4,
        Attack = 5,
        Blocking = 6,
        AttackSpawn = 7
    };
    Pattern currentPattern = Pattern::None;

    enum class AttackRegionPhase { Idle = 0, Preparing = 1, Blocking = 2, Recharging = 3 };
    /// Current state of one of his regions.
    struct Region {
        bool CanAttack() const { return phase == AttackRegionPhase::Idle; }
        bool IsInside(glm::ivec2 coords) const;
        bool Is(AttackRegionPhase expected, int turnsLeft) const {
            return phase == expected && remainingTurns == turnsLeft;
        }

        GridTraversal::Bounds area{};
        AttackRegionPhase phase = AttackRegionPhase::Idle;
        int remainingTurns = 0;
        std::vector<Ref<CellElement>> blockers{};
    };
    std::vector<Region> regions;                // in the same order as in his behaviour
    GridTraversal::Bounds mazeArea{};           // covers all of them
    std::vector<Ref<CellElement>> mazeWalls;    // also monsters without hitpoints that he has called
    std::vector<Ref<CellElement>> blockerPool;  // inactive
    /// Takes it off its cell, until it is needed again.
    void ReturnBlocker(CellElement& blocker);
};

/// He stands beside the field, lets a maze grow on it, and strikes the region where he sees somebody. Nobody
/// can hurt him but himself: his own strikes press the buttons of his turrets.
///
///     last step           this turn, and then whatever his regions do
///     None                AppearMaze: he shows himself, and the first maze
///     AppearMaze          Spawn
///     Spawn, MazeSpawn    PrepareAttack: chooses a region
///     PrepareAttack       Attack: nothing else
///     Attack              MazeSpawn: a new maze, then monsters
///
/// Any hit makes him go on as after Attack, and forget the region he has chosen.
///
/// A region is chosen, marked one turn before its strike, struck, filled with blockers for `blockTurns`, and
/// then rests for `rechargeTurns`.
class VelloquetBossBehaviour : public BossBehaviour<BossPhase, VelloquetContext> {
public:
    struct AttackRegion {
        std::string regionId;  // of its markers: Region1 and Region3 are the sides, Region2 is the middle
        int prepareTurns = 0;
        int blockTurns = 0;
        int rechargeTurns = 0;
        int damage = 0;
        DamageType damageType = DamageType::Regular;
        Effect cellEffect{};
        AnimationEffect animation{};
        // Where the camera looks in the monsters' turn when it shows this region.
        glm::ivec2 cameraCoords{0};
        float cameraZoom = 0;

        BOOST_DESCRIBE_CLASS(AttackRegion, (),
                             (regionId, prepareTurns, blockTurns, rechargeTurns, damage, damageType,
                              cellEffect, animation, cameraCoords, cameraZoom),
                             (), ())
    };

    void OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result) override;
    bool EnemyTurnCamera(BossElement& boss) override;

    std::vector<AttackRegion> regions;
    Ref<CellElement> blocker;
    AnimationPair normalIdle;
    AnimationEffect appear;
    float secondsAppearMaze = 2;
    AnimationEffect toAttackIdle;
    AnimationPair attackIdle;
    AnimationEffect mazeCreate;
    float secondsMazeCreate = 1;
    MazeGenerator::Params maze;
    MazeGenerator::Elements mazeElements;

    void ReportNeeds(LevelNeeds& needs) const override;

protected:
    using Context = std::shared_ptr<VelloquetContext>;
    using Pattern = VelloquetContext::Pattern;
    using AttackRegionPhase = VelloquetContext::AttackRegionPhase;
    using Region = VelloquetContext::Region;

    bool Initialize(BossElement& boss, VelloquetContext& context) const override;
    Routine DoStep(Ref<BossElement> boss, Context context, BossPhase phase) override;
    void OnSpawnedElement(BossElement& boss, BaseBossContext& context, CellElement& spawned) override;

private:
    Routine AppearMaze(Ref<BossElement> boss, Context context);
    Routine PrepareAttack(Ref<BossElement> boss, Context context);
    Routine CreateMaze(Ref<BossElement> boss, Context context);
    void BuildMaze(BossElement& boss, VelloquetContext& context) const;
    Maze FindMaze(const BossElement& boss, const VelloquetContext& context) const;

    // VelloquetRegions.cpp

    void ChooseRegion(VelloquetContext& context) const;
    void StartAttack(VelloquetContext& context, std::string_view regionId) const;
    Routine MarkAndAttackRegions(Ref<BossElement> boss, Context context, Ref<AttackReactions> reactions);
    Routine Strike(Ref<BossElement> boss, Context context, size_t index, Ref<AttackReactions> reactions);
    static void NextPhase(Region& region, const AttackRegion& rules);
    void PlaceBlockers(BossElement& boss, VelloquetContext& context, Region& region) const;
    /// Null if he has none.
    CellElement* GetBlocker(const Cell& cell, VelloquetContext& context) const;
    const AttackRegion* FindRegionToShow(const VelloquetContext& context) const;

    BOOST_DESCRIBE_CLASS(VelloquetBossBehaviour, (BossBehaviour),
                         (regions, blocker, normalIdle, appear, secondsAppearMaze, toAttackIdle, attackIdle,
                          mazeCreate, secondsMazeCreate, maze, mazeElements),
                         (), ())
};

}  // namespace quib
