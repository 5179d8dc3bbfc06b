/*
 * Checks how a spawner releases monsters one trigger at a time and when it reports its own death.
 * Tests give it disabled templates and a count, connect a listener and then trigger it by hand.
 * Its death signal stands for the end of the wave, so it may come only once, after every monster
 * due has appeared and died.
 */
#include "battle/enemies/spawners/InvisibleSpawnerElement.h"

#include "battle/enemies/EnemyTest.h"

namespace quib {
namespace {

class InvisibleSpawnerElementTest : public EnemyTest {
protected:
    struct Wave : Tracked, ISignalRecipient<DeathSignal> {
        void Receive(DeathSignal&) override { ++ends; }
        int ends = 0;
    };

    /// A disabled monster to copy.
    EnemyElement& Template(const char* name) {
        EnemyElement& monster = PlaceMonster({0, 7});
        monster.Owner().SetName(name);
        monster.Owner().SetActive(false);
        return monster;
    }
    void Trigger(bool value = true) {
        TriggerSignal signal{{.sender = guest}, value};
        spawner->Receive(signal);
    }
    // Looks only among the battle's elements, where the disabled templates don't appear.
    std::vector<EnemyElement*> Spawned() {
        std::vector<EnemyElement*> found;
        for (const Ref<CellElement>& element : battle.AllElements())
            if (auto* monster = dynamic_cast<EnemyElement*>(element.Get())) found.push_back(monster);
        return found;
    }
    // Works on a finished list, so deaths can't disturb the loop. The frames afterwards let the
    // dead be removed.
    void KillAll() {
        for (EnemyElement* monster : Spawned())
            monster->ReceiveAttack({.damage = 100});
        RunFrames(2);
    }

    Wave wave;
    Ref<InvisibleSpawnerElement> spawner;
};

TEST_F(InvisibleSpawnerElementTest, SaysThatItHasDiedWhenAllHaveComeAndDied) {
    spawner = &Place<InvisibleSpawnerElement>({4, 4});
    spawner->spawnElements = {&Template("one").Owner(), &Template("two").Owner()};
    spawner->spawnCount = 3;
    // Without a delay each monster is there right after its trigger.
    spawner->randomDelay = 0;
    Signals::ConnectSignal<DeathSignal>(*spawner, wave);
    EXPECT_TRUE(battle.AnyEnemiesLeft(true, false)) << "they are still to come";
    // A signal with the value false must neither spawn a monster nor use up one of the three.
    Trigger(false);
    EXPECT_TRUE(Spawned().empty());
    std::string names;
    // Three monsters from two templates: the third starts again with the first one. The wave must
    // not end in between, though nobody is left alive for a moment.
    for (int i = 0; i < 3; ++i) {
        Trigger();
        ASSERT_EQ(Spawned().size(), 1u);
        names += Spawned()[0]->Owner().Name() + " ";
        EXPECT_EQ(wave.ends, 0);
        KillAll();
    }
    EXPECT_EQ(names, "one two one ");
    EXPECT_EQ(wave.ends, 1);
    EXPECT_FALSE(spawner);
}

/// The first monster dies before the second appears.
TEST_F(InvisibleSpawnerElementTest, AWaveDoesntEndWhileMonstersAreStillComing) {
    spawner = &Place<InvisibleSpawnerElement>({4, 4});
    spawner->spawnElements = {&Template("one").Owner()};
    spawner->spawnCount = 2;
    spawner->randomDelay = 0;
    Signals::ConnectSignal<DeathSignal>(*spawner, wave);
    Trigger();
    // Set after the first monster came, so only the second is late.
    spawner->randomDelay = 5;
    const Ref<EnemyElement> first = Spawned().at(0);
    first->Owner().transform.SetLocalPosition(grid->LocalPointForCell({4, 6}));
    At({4, 6}).AddElement(*first);  // makes room
    Trigger();
    KillAll();
    // The first is dead and the second still due, which is not yet the end.
    EXPECT_EQ(wave.ends, 0);
    RunSeconds(5.1);
    ASSERT_EQ(Spawned().size(), 1u);
    KillAll();
    EXPECT_EQ(wave.ends, 1);
}

TEST_F(InvisibleSpawnerElementTest, TwoMonstersNeverAppearInOneCell) {
    spawner = &Place<InvisibleSpawnerElement>({4, 4});
    spawner->spawnElements = {&Template("one").Owner()};
    spawner->spawnCount = 2;
    Signals::ConnectSignal<DeathSignal>(*spawner, wave);
    // Both are triggered before either has to appear, and they want the same cell. One of them
    // comes, and its death alone must end the wave, or the level would wait for the other.
    Trigger();
    Trigger();
    RunSeconds(spawner->randomDelay);
    EXPECT_EQ(Spawned().size(), 1u);
    KillAll();
    EXPECT_EQ(wave.ends, 1);
}

}  // namespace
}  // namespace quib
