/*
 * Gives tests monsters that are ready to fight and heroes that do not strike back. PlaceMonster
 * builds each monster around the one profile of the fixture, so a test can change the attack or
 * the behaviour in one place, and HitpointsLost tells afterwards what a blow has done.
 */
#pragma once

#include "battle/enemies/behaviours/AttackPlayerBehaviour.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/planning/EnemyActionPattern.h"
#include "battle/flow/HeroTest.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"

namespace quib {

/// Monsters that attack Quib, at (2, 2), or the guest hero, at (6, 6). The heroes just wait.
class EnemyTest : public HeroTest {
protected:
    EnemyTest() {
        // The profile holds pointers to members of the fixture, which therefore outlive the test's
        // body.
        attack.cells = {{.position = {0, 1}, .effect = &hit}};
        profile.actionPatterns = {&attack};
        profile.behaviours = {&attackPlayer};
    }

    void SetUp() override {
        HeroTest::SetUp();
        quibProfile.actionPatterns.clear();
        guestProfile.actionPatterns.clear();
    }

    template <class Init>
    EnemyElement& PlaceMonster(glm::ivec2 coords, Init init) {
        auto& monster =
            Object::Create("Monster", &grid->Owner()).Add<EnemyElement>([&](EnemyElement& monster) {
                monster.enemyProfile = &profile;
                monster.stepsPerTurn = 3;
                monster.moveSpeed = 20;
                monster.blocking = Blocking::Attack | Blocking::Target;
                monster.Owner().Add<HitpointsModule>(
                    [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 20; });
                // Runs after the defaults, so a test can replace any of them, and before the
                // monster enters its cell.
                init(monster);
            });
        monster.Owner().transform.SetLocalPosition(grid->LocalPointForCell(coords));
        At(coords).AddElement(monster);
        return monster;
    }
    EnemyElement& PlaceMonster(glm::ivec2 coords) {
        return PlaceMonster(coords, [](EnemyElement&) {});
    }
    // The element needs hitpoints. With a maximum of 20 and 15 left, the result is 5.
    static int HitpointsLost(const CellElement& element) {
        return element.Hitpoints()->MaxHitpoints() - element.Hitpoints()->Hitpoints();
    }

    EnemyActionPattern attack;
    AttackPlayerBehaviour attackPlayer;
    EnemyProfile profile;
};

}  // namespace quib
