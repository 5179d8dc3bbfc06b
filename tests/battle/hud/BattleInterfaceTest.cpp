#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "battle/elements/hazards/Hazard.h"
#include "battle/elements/hazards/SpaceMineElement.h"
#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveFinalElement.h"
#include "battle/elements/props/LightElement.h"
#include "battle/elements/switches/InvisibleSwitchElement.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/enemies/drops/ITargetProvider.h"
#include "battle/enemies/drops/MonsterDropManager.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/flow/HeroTest.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/elements/OutScreenTargets.h"
#include "battle/grid/elements/UIOutScreenDetectionRect.h"
#include "battle/grid/hitpoints/DropModule.h"
#include "battle/grid/hitpoints/SharedHitpointsModule.h"
#include "battle/grid/lighting/GridLighting.h"
#include "battle/hud/Heads.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/buttons/UIEndTurnButton.h"
#include "battle/hud/curtains/UINearDeathExperience.h"
#include "battle/hud/curtains/Victory.h"
#include "battle/hud/heroes/UICanvasBar.h"
#include "battle/hud/markers/HazardSigns.h"
#include "battle/hud/markers/UIOutScreenIcon.h"
#include "battle/hud/monsters/HitpointsBars.h"
#include "battle/hud/monsters/UISpaceMineCountdown.h"
#include "battle/hud/objectives/UIObjectivesList.h"
#include "core/ui/UiPlaces.h"
#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/Rehearsal.h"
#include "engine/input/Devices.h"
#include "engine/locales/Locales.h"
#include "engine/objects/Copy.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "input/InputManager.h"
#include "presentation/audio/Sound.h"
#include "ui/buttons/QuibButton.h"

namespace quib {
namespace {

/// The game's own interface, over a small battle.
class BattleInterfaceTest : public HeroTest {
protected:
    void SetUp() override {
        world.assets.SetFolder("content");
        guestProfile.name = "Zendri";
        HeroTest::SetUp();
        input = &battle.Owner().Add<BattleInputManager>();
        EXPECT_NE(TakeErrors(), "") << "it has no keys here";
        Object& canvas = Make<Canvas>("Canvas").Owner();
        display = &Copy(*Assets::Get<Object>("interface/battle.json"),
                        [&](Object& copy) { copy.SetParent(&canvas); });
        RunSeconds(0.5);  // until everything has slid in
    }

    Object& Part(const char* path) { return *display->Find(path); }
    bool CanPress(const char* path) {
        return Part(path).IsActiveInTree() && Part(path).Get<QuibButton>()->IsInteractable();
    }
    void Press(const char* path) {
        Part(path).Get<QuibButton>()->Press();
        RunFrames(1);
    }
    void HoldEndTurn(double seconds) {
        auto& button = *Part("End turn").Get<UIEndTurnButton>();
        button.OnPointerDown({});
        RunSeconds(seconds);
        button.OnPointerUp({});
    }

