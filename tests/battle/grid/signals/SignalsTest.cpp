#include "battle/grid/signals/Signals.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/elements/DyingElement.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "core/routines/Waiter.h"

namespace quib {
namespace {

using namespace Signals;

struct Lever : Tracked, ISignalSender<TriggerSignal> {
    void OnRecipientConnected(ISignalRecipient<TriggerSignal>&, bool connected) override {
        connections += connected ? 1 : -1;
    }
    void Pull() {
        TriggerSignal signal{{}, true};
        SendSignal(*this, signal);
    }
    int connections = 0;
};

struct Door : Tracked, ISignalRecipient<TriggerSignal> {
    void Receive(TriggerSignal& signal) override {
        ++received;
        lastSender = signal.directSender;
        if (leaves) DisconnectSignal<TriggerSignal>(*leaves, *this);
        if (isFaulty) throw std::runtime_error("jammed");
    }
    int received = 0;
    Ref<Tracked> lastSender;
    Lever* leaves = nullptr;
    bool isFaulty = false;
};

/// Forwards the signals it receives.
struct Relay : Tracked, ISignalSender<TriggerSignal>, ISignalRecipient<TriggerSignal> {
    void Receive(TriggerSignal& signal) override {
        ++received;
        SendSignal(*this, signal);
    }
    int received = 0;
};

class SignalsTest : public BattleTest {
protected:
    template <class Init>
    DyingElement& PlaceMonster(glm::ivec2 coords, Init init) {
        return Place<DyingElement>(coords, [&](DyingElement& monster) {
            monster.Owner().Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 1; });
            init(monster);
        });
    }
    DyingElement& PlaceMonster(glm::ivec2 coords) {
        return PlaceMonster(coords, [](DyingElement&) {});
    }

    Lever lever;
    Door first, second;
};

TEST_F(SignalsTest, FaultyRecipientsDontKeepASignalFromOthers) {
    auto gone = std::make_unique<Door>();
    first.leaves = &lever;
    first.isFaulty = true;
    ConnectSignal<TriggerSignal>(lever, first);
    ConnectSignal<TriggerSignal>(lever, *gone);
    ConnectSignal<TriggerSignal>(lever, second);
    ConnectSignal<TriggerSignal>(lever, second);
    gone = nullptr;
    lever.Pull();
    EXPECT_EQ(first.received, 1);
    EXPECT_EQ(second.received, 2) << "connected twice";
    EXPECT_EQ(second.lastSender, &lever);
    EXPECT_NE(TakeErrors().find("jammed"), std::string::npos);

    DisconnectSignal<TriggerSignal>(lever, second);
    DisconnectSignal<TriggerSignal>(lever, first);  // already disconnected
    EXPECT_EQ(lever.connections, 2);
    lever.Pull();
    EXPECT_EQ(first.received, 1);
    EXPECT_EQ(second.received, 3);
}

TEST_F(SignalsTest, ARelayDoesntChangeTheSenderForOtherRecipients) {
    Relay relay;
    ConnectSignal<TriggerSignal>(relay, first);
    ConnectSignal<TriggerSignal>(lever, relay);
    ConnectSignal<TriggerSignal>(lever, second);
    lever.Pull();
    EXPECT_EQ(first.lastSender, &relay);
    EXPECT_EQ(second.lastSender, &lever);
}

TEST_F(SignalsTest, ARingOfSignalsEnds) {
    Relay relay;
    ConnectSignal<TriggerSignal>(relay, relay);
    TriggerSignal signal;
    SendSignal(relay, signal);
    EXPECT_EQ(relay.received, signalRecursionLimit + 1);
    EXPECT_NE(TakeErrors().find("SendSignal exceeded maximum recursion limit of 1000"), std::string::npos);
    SendSignal(relay, signal);
    EXPECT_EQ(relay.received, 2 * (signalRecursionLimit + 1)) << "and it works again";
    TakeErrors();
}

TEST_F(SignalsTest, SignalTypesKnowTheirSendersAndRecipients) {
    const SignalType& trigger = *FindSignalType("TriggerSignal");
    EXPECT_TRUE(trigger.canSend(lever));
    EXPECT_FALSE(trigger.canReceive(lever));
    EXPECT_FALSE(FindSignalType("DeathSignal")->canSend(lever));
    trigger.connect(first, lever);  // the wrong way round
    trigger.connect(lever, first);
    lever.Pull();
    EXPECT_EQ(first.received, 1);
}

TEST_F(SignalsTest, ASenderCanWaitForItsRecipients) {
    auto& monster = PlaceMonster({0, 0});
    TriggerSignal signal;
    const RoutineHandle work = monster.Start(Waiter::WaitCoroutine(1));
    EXPECT_FALSE(signal.WaitOnCoroutine(work));
    signal.canWaitOnCoroutines = true;
    EXPECT_FALSE(signal.SenderWaitCoroutine());
    EXPECT_TRUE(signal.WaitOnCoroutine(work));
    const RoutineHandle wait = monster.Start(signal.SenderWaitCoroutine());
    RunSeconds(0.5);
    EXPECT_TRUE(wait.IsRunning());
    RunSeconds(0.6);
    EXPECT_FALSE(wait.IsRunning());
}

