#include "battle/flow/input/BattleInputManager.h"
#include "battle/hud/BattleInterfaceTest.h"
#include "battle/hud/Heads.h"
#include "battle/hud/buttons/UIEndTurnButton.h"
#include "engine/data/Assets.h"
#include "engine/input/Devices.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "presentation/audio/Sound.h"

namespace quib {
namespace {

using BattleButtonTest = BattleInterfaceTest;

struct Holds : Tracked {
    explicit Holds(BattleInputManager& input) {
        input.OnConfirmHoldBegin.Subscribe(this, &Holds::Began);
        input.OnConfirmHoldEnd.Subscribe(this, &Holds::Ended);
    }
    void Began(float) { heard += "begins "; }
    void Ended(bool success) { heard += success ? "succeeds " : "fails "; }
    std::string heard;
};

TEST_F(BattleButtonTest, TheTurnOnlyEndsAfterALongPress) {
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
    PointerEvent finger;
    finger.pointer = 0;
    button.OnPointerDown(finger);
    button.OnPointerExit({});
    RunSeconds(0.44);
    EXPECT_NE(battle.CurrentPhase(), Phase::PlayerPlanification) << "only the resting mouse has left it";
    EXPECT_FALSE(CanPress("End turn"));
    EXPECT_FALSE(CanPress("Main menu"));
    EXPECT_EQ(holds.heard, "begins fails begins fails begins fails begins succeeds ");
}

TEST_F(BattleButtonTest, ButtonsWorkExactlyWhenTheyCanBeUsed) {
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

TEST_F(BattleButtonTest, TheHeadsOnTheButtonForTheTurnAreOfThoseWhoWillAct) {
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

TEST_F(BattleButtonTest, TheMenuWaitsUntilThePlayerPlansAgain) {
    EXPECT_FALSE(input->PerformMenuAction()) << "it opens";
    battle.EndPlayerMovement();
    for (int i = 0; i < 1000 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i) {
        ASSERT_TRUE(input->PerformMenuAction()) << "in phase " << int(battle.CurrentPhase());
        RunFrames(1);
    }
    EXPECT_FALSE(input->PerformMenuAction());
    battle.SetCurrentPhase(Phase::Enemies);
    RunSeconds(1);
    EXPECT_FALSE(Part("Heroes/Counters/Boot").IsActive()) << "there are no steps to be counted either";
}

TEST_F(BattleButtonTest, DisabledButtonsSayWhy) {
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

TEST_F(BattleButtonTest, StarsAreOnlyMissedForAJointAttackThatTakesThem) {
    quib->GetBuff<SpecialAttackBuff>()->SetCharge(0);
    At({2, 1}).AddElement(*guest);
    for (const auto& [direction, reason] :
         {std::pair(glm::ivec2(0, -1), "Not enough stars yet"), {{1, 0}, "Not yet"}}) {
        quib->gamepad.OnRotate(direction);
        quib->plan.Stop();
        ASSERT_FALSE(battle.heroes.CanToggleCombo()) << "turning joins nobody";
        battle.activeElements.OnTriggered(BattleUIElements::SwitchCombo);
        EXPECT_EQ(Part("Refusals/Label/Text").Get<UiText>()->Text(), reason);
    }
}

TEST_F(BattleButtonTest, AReasonCoversNoOtherButton) {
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

TEST_F(BattleButtonTest, AReasonLeavesWhenThePlayerTouchesTheField) {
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

TEST_F(BattleButtonTest, AReasonLeavesWhenItHoldsNoLonger) {
    battle.SetCurrentPhase(Phase::PlayerResolution);
    auto isThereIn = [&](Phase phase) {
        battle.activeElements.OnTriggered(BattleUIElements::MainMenu);
        battle.SetCurrentPhase(phase);
        RunSeconds(0.5);
        return Part("Refusals/Label").IsActive();
    };
    EXPECT_FALSE(isThereIn(Phase::Traps)) << "the heroes have stopped";
    EXPECT_TRUE(isThereIn(Phase::Enemies)) << "they are still hiding";
    EXPECT_FALSE(isThereIn(Phase::PlayerPlanification));
}

TEST_F(BattleButtonTest, WhereTheHeroesCanLeaveThereIsAButtonForIt) {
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

TEST_F(BattleButtonTest, TakingBackAndTheEndOfATurnAreHeardAlsoByKey) {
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

}  // namespace
}  // namespace quib
