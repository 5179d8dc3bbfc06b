/*
 * Lets heroes walk in front of a turret three cells high and checks whom it aims at, which cells
 * it marks and whom it hits. A plan that ends in its lanes makes it mark them, and the shot
 * follows as the turn ends. The number of marked cells measures the lanes: 3 rows times the
 * columns from x = 3 up to the first obstacle.
 */
#include "battle/elements/hazards/TurretElement.h"

#include "battle/elements/props/DoorElement.h"
#include "battle/enemies/EnemyTest.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "engine/TestListener.h"

namespace quib {
namespace {

/// The turret stands at the left edge and faces right: it covers (0, 3) to (2, 5).
class TurretElementTest : public EnemyTest {
protected:
    void SetUp() override {
        EnemyTest::SetUp();
        grid->markTemplates.attackMarks = {{.minDamage = 1, .mark = &Object::Create("Mark")}};
        turret = &Object::Create("Turret", &grid->Owner()).Add<TurretElement>([](TurretElement& turret) {
            turret.direction = {1, 0};
            turret.damage = 7;
            // Lists the 8 cells of the 3 by 3 block besides the turret's own, (0, 0).
            for (int x = 0; x < 3; ++x)
                for (int y = 0; y < 3; ++y)
                    if (x + y > 0) turret.multiCell.push_back({x, y});
        });
        At({0, 3}).AddElement(*turret);
        battle.StartLevel(*grid);
        RunFrames(2);
    }
    size_t MarkedCells() const { return turret->marks.EnumerateMarks(MarkTag::Attack).size(); }

    Ref<TurretElement> turret;
};

TEST_F(TurretElementTest, FiresAtAllInItsLanesWhenAHeroEndsHisWalkThere) {
    EnemyElement& monster = PlaceMonster({7, 5});
    EnemyElement& beside = PlaceMonster({7, 6});
    Plan(*quib, {{1, 0}, {0, 1}});
    // Quib ends on (3, 3). Rows 3 to 5 are free from x = 3 to 7, which makes 3 * 5 = 15 cells.
    EXPECT_EQ(MarkedCells(), 15);
    EXPECT_EQ(turret->TargetPlayer(), quib);
    Plan(*quib, {{0, -1}});
    EXPECT_EQ(MarkedCells(), 0) << "he has thought better of it";
    Plan(*quib, {{0, 1}});
    Object& bang = Object::Create("Bang");
    turret->atkFX = {&bang};
    EndTurn();
    EXPECT_TRUE(grid->AllContainers().effects->Find("Bang")) << "its hit is visible";
    EXPECT_EQ(HitpointsLost(*quib), 7);
    EXPECT_EQ(HitpointsLost(monster), 7);
    EXPECT_EQ(HitpointsLost(beside), 0);
}

TEST_F(TurretElementTest, LooksAtTheNearerOfTwo) {
    At({4, 2}).AddElement(*guest);
    At({7, 2}).AddElement(*quib);
    Plan(*quib, {{0, 1}});
    EXPECT_EQ(turret->TargetPlayer(), quib);
    // Quib was alone in the lanes on (7, 3); now guest enters on (4, 3), three cells closer to the
    // turret.
    Plan(*guest, {{0, 1}});
    EXPECT_EQ(turret->TargetPlayer(), guest);
}

TEST_F(TurretElementTest, AWallInOneLaneEndsAllOfThem) {
    Place<CellElement>({5, 4}).blocking = Blocking::MassiveAttack;
    Plan(*guest, {{0, -1}});
    EXPECT_EQ(MarkedCells(), 0);
    Plan(*quib, {{1, 0}, {0, 1}});
    // Columns 3 and 4 remain in front of the wall: 3 * 2 = 6, also counting the rows it doesn't
    // stand in.
    EXPECT_EQ(MarkedCells(), 6);
}

TEST_F(TurretElementTest, ADoorThatOpensLengthensWhatItMarks) {
    auto& door = Place<DoorElement>({5, 4});
    door.blocking = Blocking::MassiveAttack;
    Plan(*quib, {{1, 0}, {0, 1}});
    EndTurn();
    EXPECT_EQ(MarkedCells(), 6);
    battle.EndPlayerMovement();
    // The door opens during a turn in which no hero takes a step, so the marks can't depend on
    // movement alone.
    door.Switch(true, false);
    EndTurn();
    EXPECT_EQ(MarkedCells(), 15) << "although he has stayed where he was";
}

TEST_F(TurretElementTest, DoesNotFireAtHeroesWhoHaveBecomeInvisible) {
    // He vanishes after the cells have been marked, in one of two later phases, so the turret has
    // to look again before it fires. The listener ends with its round, which leaves one phase to
    // each.
    for (const Phase hidesIn : {Phase::PlayerResolution, Phase::Traps}) {
        SCOPED_TRACE(int(hidesIn));
        const TestListener hides(battle.OnPhaseChanged, [&](Phase, Phase to) {
            if (to == hidesIn) InvisibilityBuffConfig().AddBuff(*quib);
        });
        Plan(*quib, {{1, 0}, {0, 1}});
        EXPECT_EQ(MarkedCells(), 15);
        EndTurn();
        EXPECT_EQ(HitpointsLost(*quib), 0);
        EXPECT_EQ(MarkedCells(), 0);
        quib->GetBuff<InvisibilityBuff>()->Destroy();
        At({2, 2}).AddElement(*quib);
        RunFrames(1);
    }
    battle.Owner().Destroy();
    RunFrames(1);
    EXPECT_NO_THROW(quib->SetIsVisible(!quib->IsVisible())) << "the level has been left";
}

}  // namespace
}  // namespace quib
