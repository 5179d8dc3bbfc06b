#pragma once

#include "battle/grid/Phase.h"
#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

enum class DamageResult;
struct ElementAttack;
struct HitpointsDepletedEventArgs;

/// What has happened in a level, for achievements. Created anew for each run of the level.
class LevelStatistics : public Component {
public:
    bool enemyKilledThisLevel = false;       // minions don't count
    int enemyHitByPushedBlockThisLevel = 0;  // turns in which a spike cube has hit a monster
    int distanceBetweenPlayersWhenZendriReached = 0;
    int bouncesThisLevel = 0;

protected:
    void OnEnabled() override;

private:
    void AttackTaken(const ElementAttack& attack, DamageResult result);
    void HitpointsDepleted(const HitpointsDepletedEventArgs& depletion);
    void PhaseChanged(Phase from, Phase to);
    void LevelWon();

    bool wasCubeHitThisTurn = false;

    BOOST_DESCRIBE_CLASS(LevelStatistics, (Component), (), (), ())
};

}  // namespace quib
