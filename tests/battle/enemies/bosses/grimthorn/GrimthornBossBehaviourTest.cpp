/*
 * Checks the round of patterns in which the boss calls monsters, marks rings of cells, strikes
 * them and rests, and the arms that rise as she strikes. The fixture places her at the centre of
 * the rings; tests add plates, which record hits, or tentacles, and step on with EndTurn. Strikes
 * are spread over time, so RunSeconds comes before damage is checked. Cleaning a risen arm hurts
 * her, which ties the arms to her own limit of one hit per round.
 */
#include "battle/enemies/bosses/grimthorn/GrimthornBossBehaviour.h"

#include "battle/enemies/bosses/BossTest.h"
#include "battle/enemies/bosses/grimthorn/QuandrilTentacleElement.h"
#include "engine/frame/World.h"

namespace quib {
namespace {

using Pattern = GrimthornContext::Pattern;

/// Logs when it is struck.
class Plate : public CellElement {
public:
    // Damage adds up, so a plate struck twice shows twice the amount, while the time is that of
    // the last hit.
    DamageResult ReceiveAttack(ElementAttack attack) override {
        damage += attack.damage;
        struckAt = World::Current().time.Now();
        return DamageResult::Damaged;
    }
    int damage = 0;
    float struckAt = 0;

    BOOST_DESCRIBE_CLASS(Plate, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Plate)

/// She sits at (3, 7), and serves heroes 2 or 3 steps away.
class GrimthornBossBehaviourTest : public BossTest {
protected:
    static constexpr int ringDamage = 20;

    void SetUp() override {
        BossTest::SetUp();
        grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
        behaviour.attackCenter = {3, 7};
        behaviour.attackStartRange = 2;
        behaviour.attackDamage = ringDamage;
        // Both ends of the range are equal, so the delay between rings is not random.
        behaviour.attackDistanceStagger = {0.2f, 0.2f};
        behaviour.phases.emplace_back();
        behaviour.phases[0].maxHitpoints = 1;
        behaviour.phases[0].attackDistance = 2;
        boss = &PlaceBoss({3, 7}, behaviour);
        // Regular hits don't hurt her, Exorcise does, and just once per round. The tests need this
        // to tell her own wounds from those passed on by an arm.
        boss->damagedByRegularType = false;
        boss->damagedByTypes = DamageType::Exorcise;
        boss->damageOncePerRound = true;
    }
    QuandrilTentacleElement& PlaceTentacle(glm::ivec2 coords) {
        auto& tentacle =
            Object::Create("Tentacle", &grid->Owner()).Add<QuandrilTentacleElement>([](auto& arm) {
                arm.partName = "Tentacle";
                arm.blocking = Blocking::Attack | Blocking::Target;
                // The arm strikes its own cell, the one to the right of it and the one above.
                arm.appearAttackOffsets = {{0, 0}, {1, 0}, {0, 1}};
                arm.monsterAppearDamage = 15;
                arm.playerAppearPush = {.distance = 1, .speed = 20};
            });
        At(coords).AddElement(tentacle);
        return tentacle;
    }
    /// Runs the battle until her arms have struck.
    void BeginAndWaitForArms() {
        // Begin leaves her calling, the first turn marks and the second strikes. The second of
        // time lets the staggered rings finish.
        Begin();
        EndTurn();
        EndTurn();
        RunSeconds(1);
    }
    Pattern Current() const { return dynamic_cast<GrimthornContext&>(*boss->bossContext).currentPattern; }
    int MarkCount() const { return int(boss->marks.EnumerateMarks(MarkTag::Attack).size()); }

