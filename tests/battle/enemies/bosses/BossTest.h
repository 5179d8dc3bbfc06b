#pragma once

#include "battle/enemies/EnemyTest.h"
#include "battle/enemies/bosses/BossBehaviour.h"

namespace quib {

/// A boss against Quib, at (2, 2), and the guest hero, at (6, 6):
///
///     auto& boss = PlaceBoss({3, 7}, behaviour);
///     Place<BossPartElement>({1, 7}).partName = "claw";
///     Begin();
class BossTest : public EnemyTest {
protected:
    BossTest() { battle.OnPhaseChanged.Subscribe(&end, &End::PhaseChanged); }

    template <class Boss = BossElement>
    Boss& PlaceBoss(glm::ivec2 coords, BaseBossBehaviour& behaviour, int hitpoints = 90) {
        bossProfile.behaviours = {&behaviour};
        Object& object = Object::Create("Boss", &grid->Owner());
        Boss& boss = object.Add<Boss>([&](Boss& boss) {
            boss.enemyProfile = &bossProfile;
            boss.moveSpeed = 20;
            boss.blocking = Blocking::Attack | Blocking::Target;
            boss.damagedByRegularType = true;
            object.Add<HitpointsModule>(
                [&](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = hitpoints; });
        });
        object.transform.SetLocalPosition(grid->LocalPointForCell(coords));
        At(coords).AddElement(boss);
        return boss;
    }
    /// Restarts the level with everything that is on the field now. The boss has had his first turn when this
    /// returns.
    void Begin() {
        battle.StartLevel(*grid);
        RunToDecision();
    }
    void RunToDecision() {
        for (int i = 0; i < 2000 && battle.CurrentPhase() != Phase::PlayerPlanification &&
                        battle.CurrentPhase() != Phase::LevelEnd;
             ++i)
            RunFrames(1);
    }

    EnemyProfile bossProfile;
    struct End : Tracked {
        void PhaseChanged(Phase, Phase to) {
            if (to == Phase::LevelEnd) hasWon = Battleground::Current().HasCompletedLevel();
        }
        std::optional<bool> hasWon;  // none yet
    } end;
};

}  // namespace quib