struct Heir : Tracked, ISignalRecipient<DeathSignal> {
    void Receive(DeathSignal& signal) override {
        story += signal.sender->MainCell() ? "on" : "off";
        story += " the grid, died at " + signal.sender->DeathCell()->Text() + "\n";
    }
    std::string story;
};

TEST_F(SignalsTest, ADeathIsToldOnceAndOffTheGrid) {
    Heir heir;
    auto& monster = PlaceMonster({1, 2});
    ConnectSignal<DeathSignal>(monster, heir);
    std::optional<DeathLock::Hold> lock(std::in_place);
    monster.ReceiveAttack({.damage = 1});
    EXPECT_EQ(heir.story, "");
    lock.reset();
    EXPECT_EQ(heir.story, "off the grid, died at [Cell 1x2]\n");
    EXPECT_TRUE(monster.recipients.empty());
}

TEST_F(SignalsTest, NoDeathSignalsAreSentAtTheEndOfALevel) {
    Heir heir;
    auto& monster = PlaceMonster({1, 2});
    auto& waiting = PlaceMonster({2, 2});
    ConnectSignal<DeathSignal>(monster, heir);
    ConnectSignal<DeathSignal>(waiting, heir);
    std::optional<DeathLock::Hold> lock(std::in_place);
    waiting.ReceiveAttack({.damage = 1});
    battle.SetCurrentPhase(Phase::LevelEnd);
    lock.reset();
    monster.ReceiveAttack({.damage = 1});
    EXPECT_EQ(heir.story, "");
}

TEST_F(SignalsTest, TheLevelIsWonWhenTheLastMonsterHasDied) {
    const SignalType& death = *FindSignalType("DeathSignal");
    auto connect = [&](DyingElement& monster) { death.connect(monster, *death.levelRecipient()); };
    auto play = [&] {
        battle.SetCurrentPhase(Phase::LevelStart);
        auto &one = PlaceMonster({1, 1}), &other = PlaceMonster({2, 1}), &runaway = PlaceMonster({3, 1});
        for (DyingElement* monster : {&one, &other, &runaway})
            connect(*monster);
        runaway.Owner().DestroyNow();
        one.ReceiveAttack({.damage = 1});
        RunFrames(3);
        EXPECT_EQ(battle.wins, 0);
        other.ReceiveAttack({.damage = 1});
        EXPECT_EQ(battle.CurrentPhase(), Phase::Other);
        EXPECT_EQ(battle.wins, 0) << "it is still dying";
        RunFrames(3);
        EXPECT_EQ(std::exchange(battle.wins, 0), 1);
    };
    play();
    connect(PlaceMonster({5, 5}));  // stays behind in the old level
    Draw({"........", "........"});
    play();
}

TEST_F(SignalsTest, TheLastMonsterMayVanishWhileItIsDying) {
    const SignalType& death = *FindSignalType("DeathSignal");
    for (const bool isLevelLeft : {false, true}) {
        battle.SetCurrentPhase(Phase::LevelStart);
        auto& monster = PlaceMonster({1, 1});
        death.connect(monster, *death.levelRecipient());
        monster.ReceiveAttack({.damage = 1});
        if (isLevelLeft) {
            grid->SetEnabled(false);
            grid->SetEnabled(true);  // restarts the level
        } else {
            monster.Owner().DestroyNow();
        }
        RunFrames(3);
        EXPECT_EQ(std::exchange(battle.wins, 0), isLevelLeft ? 0 : 1);
    }
}

TEST_F(SignalsTest, AWonLevelIsNotLostWhileItsLastMonsterIsDying) {
    const SignalType& death = *FindSignalType("DeathSignal");
    battle.SetCurrentPhase(Phase::LevelStart);
    auto& monster = PlaceMonster({1, 1});
    death.connect(monster, *death.levelRecipient());
    monster.ReceiveAttack({.damage = 1});
    EXPECT_FALSE(battle.ClaimLevelEnd()) << "as the hero's defeat would";
    RunFrames(3);
    EXPECT_EQ(battle.wins, 1);
}

TEST_F(SignalsTest, ALostLevelIsNotWonAnyMore) {
    const SignalType& death = *FindSignalType("DeathSignal");
    battle.SetCurrentPhase(Phase::LevelStart);
    DeathLock::Hold lock;
    auto& monster = PlaceMonster({1, 1});
    death.connect(monster, *death.levelRecipient());
    monster.ReceiveAttack({.damage = 1});
    EXPECT_TRUE(battle.ClaimLevelEnd());
    EXPECT_FALSE(battle.ClaimLevelEnd());
    DeathLock::Current().Release();  // before the phase changes
    EXPECT_EQ(battle.CurrentPhase(), Phase::LevelStart);
    battle.SetCurrentPhase(Phase::LevelEnd);
    RunFrames(3);
    EXPECT_EQ(battle.wins, 0);
}

}  // namespace
}  // namespace quib