    Ref<BattleInputManager> input;
    Ref<Object> display;
};

struct Holds : Tracked {
    explicit Holds(BattleInputManager& input) {
        input.OnConfirmHoldBegin.Subscribe(this, &Holds::Began);
        input.OnConfirmHoldEnd.Subscribe(this, &Holds::Ended);
    }
    void Began(float) { heard += "begins "; }
    void Ended(bool success) { heard += success ? "succeeds " : "fails "; }
    std::string heard;
};

TEST_F(BattleInterfaceTest, TheTurnOnlyEndsAfterALongPress) {
    Holds holds(*input);
    HoldEndTurn(0.3);
    RunSeconds(0.3);
    EXPECT_EQ(battle.CurrentPhase(), Phase::PlayerPlanification);
    Press("End turn");
    EXPECT_EQ(battle.CurrentPhase(), Phase::PlayerPlanification) << "a click is no hold";
    {
        auto& button = *Part("End turn").Get<UIEndTurnButton>();
        button.OnPointerDown({});
        const ActiveElements::Override lesson(battle.activeElements, BattleUIElements::DisabledEndTurn);
        RunSeconds(0.5);
        EXPECT_TRUE(Part("End turn").IsActiveInTree());
        EXPECT_FALSE(CanPress("End turn"));
        EXPECT_EQ(battle.CurrentPhase(), Phase::PlayerPlanification) << "a lesson has begun meanwhile";
    }
    RunFrames(2);
    auto& button = *Part("End turn").Get<UIEndTurnButton>();
    button.OnPointerDown({});
    RunSeconds(0.2);
    button.OnPointerExit({});
    RunSeconds(0.5);
    EXPECT_EQ(battle.CurrentPhase(), Phase::PlayerPlanification) << "the finger has slid off it";
    button.OnPointerDown({});
    RunSeconds(0.44);
    EXPECT_NE(battle.CurrentPhase(), Phase::PlayerPlanification);
    EXPECT_FALSE(CanPress("End turn"));
    EXPECT_FALSE(CanPress("Main menu"));
    EXPECT_EQ(holds.heard, "begins fails begins fails begins fails begins succeeds ");
}

TEST_F(BattleInterfaceTest, AHeroTouchedInTheBedNods) {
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

TEST_F(BattleInterfaceTest, ButtonsWorkExactlyWhenTheyCanBeUsed) {
    EXPECT_FALSE(CanPress("Take back"));
    Plan(*quib, {{0, 1}});
    battle.QueuePlayerAttack(*quib);
    RunFrames(1);
    EXPECT_TRUE(CanPress("Take back"));
    Press("Take back");
    EXPECT_FALSE(CanPress("Take back"));
    EXPECT_EQ(quib->plan.PathLength(), 0);

    EXPECT_FALSE(CanPress("Combo")) << "they are too far from each other";
    Plan(*quib, {{1, 0}, {1, 0}, {1, 0}, {0, 1}});
    Plan(*guest, {{0, -1}, {0, -1}, {0, -1}});
    RunFrames(1);
    ASSERT_TRUE(CanPress("Combo"));
    for (const bool isFirst : {true, false}) {
        const ActionPatternType together = battle.heroes.PlayerCombination();
        RunSeconds(0.5);
        EXPECT_EQ(Part("End turn/Attack rays").IsActive(), together == ActionPatternType::ComboAttack);
        EXPECT_EQ(Part("End turn/Assist rays").IsActive(), together == ActionPatternType::ComboAssist);
        if (!isFirst) break;
        Press("Combo");
        EXPECT_NE(battle.heroes.PlayerCombination(), together);
    }

    BattleCommander& commander = *battle.Commander();
    commander.SetSelected(quib.Get());
    Press("Heroes/Switch");
    EXPECT_EQ(commander.Selected(), guest.Get());
    Press("Heroes/Switch/Guest");
    EXPECT_EQ(commander.Selected(), guest.Get()) << "the selected hero stays selected";
    Press("Heroes/Switch/Quib");
    EXPECT_EQ(commander.Selected(), quib.Get());
    guest->SetLock(PlayerLocking::Selection);
    RunFrames(1);
    EXPECT_FALSE(CanPress("Heroes/Switch"));

    {
        const ActiveElements::Override uiOverride(battle.activeElements, BattleUIElements::Reset);
        RunSeconds(0.5);
        EXPECT_TRUE(Part("Take back").IsActive());
        EXPECT_FALSE(Part("Heroes").IsActive());
        EXPECT_FALSE(Part("End turn").IsActive());
    }
    RunFrames(1);
    EXPECT_TRUE(Part("Heroes").IsActive());
}

TEST_F(BattleInterfaceTest, TheCurtainClosesInTheColourOfTheAttackAndIsThenAsUsual) {
    const Object& curtains = Copy(*Assets::Get<Object>("interface/curtains.json"),
                                  [&](Object& copy) { copy.SetParent(display->Parent()); });
    auto& top = *curtains.Find("Top")->Get<UiImage>();
    const auto isYellow = [&] { return top.GetColor().r > top.GetColor().b; };
    input->TriggerConfirmHoldBegin(0.4f);
    RunSeconds(0.15);
    EXPECT_TRUE(isYellow());
    RunSeconds(0.4);
    EXPECT_FALSE(isYellow());
    EXPECT_LT(top.Area().AnchoredPosition().y, 0);
    input->TriggerConfirmHoldEnd(false);
    RunSeconds(1);
    EXPECT_EQ(top.Area().AnchoredPosition().y, 0) << "it has opened again";
    input->TriggerConfirmHoldBegin(0.4f);
    RunSeconds(0.2);
    input->TriggerConfirmHoldEnd(false);
    RunFrames(1);
    EXPECT_LT(top.Area().AnchoredPosition().y, 0) << "it slides back from where it was";
}

TEST_F(BattleInterfaceTest, TheHeadsOnTheButtonForTheTurnAreOfThoseWhoWillAct) {
    Object &quibs = Part("End turn/Heads/Quib"), &guests = Part("End turn/Heads/Guest");
    for (PlayerElement* selected : {quib.Get(), guest.Get()}) {
        battle.Commander()->SetSelected(selected);
        RunFrames(1);
        EXPECT_TRUE(quibs.IsActive() && guests.IsActive());
        const Object& front = selected == quib.Get() ? quibs : guests;
        EXPECT_EQ(Part("End turn/Heads").Children().back().Get(), &front);
        EXPECT_GT(front.transform.LocalScale().x, 1);
    }
    EXPECT_EQ(quibs.transform.LocalScale().x, 1);
    guest->Owner().Destroy();
    RunFrames(2);
    EXPECT_FALSE(quibs.IsActive() || guests.IsActive());
    EXPECT_EQ(Part("End turn/Heads/Alone").Get<UiImage>()->GetSprite(), HeadOf("Quib", "normal").Get());
}

/// Losses stay visible for a moment; gains are shown in advance.
TEST_F(BattleInterfaceTest, TheBlanketShowsTheHitpoints) {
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

TEST_F(BattleInterfaceTest, OnlyInjuredMonstersHaveABar) {
    battle.Owner().Add<HitpointsBars>([](HitpointsBars& bars) {
        bars.bar = Assets::Get<Object>("interface/hitpoints-bar.json");
        bars.forAll = false;
    });
    auto& monster = Object::Create("Monster", &grid->Owner()).Add<CellElement>([](CellElement& element) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    });
    At({4, 4}).AddElement(monster);
    const Object* bar = monster.Owner().Find("Hitpoints/Bar");
    ASSERT_TRUE(bar);
    EXPECT_FALSE(bar->IsActive());
    monster.Hitpoints()->Container().Damage({.damage = 4});
    EXPECT_TRUE(bar->IsActive());

    ShieldBuffConfig shield;
    shield.hitpoints = shield.maxHitpoints = 8;
    shield.AddBuff(monster);
    RunFrames(1);
    EXPECT_TRUE(bar->IsActive()) << "it is still hurt below its shield";
    EXPECT_TRUE(bar->Find("Shield")->IsActive());
    monster.Hitpoints()->Container().Damage({.damage = 4});
    RunSeconds(0.3);
    EXPECT_FLOAT_EQ(bar->Find("Shield")->transform.LocalScale().x, 0.4f);
    EXPECT_FLOAT_EQ(bar->Find("Filling")->transform.LocalScale().x, 0.6f) << "it has held the blow";
    monster.Hitpoints()->Container().Heal(10);
    RunFrames(1);
    EXPECT_TRUE(bar->IsActive()) << "it has been hurt once";
    auto& shielded = Object::Create("Shielded", &grid->Owner()).Add<CellElement>([](CellElement& element) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    });
    At({3, 4}).AddElement(shielded);
    shield.AddBuff(shielded);
    const Object* other = shielded.Owner().Find("Hitpoints/Bar");
    RunFrames(1);
    EXPECT_FALSE(other->IsActive()) << "nobody has touched its shield";
    shielded.Hitpoints()->Container().Damage({.damage = 1});
    RunFrames(1);
    EXPECT_TRUE(other->IsActive());
    PlayerElement& hero = PlaceHero("Late", {5, 5}, guestProfile, {});
    EXPECT_FALSE(hero.Owner().Find("Hitpoints"));
}

TEST_F(BattleInterfaceTest, HitpointsThatAPlanWillTakeBlink) {
    battle.Owner().Add<Foresight>();
    battle.Owner().Add<HitpointsBars>(
        [](HitpointsBars& bars) { bars.bar = Assets::Get<Object>("interface/hitpoints-bar.json"); });
    hit.damage = 50;
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    auto& monster = Object::Create("Monster", &grid->Owner()).Add<MovingElement>([](MovingElement& element) {
        element.weight = WeightClass::Light;
        element.blocking = Blocking::Target;
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 100; });
    });
    At({2, 4}).AddElement(monster);
    const Object* bar = monster.Owner().Find("Hitpoints/Bar");
    RunFrames(2);
    EXPECT_FALSE(bar->IsActive());
    Plan(*quib, {{0, 1}});
    RunSeconds(0.3);
    EXPECT_TRUE(bar->IsActive());
    EXPECT_TRUE(bar->Find("Going")->IsActive());
    EXPECT_FLOAT_EQ(bar->Find("Filling")->transform.LocalScale().x, 0.5f);
    Plan(*guest, {{0, -1}, {0, -1}, {-1, 0}});
    RunFrames(3);
    EXPECT_EQ(PlannedDamage(monster), 50) << "he doesn't reach it";
    monster.Hitpoints()->Container().Damage({.damage = 60});
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    RunSeconds(0.3);
    EXPECT_EQ(PlannedDamage(monster), 40) << "all that it has left";
    EXPECT_FLOAT_EQ(bar->Find("Going")->transform.LocalScale().x, 0.4f);
    EXPECT_EQ(bar->Find("Filling")->transform.LocalScale().x, 0);
    Press("Take back");
    Press("Take back");
    RunSeconds(0.3);
    EXPECT_FALSE(bar->Find("Going")->IsActive());
    EXPECT_FLOAT_EQ(bar->Find("Filling")->transform.LocalScale().x, 0.4f);
    hit.damage = 39;
    monster.Hitpoints()->Container().Heal(1);
    Plan(*quib, {{0, 1}});
    RunSeconds(0.3);
    EXPECT_GT(bar->Find("Filling")->transform.LocalScale().x, 0.1f)
        << "it will survive, so that must be seen";
}

