/*
 * Checks which events a hitpoints container fires, in which order, and how the death lock
 * postpones deaths. A listener writes each call into a story, and the tests compare that text, so
 * a missing, additional or misplaced event shows at once. It can also interfere: absorb damage,
 * throw, or take the lock again in the middle of a death. Under the lock a depleted container
 * reports twice, first as waiting and then, when the lock is released, as dying.
 */
#include "battle/grid/hitpoints/HitpointsContainer.h"

#include "battle/grid/hitpoints/DeathLock.h"
#include "engine/EngineTest.h"

namespace quib {
namespace {

const ElementAttack oneBlow{.damage = 1};
// Lies between the maximum of the small container, 10, and that of the big one, 2000, which is how
// Depleted tells them apart.
constexpr int more = 1000;

class HitpointsContainerTest : public EngineTest {
protected:
    struct Listener : Tracked {
        void WillChange(HitpointsEventArgs& args) {
            story += "will change " + std::to_string(args.hitpointsDelta) + "\n";
            if (shield == 0) return;
            // Damage is a negative delta: with a shield of 2, a delta of -3 becomes -1. The
            // container goes on with the changed arguments, so this must happen before the
            // hitpoints change.
            const int absorbed = std::min(shield, -args.hitpointsDelta);
            args.hitpointsDelta += absorbed;
            args.resultFlags = DamageResult::ShieldDamaged;
        }
        void Changed(const HitpointsEventArgs& args) {
            story += "changed " + std::to_string(args.hitpointsDelta) + "\n";
            if (failsAt == "every change") throw std::runtime_error("oops");
        }
        void MaxChanged(HitpointsContainer&) { story += "maximum changed\n"; }
        void Depleted(const HitpointsDepletedEventArgs& args) {
            const std::string who = args.container.MaxHitpoints() > more ? "big" : "small";
            story += who + (args.deathLocked ? " waits\n" : " dies\n");
            // Takes the lock while deaths are being replayed. The check for deathLocked keeps it
            // from reacting to the first report, when the death is merely postponed.
            if (who == locksAgainAt && !args.deathLocked) hold.emplace();
            if (who == failsAt && !args.deathLocked) throw std::runtime_error("oops");
        }
        void AnyDepleted(const HitpointsDepletedEventArgs&) { story += "anybody\n"; }
        void UnlockedDeath(const RecordedDeath&) {
            story += "unlocked death\n";
            if (failsAt == "every change") throw std::runtime_error("oops");
        }
        void LockChanged() {
            story += "pending " + std::to_string(DeathLock::Current().PendingDeaths().size()) + "\n";
        }

        int shield = 0;
        std::string locksAgainAt;
        std::string failsAt;
        std::string story;
        std::optional<DeathLock::Hold> hold;
    };

    void SetUp() override {
        for (HitpointsContainer* hitpoints : {&small, &big}) {
            hitpoints->OnHitpointsWillChange.Subscribe(&listener, &Listener::WillChange);
            hitpoints->OnHitpointsChanged.Subscribe(&listener, &Listener::Changed);
            hitpoints->OnMaxHitpointsChanged.Subscribe(&listener, &Listener::MaxChanged);
            hitpoints->OnHitpointsDepleted.Subscribe(&listener, &Listener::Depleted);
        }
        lock.OnUnlockedDeath.Subscribe(&listener, &Listener::UnlockedDeath);
        lock.OnDeathLockChange.Subscribe(&listener, &Listener::LockChanged);
    }
    // Empties the story as well, so the next check sees just what happened since this one.
    std::string TakeStory() { return std::exchange(listener.story, ""); }
    /// Both die while the lock is held, so the story begins when it is released.
    void KillBoth() {
        hold.emplace();
        big.Damage({.damage = 2 * more});
        small.Damage({.damage = 3});
        TakeStory();
    }

