/*
 * Checks which cells are filled when an element with a SpawnOnDeathModule dies, and when. PlaceEgg
 * builds an element with one hitpoint, so a single attack of 1 starts the spawning. The results
 * are read from the cells or from the number of elements in the battle, at once, after a delay or
 * after a death lock is released.
 */
#include "battle/grid/elements/SpawnOnDeathModule.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {
namespace {

class SpawnOnDeathModuleTest : public BattleTest {
protected:
    // The egg looks to the right, which turns the offsets: {0, 1} is the cell to its right on the
    // grid, {1, 0} the one at y - 1, and {0, 0} its own. An egg at {2, 2} thus spawns in {3, 2},
    // {2, 1} and {2, 2}.
    CellElement& PlaceEgg(glm::ivec2 coords, bool eggIgnoresLock = false, bool hitpointsIgnoreLock = false) {
        return Place<MovingElement>(coords, [&](MovingElement& egg) {
            egg.initialDirection = {1, 0};
            egg.Owner().Add<HitpointsModule>([&](HitpointsModule& module) {
                module.hitpoints = module.maxHitpoints = 1;
                module.ignoreDeathLock = hitpointsIgnoreLock;
            });
            egg.Owner().Add<SpawnOnDeathModule>([&](SpawnOnDeathModule& module) {
                module.offsets = {{0, 1}, {1, 0}, {0, 0}};
                module.spawn = &chick.Owner();
                module.ignoreDeathLock = eggIgnoresLock;
                module.spawnDelay = delay;
            });
        });
    }

    CellElement& chick = Template<CellElement>("chick");
    float delay = 0;
};

TEST_F(SpawnOnDeathModuleTest, SpawnsInFreeCellsAroundTheDead) {
    delay = 0.5f;
    Place<CellElement>({2, 1});
    PlaceEgg({2, 2}).ReceiveAttack({.damage = 1});
    EXPECT_EQ(At({3, 2}).ElementCount(), 0);
    RunSeconds(0.6);
    ASSERT_EQ(At({3, 2}).ElementCount(), 1) << "although the egg is long gone";
    EXPECT_EQ(At({2, 2}).ElementCount(), 1);
    EXPECT_EQ(At({2, 1}).ElementCount(), 1) << "there was no room";
    EXPECT_EQ(At({3, 2}).Elements()[0]->TemplateOrGroup(), &chick.Owner());
}

TEST_F(SpawnOnDeathModuleTest, CanSpawnInTheCellOfTheDead) {
    auto& egg = Template<CellElement>("egg");
    egg.Owner().Add<SpawnOnDeathModule>([&](SpawnOnDeathModule& module) {
        module.offsets = {{0, 0}};
        module.spawn = &chick.Owner();
    });
    egg.Owner().Add<HitpointsModule>(
        [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 1; });
    auto& placed = grid->InstantiateElement(egg, {1, 1});
    At({1, 1}).AddElement(placed);
    placed.ReceiveAttack({.damage = 1});
    // Without a delay the chick appears during the attack, so the egg must have made room by then:
    // there is one element and not two.
    ASSERT_EQ(At({1, 1}).ElementCount(), 1);
    EXPECT_EQ(At({1, 1}).Elements()[0]->TemplateOrGroup(), &chick.Owner());
}

TEST_F(SpawnOnDeathModuleTest, SpawnsNothingInARebuiltLevel) {
    delay = 0.5f;
    PlaceEgg({2, 2}).ReceiveAttack({.damage = 1});
    // Switching the grid off and on while the delay runs has to drop the waiting spawn.
    grid->SetEnabled(false);
    grid->SetEnabled(true);
    RunSeconds(1);
    EXPECT_TRUE(battle.AllElements().empty());
}

TEST_F(SpawnOnDeathModuleTest, TheDeathLockDelaysTheSpawn) {
    struct {
        bool isLocked, eggIgnoresLock, hitpointsIgnoreLock;
        // Without a lock all three offsets spawn at once; with one they wait for its release,
        // unless the egg ignores it. If the egg ignores the lock but its hitpoints don't, nothing
        // spawns, not even later.
        int spawnsAtOnce, afterRelease;
    } cases[] = {
        {false, false, false, 3, 3}, {true, false, false, 0, 3}, {true, true, false, 3, 3},
        {false, true, true, 3, 3},   {false, true, false, 0, 0},
    };
    for (const auto& one : cases) {
        // Starts each case on an empty grid of 4 by 3 cells, which has room for all three offsets
        // around {1, 1}, so only spawned elements are counted.
        Draw({"....", "....", "...."});
        std::optional<DeathLock::Hold> lock;
        if (one.isLocked) lock.emplace();
        PlaceEgg({1, 1}, one.eggIgnoresLock, one.hitpointsIgnoreLock).ReceiveAttack({.damage = 1});
        // The pointer difference is the index of the case, printed if the check fails.
        EXPECT_EQ(battle.AllElements().size(), size_t(one.spawnsAtOnce)) << &one - cases;
        lock.reset();
        EXPECT_EQ(battle.AllElements().size(), size_t(one.afterRelease)) << &one - cases;
    }
}

}  // namespace
}  // namespace quib