/// Two things to do, and a reason to do more.
/// When the others have their turn it strikes one cell, without a mark.
struct Trap : Tracked {
    Trap(Battleground& battle, CellElement& element, Cell& cell, int damage = 5)
        : element(&element), cell(&cell), damage(damage) {
        battle.OnPhaseChanged.Subscribe(this, &Trap::PhaseChanged);
    }
    void PhaseChanged(Phase, Phase to) {
        if (to == Phase::Enemies) Hazard::StrikeCell(*element, *cell, damage, DamageType::Regular);
    }
    Ref<CellElement> element;
    Ref<Cell> cell;
    int damage;
};

TEST_F(BattleInterfaceTest, ASignMarksHarmfulThingsUntilThePlanAvoidsThem) {
    battle.Owner().Add<Foresight>();
    battle.Owner().Add<HazardSigns>(
        [](HazardSigns& things) { things.row = Assets::Get<Object>("interface/above-thing.json"); });
    auto &element = Place<MovingElement>({2, 5}), &harmless = Place<MovingElement>({5, 2});
    const Trap trap(battle, element, At({2, 3}));
    auto isShown = [&](const char* path) {
        RunSeconds(0.3);
        const Object* sign = element.Owner().Find(path);
        return sign && sign->IsActiveInTree();
    };
    EXPECT_FALSE(isShown("Above head/Harm/Sign"));
    Plan(*quib, {{0, 1}});
    EXPECT_TRUE(isShown("Above head/Harm/Sign"));
    EXPECT_TRUE(isShown("Above head/Harm/Sign/First")) << "it means Quib";
    EXPECT_FALSE(isShown("Above head/Harm/Sign/Second"));
    EXPECT_FALSE(harmless.Owner().Find("Above head"));
    element.SetUIVisible(false);
    EXPECT_TRUE(isShown("Above head/Harm/Sign")) << "hidden traps bite, too";
    Plan(*quib, {{1, 0}});
    EXPECT_FALSE(isShown("Above head/Harm/Sign"));
}

