/*
 * Holds the conditions that read the battle's state or the level's statistics at the end of a won
 * level. Limits are fields that a level can set. Conditions on signals are decided in the header,
 * from what was received since the element was enabled.
 */
#include "battle/elements/achievements/AchievementTrackers.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/LevelStatistics.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(AchievementAllEnemiesDeadElement)
REGISTER_COMPONENT(AchievementNoEnemiesDeadElement)
REGISTER_COMPONENT(AchievementBouncesElement)
REGISTER_COMPONENT(AchievementDistanceZendriPlayerReachedElement)
REGISTER_COMPONENT(AchievementPushedCubeOnEnemyThisTurnElement)
REGISTER_COMPONENT(AchievementDeathReceivedElement)
REGISTER_COMPONENT(AchievementNoDeathReceivedElement)
REGISTER_COMPONENT(AchievementTriggerReceivedElement)
REGISTER_COMPONENT(AchievementNoTriggerReceivedElement)

static const LevelStatistics& Statistics() {
    return *Battleground::Current().Statistics();
}

bool AchievementAllEnemiesDeadElement::CheckAchievementReached() const {
    return !Battleground::Current().AnyEnemiesLeft(true, false);
}

bool AchievementNoEnemiesDeadElement::CheckAchievementReached() const {
    return !Statistics().enemyKilledThisLevel;
}

bool AchievementBouncesElement::CheckAchievementReached() const {
    // The limit itself is enough: with 20, 20 bounces count and 19 don't.
    return Statistics().bouncesThisLevel >= minimalBounces;
}

bool AchievementDistanceZendriPlayerReachedElement::CheckAchievementReached() const {
    // DestinationElement notes this distance just before the heroes run to the exit.
    return Statistics().distanceBetweenPlayersWhenZendriReached >= minimalDistanceOnReached;
}

bool AchievementPushedCubeOnEnemyThisTurnElement::CheckAchievementReached() const {
    return Statistics().enemyHitByPushedBlockThisLevel >= numberOfPush;
}

void AchievementDeathReceivedElement::ReportNeeds(LevelNeeds& needs) const {
    // Keeps the base's demand for a valid identifier.
    AchievementElement::ReportNeeds(needs);
    // A signalLimit of 3 with two linked senders is reported, one of 2 is not.
    needs.Require(LevelNeeds::CountSenders<DeathSignal>(*this) >= signalLimit,
                  "more have to die than are linked to it");
}

}  // namespace quib