    // Members are destroyed in reverse order, so the listener and the containers must stand before
    // the hold: its release can still replay deaths that reach them.
    Listener listener;
    HitpointsContainer small{3, 10};
    HitpointsContainer big{more, 2 * more};
    DeathLock& lock = DeathLock::Current();
    std::optional<DeathLock::Hold> hold;
};

TEST_F(HitpointsContainerTest, AHitIsToldInItsOrder) {
    lock.OnAnyHitpointsDepleted.Subscribe(&listener, &Listener::AnyDepleted);
    EXPECT_EQ(small.Damage(oneBlow), DamageResult::Damaged);
    EXPECT_EQ(TakeStory(), "will change -1\nchanged -1\n");
    EXPECT_TRUE(HasDied(small.Damage({.damage = std::numeric_limits<int>::max()})));
    // The announcement carries the full damage, the change just the 2 hitpoints that were left.
    EXPECT_EQ(TakeStory(), "will change -2147483647\nchanged -2\nunlocked death\nsmall dies\nanybody\n");
    EXPECT_EQ(small.Heal(4), DamageResult::Healed) << "without the lock there is a way back";
    EXPECT_EQ(small.Hitpoints(), 4);
}

TEST_F(HitpointsContainerTest, UnchangedHitpointsFireNoChangedEvent) {
    EXPECT_EQ(small.Damage({}), DamageResult::None);
    EXPECT_EQ(TakeStory(), "");
    small.Heal(more);
    TakeStory();
    // Healing at the maximum of 10 is announced, since a listener might alter it, but nothing
    // comes of it. An attack without damage isn't even announced.
    EXPECT_EQ(small.Heal(1), DamageResult::None);
    EXPECT_EQ(TakeStory(), "will change 1\n");
}

TEST_F(HitpointsContainerTest, AShieldTakesItsShare) {
    listener.shield = 2;
    EXPECT_EQ(small.Damage({.damage = 2}), DamageResult::ShieldDamaged);
    EXPECT_EQ(TakeStory(), "will change -2\n");
    // The shield isn't used up by the first blow. It takes 2 of the 3 again, and 3 - 1 = 2
    // hitpoints remain.
    EXPECT_EQ(small.Damage({.damage = 3}), DamageResult::ShieldDamaged | DamageResult::Damaged);
    EXPECT_EQ(small.Hitpoints(), 2);
}

TEST_F(HitpointsContainerTest, AProbeAnswersAsTheAttackWouldAndChangesNothing) {
    EXPECT_TRUE(HasDied(small.Damage({.damage = 7, .isProbe = true})));
    // Listeners have to be asked even for a probe, or a shield would be missing from its answer.
    // So hearing of a change doesn't mean that it takes place.
    EXPECT_EQ(TakeStory(), "will change -7\n");
    EXPECT_EQ(small.Hitpoints(), 3);
}

TEST_F(HitpointsContainerTest, ALowerMaximumTakesHitpoints) {
    small.Heal(4);
    TakeStory();
    small.SetMaxHitpoints(4);
    // From 7 hitpoints to the new maximum of 4. This loss isn't announced beforehand, so a shield
    // can't absorb it.
    EXPECT_EQ(TakeStory(), "maximum changed\nchanged -3\n");
}

TEST_F(HitpointsContainerTest, TheReleaseOfTheLockReplaysDeathsInTheirOrder) {
    hold.emplace();
    EXPECT_EQ(TakeStory(), "pending 0\n");
    big.Damage({.damage = 2 * more});
    small.Damage({.damage = 3});
    EXPECT_EQ(TakeStory(),
              "will change -2000\nchanged -1000\nbig waits\nwill change -3\nchanged -3\nsmall waits\n");
    EXPECT_TRUE(HasDied(small.Heal(1)));
    EXPECT_NE(TakeErrors().find("Cannot change hitpoints after they have been depleted"), std::string::npos);

    hold.reset();
    // The lock tells of its change before it replays the deaths, while they can still be counted.
    EXPECT_EQ(TakeStory(), "pending 2\nbig dies\nsmall dies\n");
    EXPECT_TRUE(lock.PendingDeaths().empty());
}

TEST_F(HitpointsContainerTest, DeathsWaitOnIfTheFirstOneLocksAgain) {
    KillBoth();
    listener.locksAgainAt = "big";
    hold.reset();
    // The new hold reports 0 although the small one still waits, because both were counted at the
    // first release. Otherwise a listener that adds up the numbers would count the small one
    // twice.
    EXPECT_EQ(TakeStory(), "pending 2\nbig dies\npending 0\n") << "whoever counts them has done so";
    listener.hold.reset();
    EXPECT_EQ(TakeStory(), "pending 0\nsmall dies\n");
}

TEST_F(HitpointsContainerTest, TheLockIsOnUntilNobodyHoldsItOrAllOfItIsReleased) {
    std::optional<DeathLock::Hold> first(std::in_place), second(std::in_place);
    small.Damage({.damage = 3});
    first.reset();
    EXPECT_TRUE(lock.IsOn());
    TakeStory();
    lock.Release();
    EXPECT_EQ(TakeStory(), "pending 1\nsmall dies\n");

    DeathLock::Hold next;
    // Release has ended this hold already. Letting go of it now must not switch off the lock that
    // next has taken since.
    second.reset();
    EXPECT_TRUE(lock.IsOn()) << "that one was for the level before";
}

TEST_F(HitpointsContainerTest, AFaultInOneDeathDoesntPreventTheOthers) {
    KillBoth();
    listener.failsAt = "big";
    hold.reset();
    EXPECT_EQ(TakeStory(), "pending 2\nbig dies\nsmall dies\n");
    EXPECT_NE(TakeErrors().find("oops"), std::string::npos);
}

TEST_F(HitpointsContainerTest, AFaultyListenerDoesntPreventADeath) {
    // Both Changed and UnlockedDeath throw here, and the death still has to reach Depleted.
    listener.failsAt = "every change";
    EXPECT_TRUE(HasDied(small.Damage({.damage = 3})));
    EXPECT_EQ(TakeStory(), "will change -3\nchanged -3\nunlocked death\nsmall dies\n");
    EXPECT_NE(TakeErrors().find("oops"), std::string::npos);
}

TEST_F(HitpointsContainerTest, DeathsThatIgnoreTheLockHappenAtOnceAndAreCounted) {
    big.ignoresDeathLock = true;
    hold.emplace();
    big.Damage({.damage = 2 * more});
    EXPECT_NE(TakeStory().find("big dies"), std::string::npos);
    hold.reset();
    // The death is in the list for those who count, but it isn't replayed, as it has already
    // happened.
    EXPECT_EQ(TakeStory(), "pending 1\n");
}

}  // namespace
}  // namespace quib
