#include <glm/gtc/quaternion.hpp>

#include "battle/enemies/drops/ITargetProvider.h"
#include "battle/enemies/drops/MonsterDropManager.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/hitpoints/DropModule.h"
#include "battle/grid/hitpoints/SharedHitpointsModule.h"
#include "battle/hud/BattleInterfaceTest.h"
#include "battle/hud/Heads.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/Trap.h"
#include "battle/hud/curtains/UINearDeathExperience.h"
#include "battle/hud/heroes/UICameraWorldPoint.h"
#include "battle/hud/heroes/UICanvasBar.h"
#include "battle/hud/heroes/UIMovementBonus.h"
#include "battle/hud/heroes/UISpecialAttack.h"
#include "battle/hud/markers/HazardSigns.h"
#include "engine/data/Assets.h"
#include "engine/frame/Rehearsal.h"
#include "engine/objects/Copy.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

namespace quib {
namespace {

using BedTest = BattleInterfaceTest;

TEST_F(BedTest, AHeroTouchedInTheBedNods) {
    auto& events = world.Part<EventSystem>();
    const Rect bed = UiRect::Of(Part("Heroes/Front")).Bounds();
    events.MovePointer(EventSystem::mouse, bed.min + bed.size * glm::vec2(0.6f, 0.5f));
    events.Press(EventSystem::mouse);
    RunFrames(1);
    events.Release(EventSystem::mouse);
    RunFrames(3);
    auto isUpright = [&] { return Part("Heroes/Quib").transform.LocalRotation() == glm::quat(1, 0, 0, 0); };
    EXPECT_FALSE(isUpright());
    RunSeconds(1);
    EXPECT_TRUE(isUpright());
}

/// Losses stay visible for a moment; gains are shown in advance.
TEST_F(BedTest, TheBlanketShowsTheHitpoints) {
    auto& module = Object::Create("Sleeper", &grid->Owner()).Add<CellElement>([](CellElement& element) {
        element.Owner().Add<SharedHitpointsModule>([](SharedHitpointsModule& module) {
            module.hitpointsGroup = "Heroes";
            module.hitpoints = module.maxHitpoints = 100;
        });
    });
    At({4, 4}).AddElement(module);
    HitpointsContainer& hitpoints = module.Hitpoints()->Container();
    display->SetActive(false);
    display->SetActive(true);
    const auto& blanket = *Part("Heroes/Blanket").Get<UICanvasBar>();
    const auto& trail = *Part("Heroes/Trail").Get<UICanvasBar>();
    const auto isGreen = [&] {
        const Color color = trail.Get<UiImage>()->GetColor();
        return color.g > color.r;
    };
    EXPECT_EQ(blanket.Position(), 1);

    hitpoints.Damage({.damage = 40});
    RunSeconds(0.25);
    EXPECT_LT(blanket.Position(), 0.7f);
    EXPECT_EQ(trail.Position(), 1);
    EXPECT_FALSE(isGreen());
    RunSeconds(0.6);
    EXPECT_FLOAT_EQ(blanket.Position(), 0.6f);
    EXPECT_FLOAT_EQ(trail.Position(), 0.6f);

    hitpoints.Heal(20);
    RunSeconds(0.25);
    EXPECT_FLOAT_EQ(blanket.Position(), 0.6f);
    EXPECT_GT(trail.Position(), 0.7f);
    EXPECT_TRUE(isGreen());
    RunSeconds(0.6);
    EXPECT_FLOAT_EQ(blanket.Position(), 0.8f);

    hitpoints.Damage({.damage = 30, .skipAnimations = true});
    EXPECT_FLOAT_EQ(blanket.Position(), 0.5f);
    EXPECT_FLOAT_EQ(trail.Position(), 0.5f);
}

class BlanketTest : public BattleInterfaceTest {
protected:
    void GiveHitpoints(PlayerElement& hero) override {
        hero.Owner().Add<SharedHitpointsModule>([](SharedHitpointsModule& module) {
            module.hitpointsGroup = "Heroes";
            module.hitpoints = module.maxHitpoints = 100;
            module.destroyOnDeath = false;
        });
    }
};

/// A heart heals 20. Anything above the maximum lasts for one turn.
TEST_F(BlanketTest, TheBlanketShowsTheOutcomeOfAPlanWithAHeart) {
    battle.Owner().Add<Foresight>();
    battle.Owner().Add<HazardSigns>(
        [](HazardSigns& things) { things.row = Assets::Get<Object>("interface/above-thing.json"); });
    Object& heart = Copy(*Assets::Get<Object>("elements/heart.json"), &grid->Owner());
    At({3, 3}).AddElement(*heart.Get<CellElement>());
    auto &first = Place<MovingElement>({2, 6}), &second = Place<MovingElement>({2, 7});
    const Trap traps[] = {{battle, first, At({2, 4}), 12}, {battle, second, At({2, 4}), 12}};
    HitpointsContainer& hitpoints = quib->Hitpoints()->Container();
    const auto& blanket = *Part("Heroes/Blanket").Get<UICanvasBar>();
    const auto& trail = *Part("Heroes/Trail").Get<UICanvasBar>();

    struct Case {
        int before, after;
        bool isBitten;
    };
    for (const Case& one : {Case{100, 96, true}, {50, 46, true}, {50, 70, false}}) {
        hitpoints.ChangeHitpoints(one.before, {.skipAnimations = true});
        Plan(*quib, {{0, 1}, {0, 1}});
        if (!one.isBitten) Plan(*quib, {{-1, 0}});
        RunSeconds(1);
        const float shown = one.isBitten ? blanket.Position() : trail.Position();
        EXPECT_FLOAT_EQ(shown, float(one.after) / 100);
        EXPECT_EQ(Part("Heroes/Trail").Get<UiImage>()->GetColor().r == 1, one.isBitten)
            << "what will go is yellow, what comes back is green";
        for (const MovingElement* biting : {&first, &second}) {
            const Object* sign = biting->Owner().Find("Above head/Harm/Sign");
            EXPECT_EQ(sign && sign->IsActiveInTree(), one.isBitten);
        }
        ASSERT_EQ(PlannedHeroDamage(), one.before - one.after);
        Rehearsal turn([&](const std::string&) {
            EndTurn();
            RunSeconds(2);
            return std::to_string(hitpoints.Hitpoints()) + " " + std::to_string(blanket.Position());
        });
        turn.Ask("");
        EXPECT_EQ(turn.Answer(), std::to_string(one.after) + " " + std::to_string(float(one.after) / 100));
        while (battle.NextPlayerToReset())
            battle.ResetPlayerMovement();
    }
}

TEST_F(BlanketTest, ThePlayerCanChangeHisMindAtOnce) {
    battle.Owner().Add<Foresight>();
    const Trap trap{battle, Place<MovingElement>({2, 6}), At({2, 4}), 12};
    RunSeconds(0.5);
    Plan(*quib, {{0, 1}, {0, 1}});
    for (int frame = 0; frame < 9 && PlannedHeroDamage() == 0; ++frame)
        RunFrames(1);
    EXPECT_EQ(PlannedHeroDamage(), 12);
    battle.ResetPlayerMovement();
    RunSeconds(1);
    EXPECT_EQ(Part("Heroes/Blanket").Get<UICanvasBar>()->Position(), 1);
}

/// Talks hide the interface, also while the heart still raises the maximum.
TEST_F(BlanketTest, ABedThatReturnsInATurnWithAHeartIsNoLarger) {
    quib->Hitpoints()->Container().ChangeHitpoints(50, {});
    LifeBuffConfig heart;
    heart.hitpoints = 20;
    heart.AddBuff(*quib);
    display->SetActive(false);
    display->SetActive(true);
    EXPECT_FLOAT_EQ(Part("Heroes/Blanket").Get<UICanvasBar>()->Position(), 0.7f);
}

TEST_F(BlanketTest, TheScreenIsNoLongerRedAfterAHeart) {
    const Object& curtains = Copy(*Assets::Get<Object>("interface/curtains.json"),
                                  [&](Object& copy) { copy.SetParent(display->Parent()); });
    const auto& edge = *curtains.GetInChildren<UINearDeathExperience>()->Get<UiImage>();
    quib->Hitpoints()->Container().ChangeHitpoints(20, {.skipAnimations = true});
    EXPECT_GT(edge.GetColor().a, 0);
    LifeBuffConfig heart;
    heart.hitpoints = 20;
    heart.AddBuff(*quib);
    RunSeconds(1);
    EXPECT_EQ(edge.GetColor().a, 0) << "40 of 100 are left, even though he could have 120 now";
}

TEST_F(BedTest, TheSelectedHeroIsAwakeInTheBed) {
    auto faces = [&] {
        RunFrames(1);
        std::string faces;
        for (const auto& [path, name] : {std::pair("Heroes/Quib", "Quib"), {"Heroes/Guest", "Zendri"}})
            for (const char* face : {"normal", "sleep", "angry"})
                if (Part(path).Get<UiImage>()->GetSprite() == HeadOf(name, face).Get())
                    faces += std::string(face) + " ";
        return faces;
    };
    battle.Commander()->SetSelected(quib.Get());
    EXPECT_EQ(faces(), "normal sleep ");
    battle.Commander()->SetSelected(guest.Get());
    EXPECT_EQ(faces(), "sleep normal ");
    battle.SetCurrentPhase(Phase::Enemies);
    EXPECT_EQ(faces(), "normal normal ") << "both look out from below the blanket";
}

TEST_F(BedTest, TheStepsOfBothHeroesAreCounted) {
    const auto steps = [&] {
        RunFrames(2);
        const auto& ofOther = *Part("Heroes/Counters/Other/Steps").Get<UiText>();
        return Part("Heroes/Counters/Steps").Get<UiText>()->Text() + " and " + ofOther.Text();
    };
    battle.Commander()->SelectNext(*quib);
    EXPECT_EQ(steps(), "3 and 3");
    Plan(*quib, {{0, 1}, {0, 1}});
    EXPECT_EQ(steps(), "1 and 3");
    battle.Commander()->SelectNext(*guest);
    EXPECT_EQ(steps(), "3 and 1");
    EXPECT_EQ(Part("Heroes/Counters/Other").Get<UiImage>()->GetSprite(), HeadOf("Quib", "normal"));
    guest->Owner().Destroy();
    battle.Commander()->SelectNext(*quib);
    RunSeconds(1);
    EXPECT_FALSE(Part("Heroes/Counters/Other").IsActive()) << "he is alone";
}

TEST_F(BedTest, TheStarsSparkleOnlyWhileAllAreLit) {
    auto& power = *quib->GetBuff<SpecialAttackBuff>();
    const int all = power.MaxCharge();
    for (const int charge : {all - 1, all, 0}) {
        power.SetCharge(charge);
        RunSeconds(0.5);
        EXPECT_EQ(Part("Heroes/Full").IsActive(), charge == all) << charge;
    }
}

TEST_F(BedTest, DropsFlyToTheirCounters) {
    auto& drops = battle.Owner().Add<MonsterDropManager>();
    display->SetActive(false);
    EXPECT_FALSE(drops.MovementTarget());
    display->SetActive(true);
    RunSeconds(1);
    auto middleOf = [&](const char* path) { return glm::vec3(UiRect::Of(Part(path)).Bounds().Center(), 0); };
    const Rect blanket = UiRect::Of(Part("Heroes/Landing")).Bounds();
    const glm::vec3 first = drops.HealthTarget()->GetTarget(), second = drops.HealthTarget()->GetTarget();
    EXPECT_TRUE(blanket.Contains(first) && blanket.Contains(second));
    EXPECT_NE(first, second) << "they don't all land in one place";
    // Two steps are full already, and each drop needs a dot of its own.
    EXPECT_EQ(drops.MovementTarget()->GetTarget(), middleOf("Heroes/Counters/Dot 3"));
    EXPECT_EQ(drops.MovementTarget()->GetTarget(), middleOf("Heroes/Counters/Dot 4"));
    Plan(*quib, {{0, 1}, {0, 1}, {0, 1}, {0, 1}});
    RunSeconds(1);
    EXPECT_TRUE(Part("Heroes/Counters/Dot 2").IsActive()) << "it will be spent, but isn't yet";
    EXPECT_EQ(Part("Heroes/Counters/Steps").Get<UiText>()->Text(), "1") << "so many extra steps are left";
    EndTurn();
    RunSeconds(0.5);
    EXPECT_EQ(drops.MovementTarget()->GetTarget(), middleOf("Heroes/Counters/Dot 2"))
        << "drops that a full reserve didn't need no longer keep their dots";
}

TEST_F(BedTest, DropsFlySomewhereEvenIfNobodyHasDrawnTheirCounters) {
    auto& drops = battle.Owner().Add<MonsterDropManager>();
    Object& bare = Object::Create("Bare", display.Get());
    bare.Add<UIMovementBonus>();
    bare.Add<UISpecialAttack>();
    RunFrames(1);
    EXPECT_EQ(drops.MovementTarget()->GetTarget(), UICameraWorldPoint(UiRect::Of(bare)));
    EXPECT_EQ(drops.PowerTarget()->GetTarget(), glm::vec3(0));
}

TEST_F(BedTest, DropsArriveBeforeThePlayerPlansAgain) {
    battle.Owner().Add<MonsterDropManager>([](MonsterDropManager& drops) {
        drops.healthDrop = Assets::Get<Object>("effects/level/drop-health.json")->Get<DropEffect>();
        drops.movementDrop = Assets::Get<Object>("effects/level/drop-step.json")->Get<DropEffect>();
        drops.killBonus = {
            {.minKills = 1}, {.minKills = 2, .healthBonus = 4}, {.minKills = 3, .healthBonus = 9}};
        drops.maxExtraSteps = 9;
    });
    display->SetActive(false);
    display->SetActive(true);  // the counters look up the drops
    for (const glm::ivec2 coords : {glm::ivec2(2, 3), {2, 4}})
        At(coords).AddElement(Object::Create("victim", &grid->Owner()).Add<MovingElement>([&](auto& victim) {
            victim.blocking = Blocking::Target;
            victim.Owner().template Add<HitpointsModule>(
                [](HitpointsModule& life) { life.hitpoints = life.maxHitpoints = 1; });
            victim.Owner().template Add<DropModule>(
                [](DropModule& drops) { drops.guaranteed = {.health = 3, .move = 1}; });
        }));
    patterns[0].cells.push_back(patterns[0].cells.front());
    patterns[0].cells.back().position = {0, 2};
    quib->Hitpoints()->Container().ChangeHitpoints(20, {});
    const int steps = quib->GetBuff<StepsBuff>()->ExtraSteps();
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EndTurn();
    EXPECT_EQ(quib->Hitpoints()->Hitpoints(), 20 + 3 + 3 + 4) << "and more for two at once";
    EXPECT_EQ(quib->GetBuff<StepsBuff>()->ExtraSteps(), steps + 2);
}

}  // namespace
}  // namespace quib
