#include <glm/geometric.hpp>

#include "battle/flow/HeroTest.h"
#include "battle/hud/markers/UIPlayerPathLine.h"
#include "battle/hud/markers/UIPlayerSelection.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/objects/Copy.h"

namespace quib {
namespace {

using State = UIPlayerSelection::State;

struct Mud : CellElement {
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override { return {.step = 2}; }

    BOOST_DESCRIBE_CLASS(Mud, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Mud)

/// The game's own displays for the plans of both heroes.
class PlanDisplaysTest : public HeroTest {
protected:
    void SetUp() override {
        world.assets.SetFolder("content");
        HeroTest::SetUp();
        quibSelection = &Show<UIPlayerSelection>("interface/selection.json", *quib);
        guestSelection = &Show<UIPlayerSelection>("interface/selection.json", *guest);
        quibPath = &Show<UIPlayerPathLine>("interface/path-line.json", *quib);
        battle.Commander()->SetSelected(guest.Get());
        battle.Commander()->SetSelected(quib.Get());
    }

    template <class Display>
    Display& Show(const char* file, PlayerElement& hero) {
        Object& shown = Copy(*Assets::Get<Object>(file), [&](Object& copy) {
            copy.SetParent(&grid->Owner());
            copy.Get<Display>()->SetPlayer(hero);
        });
        return *shown.Get<Display>();
    }

    /// The marks on Quib's path, by text and template.
    std::vector<std::string> Marks() const {
        std::vector<std::string> names;
        for (const Ref<CellMark>& mark : quib->marks.EnumerateMarks(MarkTag::Movement))
            names.push_back(mark->cell->Text() + mark->root->Name());
        std::ranges::sort(names);
        return names;
    }

    Ref<UIPlayerSelection> quibSelection, guestSelection;
    Ref<UIPlayerPathLine> quibPath;
};

TEST_F(PlanDisplaysTest, TheSelectionShowsTurningAndWalking) {
    EXPECT_EQ(quibSelection->CurrentState(), State::Selected);
    EXPECT_EQ(guestSelection->CurrentState(), State::NotSelected);
    quib->plan.SetMode(PlanningMode::Direction);
    EXPECT_EQ(quibSelection->CurrentState(), State::Rotation);
    EXPECT_TRUE(quibSelection->Owner().Find("Ground/Fill")->IsActive());
    quib->plan.SetDirection({0, -1});
    RunFrames(1);
    EXPECT_TRUE(quibSelection->Owner().Find("Ways/Down chosen")->IsActiveInTree());
    EXPECT_FALSE(quibSelection->Owner().Find("Ways/Down")->IsActive());
    EXPECT_TRUE(quibSelection->Owner().Find("Ways/Up")->IsActive());
    quib->plan.SetMode(PlanningMode::None);
    Plan(*quib, {{1, 0}, {1, 0}});
    EXPECT_FALSE(quibSelection->Owner().Find("Ground/Fill")->IsActive());
    const glm::vec3 place = quibSelection->Owner().transform.WorldPosition();
    EXPECT_NEAR(glm::distance(place, grid->WorldPointForCell({4, 2})), 0, 1e-4) << "where he will stand";

    battle.Commander()->SetSelected(guest.Get());
    EXPECT_EQ(quibSelection->CurrentState(), State::NotSelected);
    battle.EndPlayerMovement();
    RunFrames(1);
    EXPECT_EQ(quibSelection->CurrentState(), State::NotSelectable);
    EXPECT_EQ(guestSelection->CurrentState(), State::NotSelectable);
    EndTurn();
    EXPECT_EQ(quibSelection->CurrentState(), State::NotSelected) << "he can be chosen again";
    EXPECT_EQ(guestSelection->CurrentState(), State::NotSelected);
}

TEST_F(PlanDisplaysTest, AHeroLeftInAHurryDoesntLookSelected) {
    quib->gamepad.OnRotate({0, -1});
    quib->gamepad.OnRotateEnd();
    RunSeconds(0.2);
    quib->gamepad.OnMove({1, 0});
    quib->gamepad.OnMoveEnd();
    battle.Commander()->SetSelected(guest.Get());
    RunSeconds(1);
    EXPECT_EQ(quibSelection->CurrentState(), State::NotSelected);
    EXPECT_EQ(guestSelection->CurrentState(), State::Selected);
}

TEST_F(PlanDisplaysTest, TheSelectionTurnsWithAHeroWhoNoLongerJoinsTheOther) {
    const Transform& pointer = quibSelection->Owner().Find("Ground/Current")->transform;
    auto shown = [&] { return pointer.ToWorld({0, 1, 0}) - pointer.WorldPosition(); };
    Plan(*quib, {{1, 0}});
    const glm::vec3 right = shown();
    quib->ResetMovement();
    At({4, 2}).AddElement(*guest);
    Plan(*quib, {{1, 0}});
    ASSERT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(0, 1)) << "as the guest looks";
    EXPECT_GT(glm::distance(shown(), right), 0.1f);
    battle.heroes.ToggleCombo();
    ASSERT_EQ(quib->GhostOrOwnDirection(), glm::ivec2(1, 0));
    EXPECT_NEAR(glm::distance(shown(), right), 0, 1e-4);
}

TEST_F(PlanDisplaysTest, ThePathHasALineAndMarksThatTellTheReserve) {
    const auto* line = quibPath->Get<LineRenderer>();
    Plan(*quib, {{1, 0}, {1, 0}, {1, 0}, {1, 0}});
    EXPECT_EQ(line->points.size(), 5u);
    ASSERT_EQ(Marks().size(), 4u);
    const float width = line->widthMultiplier;
    const auto marks = Marks();
    EXPECT_EQ(std::ranges::count_if(marks, [](auto& one) { return one.find("Reserve") != one.npos; }), 1);

    battle.Commander()->SetSelected(guest.Get());
    EXPECT_LT(line->widthMultiplier, width);
    for (const std::string& mark : Marks())
        EXPECT_NE(mark.find("Other"), mark.npos) << mark;

    quib->ResetMovement();
    EXPECT_TRUE(line->points.empty());
    EXPECT_TRUE(Marks().empty());
}

TEST_F(PlanDisplaysTest, MarksTellTheReserveEvenAfterTheOtherHeroWasSelected) {
    Place<Mud>({3, 2});
    Plan(*quib, {{1, 0}, {1, 0}, {1, 0}});
    const auto marks = Marks();
    ASSERT_EQ(std::ranges::count_if(marks, [](auto& one) { return one.find("Reserve") != one.npos; }), 1);
    battle.Commander()->SetSelected(guest.Get());
    battle.Commander()->SetSelected(quib.Get());
    for (const std::string& mark : marks)
        EXPECT_EQ(std::ranges::count(Marks(), mark), 1) << mark;
}

TEST_F(PlanDisplaysTest, AHeroWhoStepsBackLeavesNoMark) {
    Plan(*quib, {{1, 0}});
    battle.Commander()->SetSelected(guest.Get());
    battle.Commander()->SetSelected(quib.Get());
    Plan(*quib, {{-1, 0}});
    EXPECT_EQ(quib->plan.PathLength(), 1);
    EXPECT_TRUE(Marks().empty());
}

}  // namespace
}  // namespace quib
