/*
 * Shows how ghosts cross walls in the dark, flee from light and slip into other monsters. The
 * fixture gives them a profile of their own with two behaviours, one for possessing and one for
 * haunting, and shares the usual attack. Tests light cells before or during the enemies' turn and
 * then look at where the ghost is. Inside a host it has no cell of its own, and it dies when the
 * host does.
 */
#include "battle/enemies/ghosts/GhostBehaviour.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/enemies/elements/SmallEnemyElement.h"
#include "battle/enemies/ghosts/GhostElement.h"
#include "battle/enemies/ghosts/GhostPossessBehaviour.h"
#include "battle/grid/hitpoints/DeathLock.h"

namespace quib {
namespace {

class GhostBehaviourTest : public EnemyTest {
protected:
    GhostBehaviourTest() {
        ghostProfile.actionPatterns = {&attack};
        ghostProfile.behaviours = {&possess, &haunt};
        possess.maxDistance = 4;
        // A host's hitpoints are doubled, so 20 become 40.
        possess.healthMultiplier = 2;
    }

    GhostElement& PlaceGhost(glm::ivec2 coords) {
        auto& ghost = Object::Create("Ghost", &grid->Owner()).Add<GhostElement>([&](GhostElement& ghost) {
            ghost.enemyProfile = &ghostProfile;
            ghost.stepsPerTurn = 3;
            ghost.moveSpeed = 20;
            // Without a stun the ghost can still act in the turn in which light finds it.
            ghost.stunOnReveal = 0;
            ghost.Owner().Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 20; });
        });
        ghost.Owner().transform.SetLocalPosition(grid->LocalPointForCell(coords));
        At(coords).AddElement(ghost);
        return ghost;
    }
    // Tells the grid about the change, so that ghosts already standing there can react to it.
    void Light(glm::ivec2 coords) {
        At(coords).lighting = CellLighting::Light;
        grid->OnLightingUpdated();
    }

    EnemyProfile ghostProfile;
    GhostBehaviour haunt;
    GhostPossessBehaviour possess;
};

TEST_F(GhostBehaviourTest, NoWallKeepsItFromAHeroInTheDark) {
    for (int x = 0; x < 8; ++x)
        Place<CellElement>({x, 4}).blocking = Blocking::Sight;
    // The row spans the whole grid and an ordinary monster can't enter it, so the ghost's hit
    // proves that it went through. Its three steps lead from (2, 6) to (2, 3), beside Quib.
    EXPECT_FALSE(PlaceMonster({0, 6}).CanTraverseCell(At({0, 4})));
    PlaceGhost({2, 6});
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 5);
}

TEST_F(GhostBehaviourTest, LightOnItsWayThroughAWallMakesItStepOutAndStop) {
    for (int x = 0; x < 8; ++x)
        Place<CellElement>({x, 4});
    const GhostElement& ghost = PlaceGhost({2, 6});
    // Only starts the enemies' turn, so the light can come while the ghost is still on its way.
    battle.EndPlayerMovement();
    // The limit of 1000 frames makes the test fail instead of hanging if the ghost never gets
    // there.
    for (int i = 0; i < 1000 && ghost.MainCell() != &At({2, 4}); ++i)
        RunFrames(1);
    Light({2, 4});
    ASSERT_TRUE(ghost.IsRevealed());
    const Ref<Cell> cell = ghost.MainCell();
    // It may not stay inside the wall, and the cell it chooses now must also be where it ends the
    // turn, although it had steps left.
    EXPECT_NE(cell, &At({2, 4}));
    for (int i = 0; i < 1000 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i)
        RunFrames(1);
    EXPECT_EQ(ghost.MainCell(), cell);
    EXPECT_EQ(ghost.Owner().transform.LocalPosition(), grid->LocalPointForCell(cell->coords));
}

