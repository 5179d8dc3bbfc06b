/*
 * Gives buffs to elements on the grid and checks what they do to hitpoints, damage, steps, turns
 * and looks, and when they run out. Tests start in PlayerPlanification; PlayTurn passes through
 * Hazards and back, which is how buffs limited to turns grow older. A buff that has run out stays
 * on its element until the end of the frame, so tests run a frame before they check that it is
 * gone. Give returns the buff itself, so that a test can use, extend or expire it directly.
 */
#include "battle/grid/BattleTest.h"
#include "battle/grid/buffs/FireBuff.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/grid/buffs/StunBuff.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/TestListener.h"

namespace quib {
namespace {

struct BuffedHero : MovingElement {
    ElementKind Kinds() const override { return ElementKind::Player; }
    // Keeps the latest patterns instead of disabling anything, so None after a buff has ended
    // shows that the attacks were given back.
    void DisableAttacks(const Tracked& because, ActionPatternMask patterns) override {
        EXPECT_TRUE(dynamic_cast<const InvisibilityBuff*>(&because));
        disabledAttacks = patterns;
    }
    ActionPatternMask disabledAttacks = ActionPatternMask::None;

    BOOST_DESCRIBE_CLASS(BuffedHero, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(BuffedHero)

struct BuffedMonster : MovingElement, IQueuesForEnemyTurn {
    // Asks as the battle would before queueing the turn: the handlers get the event by reference
    // and may set skipTurn, which is read back afterwards.
    bool SkipsTurn() {
        EnemyQueueTurnEventArgs turn{*this};
        OnBeforeQueueTurn(turn);
        return turn.skipTurn;
    }

    BOOST_DESCRIBE_CLASS(BuffedMonster, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(BuffedMonster)

struct Look : Component, ISpecialLook {
    // A null effect means back to the normal look, so the pointer itself serves as the flag.
    void SetSpecialEffect(const SpriteEffect* effect) override { isSpecial = effect; }
    bool isSpecial = false;

    BOOST_DESCRIBE_CLASS(Look, (Component), (), (), ())
};
REGISTER_COMPONENT(Look)

class BuffsTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        battle.SetCurrentPhase(Phase::PlayerPlanification);
    }

    template <class T = CellElement>
    T& PlaceWithHitpoints(glm::ivec2 coords, int hitpoints = 100) {
        return Place<T>(coords, [&](T& element) {
            element.Owner().template Add<HitpointsModule>(
                [&](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = hitpoints; });
        });
    }
    CellElement& PlaceWood(glm::ivec2 coords) {
        auto& wood = PlaceWithHitpoints(coords);
        wood.flammable = true;
        return wood;
    }
    /// Returns the buff itself, which lives until the end of the frame in which it runs out.
    template <class Buff, class Config>
    Buff& Give(CellElement& element, const Config& config) {
        // The cast is unchecked: Buff must be the type that this config makes, and the target must
        // be suitable, as the result is dereferenced. Tests with unsuitable targets call AddBuff
        // themselves.
        return static_cast<Buff&>(*config.AddBuff(element));
    }
    void PlayTurn() {
        battle.SetCurrentPhase(Phase::Hazards);
        // A frame after each phase lets buffs that ran out in it be removed before the next one
        // begins.
        RunFrames(1);
        battle.SetCurrentPhase(Phase::PlayerPlanification);
        RunFrames(1);
    }
};

template <class Config>
Config For(Config config, int turns, int uses = 0) {
    // Changes a copy, so a config that the test uses again keeps its own limits.
    config.turns = turns;
    config.uses = uses;
    return config;
}

TEST_F(BuffsTest, ABuffLastsItsTurnsAndUses) {
    auto& element = PlaceWithHitpoints({1, 1});
    int added = 0, expired = 0;
    const TestListener ofAdded(element.OnBuffAdded, [&] { ++added; });
    const TestListener ofExpired(element.OnBuffExpired, [&] { ++expired; });
    auto& first = Give<LifeBuff>(element, For(LifeBuffConfig{}, 2));
    Give<LifeBuff>(element, LifeBuffConfig{});
    // Of two buffs of the same type, the one added first is found. It has two turns, so it
    // outlasts the first PlayTurn and is gone after the second.
    EXPECT_EQ(element.GetBuff<LifeBuff>(), &first);
    PlayTurn();
    EXPECT_EQ(element.AllBuffs().size(), 2u);
    PlayTurn();
    EXPECT_EQ(element.AllBuffs().size(), 1u) << "the other one is for ever";
    // This one has no limit on its uses, so using it doesn't end it.
    element.GetBuff<LifeBuff>()->Use();
    EXPECT_FALSE(element.GetBuff<LifeBuff>()->HasExpired());

    auto& used = Give<LifeBuff>(element, For(LifeBuffConfig{}, 0, 1));
    used.Use();
    EXPECT_EQ(expired, 1) << "it works until the end of the frame";
    RunFrames(1);
    EXPECT_EQ(expired, 2);
    // Destroying the element ends the remaining buff too, so each of the three that were added has
    // also expired once.
    element.Owner().DestroyNow();
    EXPECT_EQ(added, 3);
    EXPECT_EQ(expired, 3);
}

TEST_F(BuffsTest, BuffsOnUnsuitableTargetsAreLogged) {
    // A plain element without hitpoints: neither player nor enemy, and nothing that a shield could
    // protect.
    auto& stone = Place<CellElement>({1, 1});
    StepsBuffConfig().AddBuff(stone);
    StunBuffConfig().AddBuff(stone);
    ShieldBuffConfig().AddBuff(stone);
    RunFrames(1);
    EXPECT_TRUE(stone.AllBuffs().empty());
    EXPECT_EQ(TakeErrors(),
              "Buff StepsBuff has no target PlayerElement on element\n"
              "Buff StunBuff has no target EnemyElement on element\n"
              "ShieldBuff: Target has no HitpointsModule, cannot apply buff\n");
}

TEST_F(BuffsTest, FireHurtsAtOnceAndWithTheHazards) {
    auto& wood = PlaceWood({1, 1});
    auto& beside = PlaceWood({1, 1});
    auto& stone = PlaceWithHitpoints({1, 1});
    // Not marked as flammable, so it doesn't catch fire.
    stone.ReceiveAttack({.damageType = DamageType::Ignite});
    EXPECT_FALSE(FireBuff::Of(stone));
    // A probe only asks what would happen, so even wood doesn't start to burn.
    wood.ReceiveAttack({.damageType = DamageType::Ignite, .isProbe = true});
    EXPECT_FALSE(FireBuff::Of(wood));
    wood.ReceiveAttack({.damageType = DamageType::Ignite});
    EXPECT_EQ(wood.Hitpoints()->Hitpoints(), 95);
    EXPECT_EQ(wood.DefaultCostButAvoidFire().pathfinding, 4);
    wood.ReceiveAttack({.damageType = DamageType::Ignite});
    EXPECT_EQ(wood.Hitpoints()->Hitpoints(), 95) << "it burns already";

    battle.SetCurrentPhase(Phase::Hazards);
    // Catching fire cost 5, and the hazards take another 10: 100 - 5 - 10 = 85. The wood beside it
    // has lost 5 by then, and the stone in the same cell nothing.
    EXPECT_EQ(wood.Hitpoints()->Hitpoints(), 85);
    EXPECT_EQ(beside.Hitpoints()->Hitpoints(), 95);
    EXPECT_EQ(stone.Hitpoints()->Hitpoints(), 100);
    battle.SetCurrentPhase(Phase::PlayerPlanification);
    // No frame has run since the hazards, so the expiring fire is still on the wood. The new fire
    // must be added all the same, or none would be left after the frame.
    wood.ReceiveAttack({.damageType = DamageType::Ignite});
    RunFrames(1);
    EXPECT_TRUE(FireBuff::Of(wood)) << "the old one was just going out";
    wood.ReceiveAttack({.damageType = DamageType::Extinguish});
    RunFrames(1);
    EXPECT_FALSE(FireBuff::Of(wood));
}

TEST_F(BuffsTest, FireSpreadsToOthersInItsCell) {
    auto& torch = PlaceWood({1, 1});
    Give<FireBuff>(torch, For(FireBuffConfig{}, 3));
    auto& guest = PlaceWood({2, 2});
    auto& host = PlaceWood({3, 3});
    auto& later = PlaceWood({4, 4});
    // Fire spreads both ways: here a newcomer enters a burning cell, and below the burning torch
    // enters the cell of another.
    At({1, 1}).AddElement(guest);
    EXPECT_TRUE(FireBuff::Of(guest));
    At({3, 3}).AddElement(torch);
    EXPECT_TRUE(FireBuff::Of(host));
    // The guest burns as well, so he has to leave too before the cell is free of fire for the next
    // one.
    At({1, 1}).RemoveElement(guest);
    At({1, 1}).AddElement(later);
    EXPECT_FALSE(FireBuff::Of(later)) << "nothing burns there any more";

    PlayTurn();
    // Read after the turn, so that the damage of the hazards is not counted. Unlike a second
    // ignition in the same turn, one on a later turn hurts by 5 again.
    const int before = torch.Hitpoints()->Hitpoints();
    torch.ReceiveAttack({.damageType = DamageType::Ignite});
    EXPECT_EQ(torch.Hitpoints()->Hitpoints(), before - 5) << "it flares up again";
}

TEST_F(BuffsTest, AShieldAbsorbsDamageUpToItsHitpoints) {
    auto& knight = PlaceWithHitpoints({1, 1});
    auto hit = [&](int damage, bool isProbe = false) {
        return knight.ReceiveAttack({.damage = damage, .isProbe = isProbe});
    };
    ShieldBuffConfig config;
    config.hitpoints = 3;
    auto& shield = Give<ShieldBuff>(knight, config);
    // Of 5 damage the shield would take 3 and let 2 through, hence both flags. As a probe it
    // leaves the shield at 3.
    EXPECT_EQ(hit(5, true), DamageResult::ShieldDamaged | DamageResult::Damaged);
    EXPECT_EQ(shield.Hitpoints(), 3);
    EXPECT_EQ(hit(2), DamageResult::ShieldDamaged);
    EXPECT_EQ(shield.Hitpoints(), 1);
    // The shield has 1 left, so 4 of the 5 get through: 100 - 4 = 96.
    hit(5);
    EXPECT_EQ(knight.Hitpoints()->Hitpoints(), 96);
    RunFrames(1);
    EXPECT_FALSE(knight.GetBuff<ShieldBuff>());

    // With -1 the shield can't be used up: a hit of 1000 leaves the knight at 96. Piercing damage
    // goes past it.
    config.hitpoints = -1;
    Give<ShieldBuff>(knight, config);
    hit(1000);
    EXPECT_EQ(knight.Hitpoints()->Hitpoints(), 96);
    knight.ReceiveAttack({.damage = 1, .damageType = DamageType::Pierce});
    EXPECT_EQ(knight.Hitpoints()->Hitpoints(), 95);
}

TEST_F(BuffsTest, AShieldInFrontHelpsOnlyThere) {
    auto& knight = PlaceWithHitpoints<MovingElement>({3, 3});
    knight.SetDirection({1, 0});
    ShieldBuffConfig config;
    config.hitpoints = 10;
    config.forwardOnly = true;
    auto& shield = Give<ShieldBuff>(knight, For(config, 0, 2));
    struct Case {
        glm::ivec2 attacker, direction;
        bool holds;
    };
    // If the attack has a direction, that decides and not the attacker's place: {1, 0} comes from
    // behind even from 5,3. With {0, 0} the place counts, and it must lie ahead along x: 5,5 is
    // two columns ahead, 3,5 is level with the knight and 1,3 is behind him.
    for (const Case& one : std::initializer_list<Case>{{{5, 3}, {-1, 0}, true},
                                                       {{5, 3}, {1, 0}, false},
                                                       {{5, 5}, {0, 0}, true},  // on the side he faces
                                                       {{3, 5}, {0, 0}, false},
                                                       {{1, 3}, {0, 0}, false}}) {
        auto& attacker = Place<CellElement>(one.attacker);
        // Probes don't wear the shield down, so all cases meet it with both uses left.
        const DamageResult result = knight.ReceiveAttack(
            {.damage = 1, .attacker = &attacker, .direction = one.direction, .isProbe = true});
        EXPECT_EQ(HasAny(result, DamageResult::ShieldDamaged), one.holds)
            << one.attacker.x << " " << one.attacker.y;
        attacker.Owner().DestroyNow();
    }
    // Lowering the maximum from 10 to 8 counts as one of the two uses. The hit below, which names
    // neither attacker nor direction, takes the last.
    shield.SetMaxHitpoints(8);
    EXPECT_EQ(shield.RemainingUses(), 1);
    knight.ReceiveAttack({.damage = 1});
    EXPECT_TRUE(shield.HasExpired());
}

TEST_F(BuffsTest, ALifeBuffAddsHitpointsUntilItExpires) {
    auto& ghost = PlaceWithHitpoints({1, 1}, 10);
    LifeBuffConfig config;
    config.hitpoints = 5;
    auto& life = Give<LifeBuff>(ghost, config);
    EXPECT_EQ(ghost.Hitpoints()->Hitpoints(), 15);
    // Expiring takes back both the hitpoints and the raised maximum: 10 + 5 = 15, then 10 again.
    life.Expire();
    RunFrames(1);
    EXPECT_EQ(ghost.Hitpoints()->Hitpoints(), 10);
    EXPECT_EQ(ghost.Hitpoints()->MaxHitpoints(), 10);
}

TEST_F(BuffsTest, ANegativeLifeBuffTakesHitpoints) {
    auto& weak = PlaceWithHitpoints({1, 1}, 10);
    LifeBuffConfig config;
    config.hitpoints = -5;
    Give<LifeBuff>(weak, config);
    // The maximum falls along with the hitpoints, 10 - 5 = 5, so the loss can't be healed while
    // the buff lasts.
    EXPECT_EQ(weak.Hitpoints()->Hitpoints(), 5);
    EXPECT_EQ(weak.Hitpoints()->MaxHitpoints(), 5);
}

TEST_F(BuffsTest, InvisibilityDisablesAttacksUntilItExpires) {
    auto& hero = PlaceWithHitpoints<BuffedHero>({1, 1});
    // The look sits on a child object of the hero, so the buff has to reach below the element's
    // own object.
    auto& look = Object::Create("Sprite", &hero.Owner()).Add<Look>();
    InvisibilityBuffConfig config;
    config.disableAttacks = ActionPatternMask::Solo;
    auto& buff = Give<InvisibilityBuff>(hero, For(config, 2));
    EXPECT_FALSE(hero.IsVisible());
    EXPECT_TRUE(look.isSpecial);
    EXPECT_EQ(hero.disabledAttacks, ActionPatternMask::Solo);
    PlayTurn();
    // Two turns, less one played, plus one from extending: two are left, so he turns visible after
    // the third PlayTurn instead of the second.
    buff.Extend();
    PlayTurn();
    EXPECT_FALSE(hero.IsVisible());
    PlayTurn();
    EXPECT_TRUE(hero.IsVisible());
    EXPECT_FALSE(look.isSpecial);
    EXPECT_EQ(hero.disabledAttacks, ActionPatternMask::None);
    EXPECT_TRUE(hero.AllBuffs().empty());
}

TEST_F(BuffsTest, StunnedMonstersSkipTheirTurn) {
    auto& monster = Place<BuffedMonster>({1, 1});
    auto& stun = Give<StunBuff>(monster, StunBuffConfig{});
    EXPECT_TRUE(monster.SkipsTurn());
    // Skipping a turn doesn't use the stun up.
    EXPECT_EQ(monster.GetBuff<StunBuff>(), &stun);
    stun.Expire();
    RunFrames(1);
    EXPECT_FALSE(monster.SkipsTurn());
}

TEST_F(BuffsTest, StepsAreUsedAllOrNone) {
    auto& hero = Place<BuffedHero>({1, 1});
    StepsBuffConfig config;
    config.extraSteps = 2;
    config.maxExtraSteps = 4;
    auto& steps = Give<StepsBuff>(hero, config);
    // A request for more steps than there are takes none of them, so the two are still there for
    // the next line. Refilling by 9 stops at the maximum of 4.
    EXPECT_FALSE(steps.UseSteps(3));
    EXPECT_TRUE(steps.UseSteps(2));
    steps.Refill(9);
    EXPECT_EQ(steps.ExtraSteps(), 4);
}

TEST_F(BuffsTest, AHeroHasOneChargeForHisSpecialAttack) {
    auto& hero = Place<BuffedHero>({1, 1});
    battle.zendri = &hero;
    int resets = 0;
    const TestListener drops(battle.OnSpecialAttackCharged, [&] { ++resets; });
    EXPECT_FALSE(SpecialAttackBuff::IsFullCharge());
    SpecialAttackBuffConfig config;
    config.charge = 1;
    config.maxCharge = 3;
    auto& buff = Give<SpecialAttackBuff>(hero, config);
    // A second buff of this kind is merged into the one he has: the same object comes back, with a
    // charge of 1 + 1 = 2.
    EXPECT_EQ(&Give<SpecialAttackBuff>(hero, config), &buff);
    EXPECT_EQ(buff.Charge(), 2);
    buff.SetProvisionalCharge(5);
    // 2 + 5 is cut to the maximum of 3. The provisional part counts for the provisional question
    // alone, not for the real charge.
    EXPECT_EQ(buff.CombinedCharge(), 3);
    EXPECT_TRUE(SpecialAttackBuff::IsProvisionalFullCharge());
    EXPECT_FALSE(SpecialAttackBuff::IsFullCharge());
    buff.SetCharge(7);
    buff.SetCharge(8);
    EXPECT_TRUE(SpecialAttackBuff::IsFullCharge());
    // The event comes when the charge becomes full. Setting it again while it is full already
    // doesn't repeat it.
    EXPECT_EQ(resets, 1);
}

TEST_F(BuffsTest, DataGivesBuffsForTheFirstCell) {
    auto& element = Place<CellElement>({1, 1}, [](CellElement& element) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 5; });
        ShieldBuffConfig shield;
        shield.hitpoints = 2;
        // Set before Place adds the element to its cell, so the first cell finds the config ready.
        element.startBuffs = {shield};
    });
    EXPECT_EQ(element.GetBuff<ShieldBuff>()->Hitpoints(), 2);
    // Neither moving to another cell nor leaving the grid and coming back may give the start buffs
    // a second time.
    At({2, 2}).AddElement(element);
    At({2, 2}).RemoveElement(element);
    At({2, 2}).AddElement(element);
    EXPECT_EQ(element.AllBuffs().size(), 1u);
}

}  // namespace
}  // namespace quib
