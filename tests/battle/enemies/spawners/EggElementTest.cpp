/*
 * Checks when an egg hatches and what comes out of it. The chick is a disabled monster that serves
 * as the template, and hatching shows as the first enemy that the battle counts. The countdown
 * runs only while the egg is awake, whether it was woken later or started so.
 */
#include "battle/enemies/spawners/EggElement.h"

#include "battle/enemies/EnemyTest.h"

namespace quib {
namespace {

using EggElementTest = EnemyTest;

TEST_F(EggElementTest, HatchesAFewTurnsAfterItWasWoken) {
    EnemyElement& chick =
        PlaceMonster({0, 7}, [](EnemyElement& chick) { chick.Owner().Add<EnemyProximityDetectionModule>(); });
    chick.Owner().SetActive(false);
    auto& egg = Object::Create("Egg", &grid->Owner()).Add<EggElement>([&](EggElement& egg) {
        egg.turnsToHatch = 2;
        egg.hatchling = &chick;
        egg.Owner().Add<EnemyProximityDetectionModule>();
    });
    At({7, 0}).AddElement(egg);
    // Neither the egg nor the disabled chick is counted, so the number starts at zero.
    const auto countMonsters = [&] { return battle.AllOf<EnemyElement>().size(); };
    // Three turns would be enough for an egg that is awake, so they show that sleep stops the
    // countdown.
    EndTurn();
    EndTurn();
    EndTurn();
    EXPECT_EQ(countMonsters(), 0u) << "it sleeps";
    egg.Proximity()->Activate();
    // With two turns to hatch, the chick appears at the end of the third turn after waking.
    EndTurn();
    EndTurn();
    EXPECT_EQ(countMonsters(), 0u);
    EndTurn();
    ASSERT_EQ(countMonsters(), 1u);
    const EnemyElement& hatched = *battle.AllOf<EnemyElement>()[0];
    EXPECT_EQ(hatched.TemplateOrGroup(), &chick.Owner()) << "so it counts as one";
    EXPECT_FALSE(hatched.Proximity()->IsAlerted()) << "its template decides whether it sleeps";
}

TEST_F(EggElementTest, TakesJustAsLongIfItStartsAwake) {
    EnemyElement& chick = PlaceMonster({0, 7});
    chick.Owner().SetActive(false);
    auto& egg = Object::Create("Egg", &grid->Owner()).Add<EggElement>([&](EggElement& egg) {
        egg.turnsToHatch = 2;
        egg.hatchling = &chick;
        egg.Owner().Add<EnemyProximityDetectionModule>([](auto& sleep) { sleep.startsAwake = true; });
    });
    At({7, 0}).AddElement(egg);
    // Being awake from the start must not save a turn: two pass and the third hatches, as above.
    EndTurn();
    EndTurn();
    EXPECT_EQ(battle.AllOf<EnemyElement>().size(), 0u);
    EndTurn();
    EXPECT_EQ(battle.AllOf<EnemyElement>().size(), 1u);
}

}  // namespace
}  // namespace quib
