#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveFinalElement.h"
#include "battle/elements/switches/InvisibleSwitchElement.h"
#include "battle/hud/BattleInterfaceTest.h"
#include "battle/hud/objectives/UIObjectivesList.h"
#include "core/ui/UiPlaces.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Devices.h"
#include "engine/locales/Locales.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "input/InputManager.h"

namespace quib {
namespace {

/// Two things to do, and a reason to do more.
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

TEST_F(ObjectivesTest, TheBedIsBackInItsPlaceThoughTheScreenHasChangedUnderTheNote) {
    auto height = [&] { return UiRect::Of(Part("Heroes")).Bounds().min.y; };
    auto& note = *Part("Objectives").Get<UIObjectivesList>();
    auto& screen = world.Part<Screen>();
    note.ClickOnObjectiveList();
    RunSeconds(1);
    const float place = height();
    const glm::vec2 steps = GetScreenRect(UiRect::Of(Part("Heroes/Counters/Boot"))).min;
    Press("Objectives/Button");
    RunSeconds(1);
    EXPECT_GT(height(), place + 5) << "the note lies on it";
    EXPECT_EQ(GetScreenRect(UiRect::Of(Part("Heroes/Counters/Boot"))).min, steps) << "they covered the field";
    screen.SetPixels({640, 360});  // as small as a phone
    note.ClickOnObjectiveList();
    RunSeconds(1);
    screen.SetPixels({1280, 720});
    EXPECT_NEAR(height(), place, 0.1f);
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

}  // namespace
}  // namespace quib