TEST_F(BattleInterfaceTest, ASignShowsWhichHeroWillWakeAMonster) {
    battle.Owner().Add<Foresight>();
    EnemyProfile harmless;
    Object& monster = Copy(*Assets::Get<Object>("elements/skitter.json"), [&](Object& copy) {
        copy.SetParent(&grid->Owner());
        copy.Get<EnemyElement>()->enemyProfile = &harmless;
    });
    At({4, 4}).AddElement(*monster.Get<EnemyElement>());
    auto isShown = [&](const char* path) { return monster.Find(path)->IsActiveInTree(); };
    RunSeconds(0.5);
    EXPECT_FALSE(isShown("Above head/Alert/Sign"));
    Plan(*quib, {{1, 0}, {0, 1}, {0, 1}});
    RunSeconds(0.5);
    EXPECT_TRUE(isShown("Above head/Alert/Sign/First"));
    EXPECT_FALSE(isShown("Above head/Alert/Sign/Second"));
}

TEST_F(BattleInterfaceTest, ASignShowsWhomAHiddenHeroWillNotStrike) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    EnemyProfile harmless;
    Object& monster = Copy(*Assets::Get<Object>("elements/skitter.json"), [&](Object& copy) {
        copy.SetParent(&grid->Owner());
        copy.Get<EnemyElement>()->enemyProfile = &harmless;
    });
    At({2, 4}).AddElement(*monster.Get<EnemyElement>());
    InvisibilityBuffConfig hidden;
    hidden.disableAttacks = ActionPatternMask::All;
    hidden.AddBuff(*quib);
    auto isShown = [&] {
        RunSeconds(0.5);
        return monster.Find("Above head/Vain/Sign")->IsActiveInTree();
    };
    EXPECT_FALSE(isShown());
    Plan(*quib, {{0, 1}});
    EXPECT_TRUE(isShown());
    quib->ResetMovement();
    EXPECT_FALSE(isShown());
}

