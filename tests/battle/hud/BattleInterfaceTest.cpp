#include "battle/flow/HeroTest.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/grid/modules/SharedHitpointsModule.h"
#include "battle/hud/HitpointsBars.h"
#include "battle/hud/UICanvasBar.h"
#include "battle/hud/UIEndTurnButton.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"
#include "engine/ui/Canvas.h"
#include "ui/buttons/QuibButton.h"

namespace quib {
namespace {

/// The interface as players have it, over a small battle.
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
        RunFrames(1);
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

TEST_F(BattleInterfaceTest, TheTurnEndsOnlyForWhoHoldsItsButtonLongEnough) {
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
    RunSeconds(0.44);
    EXPECT_NE(battle.CurrentPhase(), Phase::PlayerPlanification);
    EXPECT_FALSE(CanPress("End turn"));
    EXPECT_FALSE(CanPress("Main menu"));
    EXPECT_EQ(holds.heard, "begins fails begins fails begins succeeds ");
}

TEST_F(BattleInterfaceTest, ShowsWhatIsWantedAndWhatCanBeDone) {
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
    const ActionPatternType together = battle.heroes.PlayerCombination();
    Press("Combo");
    EXPECT_NE(battle.heroes.PlayerCombination(), together);

    BattleCommander& commander = *battle.Commander();
    commander.SetSelected(quib.Get());
    Press("Heroes/Switch");
    EXPECT_EQ(commander.Selected(), guest.Get());
    guest->SetLock(PlayerLocking::Selection);
    RunFrames(1);
    EXPECT_FALSE(CanPress("Heroes/Switch"));

    {
        const ActiveElements::Override bare(battle.activeElements, BattleUIElements::Reset);
        RunFrames(1);
        EXPECT_TRUE(Part("Take back").IsActive());
        EXPECT_FALSE(Part("Heroes").IsActive());
        EXPECT_FALSE(Part("End turn").IsActive());
    }
    RunFrames(1);
    EXPECT_TRUE(Part("Heroes").IsActive());
}

/// What was lost stays to be seen for a moment; what comes back is announced.
TEST_F(BattleInterfaceTest, TheBlanketIsWhatHitpointsAreLeft) {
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
    EXPECT_EQ(blanket.Position(), 1);

    hitpoints.Damage({.damage = 40});
    RunSeconds(0.4);
    EXPECT_FLOAT_EQ(blanket.Position(), 0.6f);
    EXPECT_EQ(trail.Position(), 1);
    RunSeconds(0.6);
    EXPECT_FLOAT_EQ(trail.Position(), 0.6f);

    hitpoints.Heal(20);
    RunSeconds(0.4);
    EXPECT_FLOAT_EQ(blanket.Position(), 0.6f);
    EXPECT_FLOAT_EQ(trail.Position(), 0.8f);
    RunSeconds(0.6);
    EXPECT_FLOAT_EQ(blanket.Position(), 0.8f);

    hitpoints.Damage({.damage = 30, .skipAnimations = true});
    EXPECT_FLOAT_EQ(blanket.Position(), 0.5f);
    EXPECT_FLOAT_EQ(trail.Position(), 0.5f);
}

TEST_F(BattleInterfaceTest, OnlyWhoIsHurtHasABar) {
    battle.Owner().Add<HitpointsBars>([](HitpointsBars& bars) {
        bars.bar = Assets::Get<Object>("interface/hitpoints-bar.json");
        bars.forHeroes = false;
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
    PlayerElement& hero = PlaceHero("Late", {5, 5}, guestProfile, {});
    EXPECT_FALSE(hero.Owner().Find("Hitpoints"));
}

}  // namespace
}  // namespace quib