    GrimthornBossBehaviour behaviour;
    Ref<BossElement> boss;
};

TEST_F(GrimthornBossBehaviourTest, CallsMarksStrikesAndRestsUnlessSheWasHurt) {
    auto& arm = PlaceTentacle({0, 0});
    Begin();
    EXPECT_EQ(Current(), Pattern::Spawn);
    // One row per turn after Begin. The 12 marks are the cells on the board 2 or 3 steps from (3,
    // 7): 5 in the inner ring and 7 in the outer one. The arm starts hidden and stays up once it
    // has risen.
    const struct {
        bool isHurt;
        Pattern expected;
        int marks;
        bool isArmHidden;
    } turns[] = {{false, Pattern::Prepare, 12, true},  {false, Pattern::Attack, 0, false},
                 {false, Pattern::Wait, 0, false},     {false, Pattern::Spawn, 0, false},
                 {false, Pattern::Prepare, 12, false}, {false, Pattern::Attack, 0, false},
                 {true, Pattern::Spawn, 0, false},     {true, Pattern::Prepare, 12, false}};
    for (const auto& turn : turns) {
        // She is hurt while in Attack, so the next turn skips Wait and goes straight to Spawn.
        if (turn.isHurt) boss->ReceiveAttack({.damage = 1, .damageType = DamageType::Exorcise});
        EndTurn();
        EXPECT_EQ(Current(), turn.expected) << &turn - turns;
        EXPECT_EQ(MarkCount(), turn.marks) << &turn - turns;
        EXPECT_EQ(arm.IsHidden(), turn.isArmHidden) << "with nobody to call she doesn't hide it";
    }
}

TEST_F(GrimthornBossBehaviourTest, StrikesRingAfterRingAndSparesBlockedCells) {
    behaviour.attackBlocking = Blocking::BigAttack;
    // Steps from (3, 7): near 2, far 3, tooFar 4, tooNear 1. The pillar is 2 steps away, inside
    // the ring, and is spared for its blocking alone.
    auto& near = Place<Plate>({3, 5});
    auto& far = Place<Plate>({3, 4});
    auto& tooFar = Place<Plate>({3, 3});
    auto& tooNear = Place<Plate>({3, 6});
    auto& pillar = Place<Plate>({1, 7});
    pillar.blocking = Blocking::BigAttack;
    BeginAndWaitForArms();
    EXPECT_EQ(near.damage, ringDamage);
    EXPECT_EQ(far.damage, ringDamage);
    // The outer ring comes one stagger later; the tolerance leaves room for the length of a frame.
    EXPECT_NEAR(far.struckAt - near.struckAt, 0.2, 0.05);
    EXPECT_EQ(tooFar.damage + tooNear.damage + pillar.damage, 0);
}

TEST_F(GrimthornBossBehaviourTest, AnotherMoodServesOthersButNotBeforeItIsMarked) {
    // A copy of the first phase, narrowed to a single ring at distance 1, which holds near but not
    // far.
    behaviour.phases.push_back(behaviour.phases[0]);
    behaviour.phases[1].maxHitpoints = 0.9f;
    behaviour.phases[1].attackStartRange = 1;
    behaviour.phases[1].attackDistance = 1;
    auto& near = Place<Plate>({3, 6});
    auto& far = Place<Plate>({3, 5});
    Begin();
    EndTurn();
    // This takes her into the second phase when the rings of the first are already marked. The
    // coming strike must still follow the marks.
    boss->ReceiveAttack({.damage = 20, .damageType = DamageType::Exorcise});
    EndTurn();
    RunSeconds(1);
    EXPECT_EQ(near.damage, 0);
    EXPECT_EQ(far.damage, ringDamage);
    // The next strike comes after four turns with a rest or three without, so exactly one falls
    // into this loop.
    for (int i = 0; i < 4; ++i)
        EndTurn();
    RunSeconds(1);
    EXPECT_EQ(near.damage, ringDamage);
    EXPECT_EQ(far.damage, ringDamage);
}

TEST_F(GrimthornBossBehaviourTest, AnArmShovesHeroesAndHurtsMonsters) {
    PlaceTentacle({2, 2});  // where Quib stands
    // It stands right above the arm, at the offset (0, 1), and 5 steps from (3, 7). That is
    // outside her rings, so the 15 points come from the arm alone.
    auto& monster = PlaceMonster({2, 3});
    monster.stepsPerTurn = 0;
    PlaceTentacle({5, 6});  // beside the guest
    BeginAndWaitForArms();
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(2, 1)) << "he looked up, so he goes down";
    // He stood at (6, 6), to the right of the arm, and is shoved one cell further.
    EXPECT_EQ(guest->MainCell()->coords, glm::ivec2(7, 6));
    EXPECT_EQ(HitpointsLost(*monster.Hitpoints()->Get<EnemyElement>()), 15);
}

TEST_F(GrimthornBossBehaviourTest, OnlyCleaningARisenArmHurtsHer) {
    using enum DamageType;
    auto& arm = PlaceTentacle({0, 0});
    // A Ref, because this arm is destroyed after it has been cleaned.
    Ref<QuandrilTentacleElement> struck = &PlaceTentacle({5, 0});
    Begin();
    // A sunk arm neither blocks its cell nor can be cleaned.
    EXPECT_TRUE(quib->CanTraverseCell(At({5, 0})));
    EXPECT_EQ(struck->ReceiveAttack({.damage = 9, .damageType = Clean}), DamageResult::Ignored);
    EndTurn();
    EndTurn();
    EXPECT_FALSE(quib->CanTraverseCell(At({5, 0})));
    EXPECT_EQ(struck->ReceiveAttack({.damage = 9}), DamageResult::Ignored);
    // Clean has to come alone; combined with Stun it is refused.
    EXPECT_EQ(struck->ReceiveAttack({.damage = 9, .damageType = Clean | Stun}), DamageResult::Ignored);
    // A probe gets the same answer as the real hit, but must not mark the arm as hit.
    EXPECT_EQ(struck->ReceiveAttack({.damage = 9, .damageType = Clean, .isProbe = true}),
              DamageResult::Damaged);
    EXPECT_FALSE(struck->HasBeenHit());

    AttackReactions reactions;
    EXPECT_EQ(struck->ReceiveAttack({.damage = 9, .damageType = Clean, .waitOnCoroutines = &reactions}),
              DamageResult::Damaged);
    // The arm passes the full 9 on to her, though Clean isn't among the types set for her.
    EXPECT_EQ(HitpointsLost(*boss), 9);
    EXPECT_TRUE(arm.IsHidden()) << "the others sink";
    RunSeconds(1);
    EXPECT_FALSE(struck);

    // Hurt as she is, she skips the rest: Spawn, Prepare and Attack follow, and the remaining arm
    // is up again.
    for (int i = 0; i < 3; ++i)
        EndTurn();
    auto clean = [&] { return arm.ReceiveAttack({.damage = 9, .damageType = Clean}); };
    // This uses up her one hit of the round. The arm must then refuse and stay unhit, or it would
    // be lost without hurting her.
    boss->ReceiveAttack({.damage = 1, .damageType = Exorcise});
    EXPECT_EQ(clean(), DamageResult::Ignored) << "she has been hurt in this turn";
    EXPECT_FALSE(arm.HasBeenHit());
}

TEST_F(GrimthornBossBehaviourTest, HerArmsSinkWhenSheCallsGuestsAndARingMayGreetThem) {
    Object& guests = Object::Create("Guest");
    guests.SetActive(false);
    guests.Add<EnemyElement>();
    behaviour.phases[0].monsterSpawnCount = 1;
    behaviour.phases[0].spawnElements = {&guests};
    // One ring as she calls, at distance 2, where the plate stands.
    behaviour.phases[0].spawnAttackDistance = 1;
    auto& arm = PlaceTentacle({0, 0});
    auto& plate = Place<Plate>({3, 5});
    BeginAndWaitForArms();
    // One hit from the call at Begin and one from the strike.
    EXPECT_EQ(plate.damage, 2 * ringDamage);
    EXPECT_FALSE(arm.IsHidden());
    EndTurn();
    EXPECT_FALSE(arm.IsHidden()) << "she rests";
    EndTurn();
    EXPECT_TRUE(arm.IsHidden());
    // The second call sends its ring too, which makes 3 x 20.
    RunSeconds(0.5);
    EXPECT_EQ(plate.damage, 3 * ringDamage);
}

}  // namespace
}  // namespace quib