TEST_F(BattleInterfaceTest, ASignShowsWhetherABlowSwitchesALampOnOrOff) {
    battle.Owner().Add<Foresight>();
    grid->Owner().Add<GridLighting>();
    Object& lamp = Copy(*Assets::Get<Object>("elements/night-lamp.json"), &grid->Owner());
    At({2, 4}).AddElement(*lamp.Get<LightElement>());
    Object& sign = *lamp.Find("Above head/Lamp/Sign");
    const Ref<Sprite> goesOn = Assets::Get<Sprite>("interface/mark-lamp-on.svg"),
                      goesOut = Assets::Get<Sprite>("interface/mark-lamp-out.svg");
    RunSeconds(0.5);
    EXPECT_FALSE(sign.IsActiveInTree());
    Plan(*quib, {{0, 1}});
    RunSeconds(0.5);
    EXPECT_TRUE(sign.IsActiveInTree());
    EXPECT_EQ(sign.Get<SpriteRenderer>()->sprite, goesOut);
    lamp.Get<LightElement>()->Switch(false);
    Plan(*quib, {{0, 1}});
    RunSeconds(0.5);
    EXPECT_EQ(sign.Get<SpriteRenderer>()->sprite, goesOn);
    Plan(*quib, {{1, 0}});
    RunSeconds(0.5);
    EXPECT_FALSE(sign.IsActiveInTree());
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

TEST_F(BattleInterfaceTest, TheSelectedHeroIsAwakeInTheBed) {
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

TEST_F(BattleInterfaceTest, TheMenuWaitsUntilThePlayerPlansAgain) {
    EXPECT_FALSE(input->PerformMenuAction()) << "it opens";
    battle.EndPlayerMovement();
    for (int i = 0; i < 1000 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i) {
        ASSERT_TRUE(input->PerformMenuAction()) << "in phase " << int(battle.CurrentPhase());
        RunFrames(1);
    }
    EXPECT_FALSE(input->PerformMenuAction());
    battle.SetCurrentPhase(Phase::Enemies);
    RunSeconds(1);
    EXPECT_FALSE(Part("Heroes/Boot").IsActive()) << "there are no steps to be counted either";
}

TEST_F(BattleInterfaceTest, TheIconOfAnUnseenHeroPointsAtHim) {
    auto& camera = Make<Camera>("Camera");
    quib->outScreenIcon = UIOutScreenIconType::Quib;
    OutScreenTargets::Current().RegisterTarget(*quib);
    for (const glm::vec2 way : {glm::vec2(1, 0), {0, 1}, {-1, 0}, {0, -1}}) {
        SCOPED_TRACE(testing::Message() << way.x << ", " << way.y);
        camera.Owner().transform.SetWorldPosition(quib->Owner().transform.WorldPosition() -
                                                  glm::vec3(100.0f * way, 10));
        RunFrames(2);
        const auto* icon = Part("Unseen").GetInChildren<UIOutScreenIcon>();
        ASSERT_TRUE(icon);
        const Transform& arrow = icon->Owner().Find("Look/Arrow")->transform;
        const glm::vec3 ahead = arrow.ToWorld({1, 0, 0}) - arrow.WorldPosition();
        EXPECT_NEAR(glm::dot(glm::normalize(glm::vec2(ahead)), way), 1, 1e-4);
    }
    battle.Commander()->SetSelected(guest.Get());
    Part("Unseen").GetInChildren<UIOutScreenIcon>()->Get<QuibButton>()->Press();
    EXPECT_EQ(battle.Commander()->Selected(), quib.Get());
}

TEST_F(BattleInterfaceTest, AHeroHiddenByAButtonHasAnIconAtItsEdge) {
    auto& camera = Make<Camera>("Camera");
    const Rect button = GetScreenRect(UiRect::Of(Part("End turn")));
    const float pixels = world.Part<Screen>().Pixels().y / camera.VisibleHeight();
    const glm::vec2 below(button.Center().x, button.min.y - 0.1f * pixels);
    const glm::vec2 away = (glm::vec2(world.Part<Screen>().Pixels()) / 2.0f - below) / pixels;
    quib->outScreenIcon = UIOutScreenIconType::Quib;
    OutScreenTargets::Current().RegisterTarget(*quib);
    auto icons = [&] {
        camera.Owner().transform.SetWorldPosition(quib->Owner().transform.WorldPosition() +
                                                  glm::vec3(away, -10));
        RunFrames(2);
        return Part("Unseen").AllInChildren<UIOutScreenIcon>().size();
    };
    EXPECT_EQ(icons(), 0u) << "his feet are free";
    quib->Owner().Add<UIOutScreenDetectionRect>([](UIOutScreenDetectionRect& seen) {
        seen.body = {{-0.25f, 0}, {0.5f, 1}};
    });
    EXPECT_EQ(icons(), 1u);
}

class ObjectivesTest : public BattleInterfaceTest {
protected:
    void SetUp() override {
        BattleInterfaceTest::SetUp();
        auto& end = Place<ObjectiveFinalElement>({7, 0});
        first = &Place<ObjectiveElement>({7, 1});
        second = &Place<ObjectiveElement>({7, 2});
        extra = &Place<ObjectiveElement>({7, 3});
        first->description = "FreeQuib";
        second->description = "ReachExit";
        extra->description = "Wake";
        Signals::ConnectSignal<ObjectiveSignal>(*first, *second);
        Signals::ConnectSignal<ObjectiveSignal>(*second, end);
        Signals::ConnectSignal<ObjectiveSignal>(*first, *extra);
        battle.StartLevel(*grid);
        RunSeconds(2);
    }
    void Reach(ObjectiveElement& objective) {
        objective.allConnectedTriggers = false;
        TriggerSignal signal{{.sender = quib}, true};
        objective.Receive(signal);
    }
    /// The rows from top to bottom. Finished ones have a tick, and a line separates the optional ones.
    std::string Rows() {
        std::string rows;
        for (const Object* row : Part("Objectives/Note/Paper/Rows").Children())
            if (row->Name() == "Line")
                rows += row->IsActive() ? "---\n" : "";
            else
                rows += row->Find("Text")->Get<UiText>()->Text() +
                        (row->Find("Box/Reached")->Get<UiImage>()->FillAmount() == 1 ? " +\n" : "\n");
        return rows;
    }
    bool IsNoteShown() { return Part("Objectives/Note").IsActive(); }

    Ref<ObjectiveElement> first, second, extra;
};

TEST_F(ObjectivesTest, TheNoteListsObjectivesAndTicksThemWhenThePlayerLooks) {
    EXPECT_TRUE(IsNoteShown());
    EXPECT_EQ(Rows(), "Let Quib out\nOne of us to the exit\n---\nTo the exit, on tiptoe\n");
    auto& locales = world.Part<Locales>();
    locales.Select(*Ref(locales.Find("ja")));
    EXPECT_EQ(Rows().find("exit"), std::string::npos);
    locales.Select(*Ref(locales.Find("en")));
    battle.waitAfterPlayerTurn = 1;
    battle.EndPlayerMovement();
    RunSeconds(0.4);
    EXPECT_FALSE(IsNoteShown()) << "the heroes act";
    Reach(*first);
    EXPECT_EQ(Rows().find('+'), std::string::npos) << "not in the midst of that";
    for (int i = 0; i < 500 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i)
        RunFrames(1);
    RunSeconds(3.5);
    EXPECT_FALSE(IsNoteShown()) << "it lies on the bed";
    EXPECT_EQ(Rows(), "Let Quib out +\nOne of us to the exit\n---\nTo the exit, on tiptoe\n");
    Reach(*second);
    RunSeconds(0.1);
    ASSERT_TRUE(battle.IsLevelEnding());
    RunSeconds(1.5);
    EXPECT_TRUE(Rows().starts_with("Let Quib out +\nOne of us to the exit +"))
        << "the last one, too: " << Rows();
}

TEST_F(ObjectivesTest, TheNoteFoldsUpAndCanBeOpenedAndIsThereForNews) {
    RunSeconds(6);
    EXPECT_FALSE(IsNoteShown());
    ASSERT_TRUE(CanPress("Objectives/Button"));
    Press("Objectives/Button");
    RunSeconds(1);
    EXPECT_TRUE(IsNoteShown());
    EXPECT_FALSE(Part("Objectives/Button").IsActive());
    Part("Objectives").Get<UIObjectivesList>()->ClickOnObjectiveList();
    RunSeconds(1);
    EXPECT_FALSE(IsNoteShown());
    for (const bool isOpen : {true, false}) {
        battle.activeElements.OnTriggered(BattleUIElements::Objectives);
        RunSeconds(1);
        EXPECT_EQ(IsNoteShown(), isOpen) << "by key";
    }
    auto& devices = world.Part<Devices>();
    battle.Commander()->SetSelected(quib.Get());
    for (const bool byFinger : {true, false}) {
        Press("Objectives/Button");
        RunSeconds(1);
        EXPECT_TRUE(IsNoteShown());
        if (byFinger) {
            devices.FingerDown(0, {600, 300});
            RunFrames(2);
            devices.FingerUp(0, {600, 300});
        } else {
            Plan(*quib, {{0, 1}});
        }
        RunSeconds(1);
        EXPECT_FALSE(IsNoteShown()) << "planning hides it";
    }

    Reach(*first);
    RunSeconds(0.9f);
    EXPECT_TRUE(IsNoteShown()) << "something has been done while he plans";
    RunSeconds(3.5);
    EXPECT_FALSE(IsNoteShown());
}

TEST_F(ObjectivesTest, AStarIsGreatNews) {
    EXPECT_FALSE(Part("Objectives/Popup").IsActive());
    Reach(*first);
    RunSeconds(2);
    EXPECT_FALSE(Part("Objectives/Popup").IsActive()) << "a usual step";
    Reach(*extra);
    battle.SetCurrentPhase(Phase::PlayerPlanification);
    RunSeconds(1);
    EXPECT_TRUE(Part("Objectives/Popup").IsActive());
    EXPECT_EQ(Part("Objectives/Popup/Extra goal/Text").Get<UiText>()->Text(), "To the exit, on tiptoe");
    EXPECT_TRUE(input->PerformMenuAction()) << "the menu waits";
    RunSeconds(2);
    EXPECT_FALSE(Part("Objectives/Popup").IsActive());
    EXPECT_FALSE(input->PerformMenuAction());
}

TEST_F(ObjectivesTest, TheNoteStaysForThoseWhoDoNotPlayWithTheirFingers) {
    auto& devices = world.Part<Devices>();
    Make<InputManager>("Input");
    TakeErrors();  // it has no keys here
    display->SetActive(false);
    display->SetActive(true);
    RunSeconds(8);
    EXPECT_TRUE(IsNoteShown());
    battle.Commander()->SetSelected(quib.Get());
    Plan(*quib, {{0, 1}});
    RunSeconds(1);
    EXPECT_TRUE(IsNoteShown());
    battle.activeElements.OnTriggered(BattleUIElements::Objectives);
    RunSeconds(1);
    EXPECT_FALSE(IsNoteShown()) << "he has put it away";
    Press("Objectives/Button");
    RunSeconds(1);
    EXPECT_TRUE(IsNoteShown());
    devices.FingerDown(0, {600, 300});
    RunFrames(2);
    devices.FingerUp(0, {600, 300});
    RunSeconds(1);
    EXPECT_FALSE(IsNoteShown()) << "now he uses his finger";
}

TEST_F(ObjectivesTest, DescriptionsCountTheRemainingMonsters) {
    InvisibleSwitchElement* const switches[] = {&Place<InvisibleSwitchElement>({0, 0}),
                                                &Place<InvisibleSwitchElement>({1, 0})};
    for (InvisibleSwitchElement* one : switches)
        Signals::ConnectSignal<TriggerSignal>(*one, *first);
    first->description = "TidyUp";
    EXPECT_EQ(first->Description(), "Monsters left: 2");
    switches[0]->Switch(true);
    EXPECT_EQ(first->Description(), "Monsters left: 1");
}

TEST_F(BattleInterfaceTest, TheStepsOfBothHeroesAreCounted) {
    const auto steps = [&] {
        RunFrames(2);
        const auto& ofOther = *Part("Heroes/Other/Steps").Get<UiText>();
        return Part("Heroes/Steps").Get<UiText>()->Text() + " and " + ofOther.Text();
    };
    battle.Commander()->SelectNext(*quib);
    EXPECT_EQ(steps(), "3 and 3");
    Plan(*quib, {{0, 1}, {0, 1}});
    EXPECT_EQ(steps(), "1 and 3");
    battle.Commander()->SelectNext(*guest);
    EXPECT_EQ(steps(), "3 and 1");
    EXPECT_EQ(Part("Heroes/Other").Get<UiImage>()->GetSprite(), HeadOf("Quib", "normal"));
    guest->Owner().Destroy();
    battle.Commander()->SelectNext(*quib);
    RunSeconds(1);
    EXPECT_FALSE(Part("Heroes/Other").IsActive()) << "he is alone";
}

TEST_F(BattleInterfaceTest, TheStarsSparkleOnlyWhileAllAreLit) {
    auto& power = *quib->GetBuff<SpecialAttackBuff>();
    const int all = power.MaxCharge();
    for (const int charge : {all - 1, all, 0}) {
        power.SetCharge(charge);
        RunSeconds(0.5);
        EXPECT_EQ(Part("Heroes/Full").IsActive(), charge == all) << charge;
    }
}

TEST_F(BattleInterfaceTest, DropsFlyToTheirCounters) {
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
    EXPECT_EQ(drops.MovementTarget()->GetTarget(), middleOf("Heroes/Dot 3"));
    EXPECT_EQ(drops.MovementTarget()->GetTarget(), middleOf("Heroes/Dot 4"));
    Plan(*quib, {{0, 1}, {0, 1}, {0, 1}, {0, 1}});
    RunSeconds(1);
    EXPECT_TRUE(Part("Heroes/Dot 2").IsActive()) << "it will be spent, but isn't yet";
    EXPECT_EQ(Part("Heroes/Steps").Get<UiText>()->Text(), "1") << "so many extra steps are left";
}

TEST_F(BattleInterfaceTest, DropsArriveBeforeThePlayerPlansAgain) {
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

TEST_F(BattleInterfaceTest, ATargetThatGetsAwayHasASignUntilTheHeroesPart) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    auto& crate = Place<MovingElement>({2, 3});
    crate.blocking = Blocking::Target;
    patterns[int(ActionPatternType::ComboAssist)].cells = {};
    battle.Owner().Add<HazardSigns>(
        [](HazardSigns& things) { things.row = Assets::Get<Object>("interface/above-thing.json"); });
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    At({3, 2}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    auto isSeen = [&] {
        RunSeconds(0.5);
        const float beat = Part("Combo/Icon").transform.LocalScale().x;
        EXPECT_EQ(beat > 1, crate.Owner().Find("Above head/Gets away/Sign")->IsActive());
        return beat > 1;
    };
    EXPECT_TRUE(isSeen());
    Press("Combo");
    EXPECT_FALSE(isSeen());
    Press("Combo");
    EXPECT_TRUE(isSeen());
}

TEST_F(BattleInterfaceTest, DisabledButtonsSayWhy) {
    const Object& label = Part("Refusals/Label");
    const auto& text = *label.Find("Text")->Get<UiText>();
    auto press = [&](const char* path) {
        auto& events = world.Part<EventSystem>();
        events.MovePointer(EventSystem::mouse, UiRect::Of(Part(path)).Bounds().Center());
        events.Press(EventSystem::mouse);
        RunFrames(2);
        events.Release(EventSystem::mouse);
        RunFrames(2);
        return label.IsActive() ? text.Text() : "";
    };
    EXPECT_EQ(press("Take back"), "Nothing to take back");
    EXPECT_EQ(press("End turn"), "Hold it");
    battle.activeElements.OnTriggered(BattleUIElements::Reset);
    EXPECT_EQ(text.Text(), "Nothing to take back") << "so does its key";
    battle.activeElements.OnTriggered(BattleUIElements::SwitchCombo);
    EXPECT_EQ(text.Text(), "Stand together first");
    At({2, 1}).AddElement(*guest);
    quib->GetBuff<SpecialAttackBuff>()->SetCharge(0);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    battle.activeElements.OnTriggered(BattleUIElements::SwitchCombo);
    EXPECT_EQ(text.Text(), "Not enough stars yet");
    At({6, 6}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    quib->SetLock(PlayerLocking::Movement);
    quib->gamepad.OnMove({0, 1});
    EXPECT_EQ(text.Text(), "Not yet") << "a lesson has locked him";
    quib->SetLock(PlayerLocking::Selection);
    EXPECT_EQ(press("Heroes/Switch/Quib"), "The other one can’t go");
    battle.activeElements.OnTriggered(BattleUIElements::Reset);
    battle.activeElements.OnTriggered(BattleUIElements::SwitchPlayers);
    EXPECT_EQ(text.Text(), "The other one can’t go") << "so says the key";
    quib->SetLock(PlayerLocking::None);
    RunSeconds(3);
    EXPECT_FALSE(label.IsActive());
    Plan(*quib, {{0, 1}});
    battle.QueuePlayerAttack(*quib);
    RunFrames(1);
    EXPECT_EQ(press("Take back"), "") << "it could be used";

    auto pressKeyOf = [&](BattleUIElements element) {
        RunSeconds(3);
        battle.activeElements.OnTriggered(element);
        RunFrames(1);
        return label.IsActive() ? text.Text() : "";
    };
    EXPECT_EQ(pressKeyOf(BattleUIElements::SwitchCombo), "Stand together first") << "its button is gone";
    input->TriggerConfirmHoldEnd(false);
    EXPECT_EQ(text.Text(), "Hold it") << "the key was let go too soon";
    {
        const ActiveElements::Override lesson(battle.activeElements, BattleUIElements::DisabledEndTurn);
        EXPECT_EQ(pressKeyOf(BattleUIElements::Reset), "Not yet");
        EXPECT_EQ(pressKeyOf(BattleUIElements::EndTurn), "Not yet");
    }
    battle.SetCurrentPhase(Phase::Enemies);
    EXPECT_EQ(pressKeyOf(BattleUIElements::MainMenu), "Shh! We’re hiding");
}

TEST_F(BattleInterfaceTest, AReasonCoversNoOtherButton) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    At({2, 1}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    RunSeconds(0.5);
    ASSERT_TRUE(CanPress("Combo"));
    battle.activeElements.OnTriggered(BattleUIElements::Reset);
    RunSeconds(0.5);
    ASSERT_TRUE(Part("Refusals/Label").IsActive());
    EXPECT_GE(UiRect::Of(Part("Refusals/Label")).Bounds().min.y, UiRect::Of(Part("Combo")).Bounds().Max().y);
}

TEST_F(BattleInterfaceTest, AReasonLeavesWhenThePlayerTouchesTheField) {
    const Object& label = Part("Refusals/Label");
    auto& devices = world.Part<Devices>();
    auto touch = [&](glm::vec2 place) {
        devices.FingerDown(0, place);
        RunSeconds(0.5);
        devices.FingerUp(0, place);
        RunFrames(1);
        return label.IsActive();
    };
    EXPECT_TRUE(touch(UiRect::Of(Part("Take back")).Bounds().Center()));
    EXPECT_FALSE(touch({600, 300}));
}

TEST_F(BattleInterfaceTest, WhereTheHeroesCanLeaveThereIsAButtonForIt) {
    struct Exit : Tracked, IEndLevel {
        void EndLevel() override { ++left; }
        int left = 0;
    } exit;
    EXPECT_FALSE(CanPress("Leave"));
    battle.levelEnder.Register(exit);
    RunSeconds(0.5);
    ASSERT_TRUE(CanPress("Leave"));
    Exit second;
    battle.levelEnder.Register(second);
    EXPECT_EQ(TakeErrors(), "Cannot register level ender '': '' already registered\n");
    Press("Leave");
    EXPECT_EQ(exit.left, 1);
}

TEST_F(BattleInterfaceTest, TakingBackAndTheEndOfATurnAreHeardAlsoByKey) {
    auto isHeard = [&](const char* path, const char* sound) {
        return Sound::IsPlaying(*Part(path).Get<UiRect>(), Assets::Get<SoundDef>(sound));
    };
    Plan(*quib, {{0, 1}});
    battle.QueuePlayerAttack(*quib);
    EXPECT_FALSE(isHeard("Take back", "sounds/undo.json"));
    battle.ResetPlayerMovement();
    EXPECT_TRUE(isHeard("Take back", "sounds/undo.json"));
    input->TriggerConfirmHoldEnd(false);
    EXPECT_FALSE(isHeard("End turn/Icon", "sounds/turn.json"));
    input->TriggerConfirmHoldEnd(true);
    EXPECT_TRUE(isHeard("End turn/Icon", "sounds/turn.json"));
}

TEST_F(BattleInterfaceTest, AFlagStandsWhereTheLastMonsterFell) {
    battle.Owner().Add<Victory>([](Victory& victory) {
        FromJson(victory, R"({"flag": "interface/victory-flag.json", "confetti": "interface/confetti.json"})",
                 "test");
    });
    auto& monster = Object::Create("Monster", &grid->Owner()).Add<EnemyElement>([](EnemyElement& element) {
        element.Owner().Add<HitpointsModule>([](HitpointsModule& module) { module.hitpoints = 1; });
    });
    At({3, 3}).AddElement(monster);
    monster.ReceiveAttack({.damage = 1, .attacker = quib});
    battle.EndLevel();
    RunFrames(2);
    EXPECT_TRUE(grid->AllContainers().effects->Find("Confetti"));
    const Object* flag = grid->AllContainers().effects->Find("Flag");
    ASSERT_TRUE(flag);
    EXPECT_NEAR(glm::distance(flag->transform.WorldPosition(), grid->WorldPointForCell({3, 3})), 0, 1e-4);
}

TEST_F(BattleInterfaceTest, TheGuestRunsAcrossTheScreenBeforeBothStrike) {
    auto& monster = Object::Create("Monster", &grid->Owner()).Add<CellElement>([](CellElement& element) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    });
    At({2, 3}).AddElement(monster);
    At({2, 1}).AddElement(*guest);
    battle.heroes.GiveInitiativeTo(*quib);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    ASSERT_EQ(battle.heroes.PlayerCombination(), ActionPatternType::ComboAttack);
    battle.QueuePlayerAttack(*quib);
    const Object& splash = Part("Splash/Turned");
    battle.EndPlayerMovement();
    for (int i = 0; i < 500 && !splash.IsActive(); ++i)
        RunFrames(1);
    ASSERT_TRUE(splash.IsActive());
    RunSeconds(0.5);
    EXPECT_EQ(monster.Hitpoints()->Hitpoints(), 10) << "the blow waits for it";
    RunSeconds(1.5);
    EXPECT_FALSE(splash.IsActive());
    EXPECT_LT(monster.Hitpoints()->Hitpoints(), 10);
}

TEST_F(BattleInterfaceTest, AClockCountsUntilTheMineGoesOff) {
    const Object& clock = Part("Mine/Clock");
    const auto& number = *clock.Find("Face/Number")->Get<UiText>();
    EXPECT_FALSE(clock.IsActive());
    auto& mine = Object::Create("Mine", &grid->Owner()).Add<SpaceMineElement>([](SpaceMineElement& mine) {
        mine.turnsToExplosion = 3;
        mine.chargeTurns = 1;
    });
    At({7, 7}).AddElement(mine);
    RunSeconds(2);
    EXPECT_TRUE(clock.IsActive());
    EXPECT_EQ(number.Text(), "3");
    EndTurn();
    EXPECT_EQ(number.Text(), "2");
    EXPECT_FALSE(clock.Find("Alarm")->IsActive());
    auto& camera = Object::Create("Rig").Add<CameraMovementManagerXZ>();
    TakeErrors();  // the camera has no keys in this test
    Part("Mine").GetInChildren<UISpaceMineCountdown>()->OnPointerClick({});
    RunSeconds(2);
    const glm::vec3 place = mine.Owner().transform.WorldPosition();
    EXPECT_LT(glm::distance(camera.Place(), {place.x, place.z}), 1) << "it shows where the mine lies";
    EndTurn();
    EXPECT_EQ(number.Text(), "1");
    EXPECT_TRUE(clock.Find("Alarm")->IsActive());
    EndTurn();
    RunSeconds(1);
    EXPECT_FALSE(clock.IsActive()) << "it has gone off";
}

TEST_F(BattleInterfaceTest, TentaclesReachInWhileItIsTheTurnOfTheirBoss) {
    const Object& tentacles = Copy(*Assets::Get<Object>("interface/tentacles.json"), display->Parent());
    const Object& left = *tentacles.Find("Left");
    auto isSeenInMonstersTurn = [&] {
        bool isSeen = false;
        battle.EndPlayerMovement();
        for (int i = 0; i < 1000 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i) {
            RunFrames(1);
            isSeen |= left.IsActive();
        }
        RunSeconds(0.5);
        EXPECT_FALSE(left.IsActive());
        return isSeen;
    };
    EXPECT_FALSE(isSeenInMonstersTurn()) << "nobody is there whose they are";
    auto& boss = Object::Create("Grimthorn", &grid->Owner()).Add<BossElement>();
    At({5, 5}).AddElement(boss);
    battle.StartLevel(*grid);
    RunSeconds(4);
    EXPECT_TRUE(isSeenInMonstersTurn());
}

TEST(UINearDeathExperienceTest, TheScreenReddensAsTheEndComesNearer) {
    const Color red{1, 0, 0, 1}, clear{1, 0, 0, 0};
    const std::vector<UINearDeathExperience::Keyframe> keyframes{{0.25f, red}, {0.5f, clear}};
    EXPECT_EQ(UINearDeathExperience::ColorAt(0.375f, keyframes), red.WithA(0.5f));
    EXPECT_EQ(UINearDeathExperience::ColorAt(0.25f, keyframes), red);
    EXPECT_EQ(UINearDeathExperience::ColorAt(1, keyframes).a, 0);
    EXPECT_EQ(UINearDeathExperience::ColorAt(1, {}).a, 0);
}

}  // namespace
}  // namespace quib
