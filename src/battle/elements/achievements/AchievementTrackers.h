#pragma once

#include "battle/elements/achievements/AchievementElement.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

// What has to be true when the level is won.

/// No monster is left, although the heroes could have gone.
class AchievementAllEnemiesDeadElement : public AchievementElement {
public:
    bool CheckAchievementReached() const override;

private:
    BOOST_DESCRIBE_CLASS(AchievementAllEnemiesDeadElement, (AchievementElement), (), (), ())
};

/// Only minions have died.
class AchievementNoEnemiesDeadElement : public AchievementElement {
public:
    bool CheckAchievementReached() const override;

private:
    BOOST_DESCRIBE_CLASS(AchievementNoEnemiesDeadElement, (AchievementElement), (), (), ())
};

class AchievementBouncesElement : public AchievementElement {
public:
    int minimalBounces = 20;

    bool CheckAchievementReached() const override;

private:
    BOOST_DESCRIBE_CLASS(AchievementBouncesElement, (AchievementElement), (minimalBounces), (), ())
};

/// The guest was at the exit while Quib was still at least this far away.
class AchievementDistanceZendriPlayerReachedElement : public AchievementElement {
public:
    int minimalDistanceOnReached = 10;

    bool CheckAchievementReached() const override;

private:
    BOOST_DESCRIBE_CLASS(AchievementDistanceZendriPlayerReachedElement, (AchievementElement),
                         (minimalDistanceOnReached), (), ())
};

/// In at least this many turns, a cube was pushed into a monster.
class AchievementPushedCubeOnEnemyThisTurnElement : public AchievementElement {
public:
    int numberOfPush = 4;

    bool CheckAchievementReached() const override;

private:
    BOOST_DESCRIBE_CLASS(AchievementPushedCubeOnEnemyThisTurnElement, (AchievementElement), (numberOfPush),
                         (), ())
};

// Conditions on the signals of linked elements.

class AchievementDeathReceivedElement : public AchievementElement, public ISignalRecipient<DeathSignal> {
public:
    void Receive(DeathSignal&) override { ++signalReceived; }

    int signalLimit = 1;  // how many have to die

    bool CheckAchievementReached() const override { return signalReceived >= signalLimit; }
    void ReportNeeds(LevelNeeds& needs) const override;

protected:
    void ResetSignals() override { signalReceived = 0; }

private:
    int signalReceived = 0;

    BOOST_DESCRIBE_CLASS(AchievementDeathReceivedElement, (AchievementElement), (signalLimit), (), ())
};

class AchievementNoDeathReceivedElement : public AchievementElement, public ISignalRecipient<DeathSignal> {
public:
    void Receive(DeathSignal&) override { signalReceived = true; }

    bool CheckAchievementReached() const override { return !signalReceived; }

protected:
    void ResetSignals() override { signalReceived = false; }

private:
    bool signalReceived = false;

    BOOST_DESCRIBE_CLASS(AchievementNoDeathReceivedElement, (AchievementElement), (), (), ())
};

class AchievementTriggerReceivedElement : public AchievementElement, public ISignalRecipient<TriggerSignal> {
public:
    void Receive(TriggerSignal& signal) override { signalReceived += !signal.initial; }

    int signalLimit = 1;  // on and off count as two

    bool CheckAchievementReached() const override { return signalReceived >= signalLimit; }

protected:
    void ResetSignals() override { signalReceived = 0; }

private:
    int signalReceived = 0;

    BOOST_DESCRIBE_CLASS(AchievementTriggerReceivedElement, (AchievementElement), (signalLimit), (), ())
};

class AchievementNoTriggerReceivedElement : public AchievementElement,
                                            public ISignalRecipient<TriggerSignal> {
public:
    void Receive(TriggerSignal& signal) override { signalReceived |= !signal.initial; }

    bool CheckAchievementReached() const override { return !signalReceived; }

protected:
    void ResetSignals() override { signalReceived = false; }

private:
    bool signalReceived = false;

    BOOST_DESCRIBE_CLASS(AchievementNoTriggerReceivedElement, (AchievementElement), (), (), ())
};

}  // namespace quib
