/*
 * Checks two kinds of spawners: a hatch that opens, lets a monster out and closes again, and an
 * invisible one that answers trigger signals. The hatch is driven by EndTurn and depends on who
 * stands on its cell. The invisible one gets its signals straight from the test or through a phase
 * trigger, and counts them even when no plant can come.
 */
#include "battle/enemies/bosses/emberfell/HellVegetationSpawner.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/enemies/bosses/InvisibleBossPhaseTrigger.h"
#include "battle/enemies/bosses/emberfell/HellVegetationElement.h"
#include "battle/enemies/bosses/emberfell/InvisibleSpawnerHellVegetationElement.h"
#include "battle/enemies/bosses/wispwane/SwitchElementBossGhost.h"

namespace quib {
namespace {

class HellVegetationSpawnerTest : public EnemyTest {
protected:
    // Places a monster and then switches it off, so that it serves as a template. Without steps
    // its copies stay where they come out, which keeps the hatch occupied until the test moves
    // them.
    Object& Template(const char* name) {
        EnemyElement& monster = PlaceMonster({0, 7});
        monster.stepsPerTurn = 0;
        monster.Owner().Add<EnemyProximityDetectionModule>();
        monster.Owner().SetName(name);
        monster.Owner().SetActive(false);
        return monster.Owner();
    }
    // Null if no enemy is there. The hatch shares the cell, but it is no enemy and the cast skips
    // it.
    EnemyElement* VisitorIn(glm::ivec2 coords) {
        for (const Ref<CellElement>& element : At(coords).Elements())
            if (auto* monster = dynamic_cast<EnemyElement*>(element.Get())) return monster;
        return nullptr;
    }
};

TEST_F(HellVegetationSpawnerTest, OpensForOneAfterTheOtherAndClosesWhenNobodyStandsOnIt) {
    auto& hatch = Object::Create("Hatch", &grid->Owner()).Add<HellVegetationSpawner>([&](auto& hatch) {
        // With two closed turns the first visitor comes on the second EndTurn.
        hatch.closedTurns = 2;
        hatch.spawnElements = {&Template("one"), &Template("two")};
    });
    At({4, 4}).AddElement(hatch);
    EndTurn();
    EXPECT_FALSE(VisitorIn({4, 4}));
    EXPECT_FALSE(quib->CanTraverseCell(At({4, 4})));
    EndTurn();
    EnemyElement* first = VisitorIn({4, 4});
    ASSERT_TRUE(first);
    EXPECT_EQ(first->Owner().Name(), "one");
    EXPECT_FALSE(first->Proximity()->IsAlerted()) << "it lets him sleep";
    EXPECT_EQ(hatch.gridSorting, GridSorting::Background) << "he stands on it";
    // Twice as long as closedTurns, so the visitor and not the count decides how long it stays
    // open.
    for (int i = 0; i < 4; ++i)
        EndTurn();
    EXPECT_EQ(VisitorIn({4, 4}), first) << "he keeps it open";
    // Moving him off doesn't close it at once. It closes in the next turn, and two turns after
    // that the second monster comes.
    At({7, 0}).AddElement(*first);
    EXPECT_TRUE(quib->CanTraverseCell(At({4, 4})));
    EndTurn();
    EXPECT_FALSE(quib->CanTraverseCell(At({4, 4}))) << "it has closed";
    EXPECT_EQ(hatch.gridSorting, GridSorting::Default);
    EndTurn();
    EXPECT_FALSE(VisitorIn({4, 4}));
    EndTurn();
    ASSERT_TRUE(VisitorIn({4, 4}));
    EXPECT_EQ(VisitorIn({4, 4})->Owner().Name(), "two");
}

TEST_F(HellVegetationSpawnerTest, APlantDoesNotComeWhereOneStandsAndCountsAllTheSame) {
    Object& plant = Object::Create("plant");
    plant.SetActive(false);
    plant.Add<HellVegetationElement>();
    // A Ref, so that the test can ask later whether the spawner has outlived its last spawn.
    const Ref<InvisibleSpawnerElement> spawner = &Place<InvisibleSpawnerHellVegetationElement>({4, 4});
    spawner->spawnElements = {&plant};
    spawner->spawnCount = 2;
    spawner->randomDelay = 0;
    auto& old = Place<HellVegetationElement>({4, 4});
    TriggerSignal signal{{.sender = guest}, true};
    // Both signals find the old plant in the way. No new one comes, yet they use up the spawnCount
    // of 2.
    spawner->Receive(signal);
    spawner->Receive(signal);
    RunFrames(2);
    EXPECT_EQ(battle.AllOf<HellVegetationElement>().size(), 1u);
    old.Owner().Destroy();
    RunFrames(2);
    ASSERT_TRUE(spawner);
    // The cell is free now, but the count is spent, so nothing grows.
    spawner->Receive(signal);
    EXPECT_TRUE(battle.AllOf<HellVegetationElement>().empty());
    // Raises the limit by one. The ordinary element placed next doesn't keep the plant away, as
    // another plant would.
    spawner->spawnCount = 3;
    Place<CellElement>({4, 4});
    spawner->Receive(signal);
    ASSERT_EQ(battle.AllOf<HellVegetationElement>().size(), 1u) << "whoever else is there";
    EXPECT_TRUE(battle.AllOf<HellVegetationElement>()[0]->TemplateOrGroup()) << "so it can grow";
}

TEST_F(HellVegetationSpawnerTest, WhatGrowsInvisiblyIsNotLinkedToTheTriggersOfItsSpawner) {
    Object& bell = Object::Create("bell");
    bell.SetActive(false);
    bell.Add<SwitchElementBossGhost>();
    auto& spawner = Place<InvisibleSpawnerHellVegetationElement>({4, 4});
    spawner.spawnElements = {&bell};
    spawner.randomDelay = 0;
    // Both ways of linking are switched on, so the bell would become a second recipient of the
    // trigger if this spawner followed them.
    spawner.connectReceivingTriggerSignalToSpawned = spawner.connectReceivingTriggerSignalToSpawner = true;
    auto& trigger = Place<InvisibleBossPhaseTrigger>({0, 0});
    Signals::ConnectSignal<TriggerSignal>(trigger, spawner);
    std::ignore = trigger.Trigger(true);
    ASSERT_EQ(battle.AllOf<SwitchElementBossGhost>().size(), 1u);
    EXPECT_EQ(trigger.recipients.size(), 1u);
}

}  // namespace
}  // namespace quib