TEST_F(GhostBehaviourTest, ItFleesFromTheLightInsteadOfStriking) {
    const GhostElement& ghost = PlaceGhost({2, 4});
    // Lights all 64 cells except (2, 7), which has the number 2 + 8 * 7 = 58 and lies three steps
    // from the ghost, just within one turn.
    for (int cell = 0; cell < 64; ++cell)
        if (cell != 2 + 8 * 7) Light({cell % 8, cell / 8});
    EXPECT_TRUE(ghost.IsRevealed());
    EndTurn();
    EXPECT_EQ(ghost.MainCell(), &At({2, 7}));
    EXPECT_FALSE(ghost.IsRevealed());
    EXPECT_EQ(HitpointsLost(*quib), 0);
}

TEST_F(GhostBehaviourTest, InTheLightItStaysInNobody) {
    Light({7, 0});
    Place<SmallEnemyElement>({7, 0});
    GhostElement& ghost = PlaceGhost({7, 0});
    // It can't walk away, so leaving the small monster's cell has to come from the light.
    ghost.stepsPerTurn = 0;
    EndTurn();
    EXPECT_TRUE(ghost.IsRevealed());
    EXPECT_NE(ghost.MainCell(), &At({7, 0}));
}

TEST_F(GhostBehaviourTest, InTheLightItPossessesAMonsterAndDiesWithIt) {
    const Ref<GhostElement> ghost = &PlaceGhost({7, 0});
    const Ref<EnemyElement> host = &PlaceMonster({7, 2}, [](EnemyElement& host) { host.stepsPerTurn = 0; });
    Light({7, 0});
    EndTurn();
    EXPECT_EQ(ghost->Possession(), host.Get());
    EXPECT_FALSE(ghost->MainCell());
    EXPECT_EQ(host->Hitpoints()->Hitpoints(), 40);
    // The blow equals the doubled hitpoints. A smaller one would leave the host alive, and the
    // ghost with it.
    host->ReceiveAttack({.damage = 40});
    RunFrames(3);
    EXPECT_FALSE(host);
    EXPECT_FALSE(ghost);
}

TEST_F(GhostBehaviourTest, NoSignsStayWhereItSlippedIntoAMonster) {
    Light({7, 0});
    // The first ghost is in the light and already revealed, the second in the dark; neither may
    // stay visible after slipping in.
    for (const int y : {0, 2}) {
        GhostElement& ghost = PlaceGhost({7, y});
        EXPECT_EQ(ghost.IsRevealed(), y == 0);
        EnemyElement& host = PlaceMonster({5, y});
        ghost.Possess(host, 1);
        // This damage passes through the host to the ghost inside, which goes from 20 to 19.
        host.ReceiveAttack({.damage = 1, .damageType = DamageType::Exorcise});
        EXPECT_EQ(ghost.Hitpoints()->Hitpoints(), 19);
        EXPECT_FALSE(ghost.UIVisible());
    }
}

TEST_F(GhostBehaviourTest, ItPassesSmallMonstersButSlipsIntoABoss) {
    const GhostElement& ghost = PlaceGhost({7, 0});
    // The small monster is nearer than the boss, so choosing simply the nearest neighbour would
    // fail here.
    Place<SmallEnemyElement>({7, 1});
    const auto& boss = Place<BossElement>({7, 2});
    Light({7, 0});
    EndTurn();
    EXPECT_EQ(ghost.Possession(), &boss);
}

TEST_F(GhostBehaviourTest, AGhostDiesWithTheOneInIt) {
    const Ref<GhostElement> ghost = &PlaceGhost({7, 0}), host = &PlaceGhost({7, 2});
    ghost->Possess(*host, 2);
    {
        // Deaths wait while the lock is held. That keeps the depleted host in place long enough to
        // ask for the ghost's death cell; the block has to end before the frames that remove both.
        DeathLock::Hold heroesAreStriking;
        host->ReceiveAttack({.damage = 10, .damageType = DamageType::Exorcise});
        EXPECT_EQ(ghost->DeathCell(), &At({7, 2})) << "it may die before its host";
        host->ReceiveAttack({.damage = 10, .damageType = DamageType::Exorcise});
        EXPECT_TRUE(host->IsDepleted());
        EXPECT_EQ(ghost->DeathCell(), &At({7, 2})) << "what it drops falls there";
    }
    RunFrames(3);
    EXPECT_FALSE(host);
    EXPECT_FALSE(ghost);
}

}  // namespace
}  // namespace quib
