/*
 * Marks cells through the marks of a moving element and checks both sides of each mark: the entry
 * that the cell lists and the object that is seen. The fixture builds the template by hand, with a
 * part that flips and a renderer that takes the colour, and the tests look at the copies made from
 * it. They also pin how tags select marks, how released objects are used again, and that marks
 * don't outlast their element's stay on the grid.
 */
#include "battle/grid/field/ElementMarks.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/GridMark.h"
#include "battle/grid/field/GridSorted.h"
#include "engine/TestListener.h"

namespace quib {
namespace {

class ElementMarksTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        painted = &Object::Create("mark");
        // The template itself stays inactive, while the marks made from it are expected to be
        // active.
        painted->SetActive(false);
        painted->Add<GridSorted>();
        auto& part = painted->Add<GridMark>().rotate.emplace_back();
        part.directionMode = GridMark::Mode::FlipX;
        // This target and the renderer below belong to the template. In a mark they have to lead
        // to the mark's own parts, because the tests read scale and colour from the copy.
        part.target = painted;
        painted->Get<GridMark>()->colorize = {&painted->Add<SpriteRenderer>()};
        element = &Place<MovingElement>({0, 0});
    }

    Object* Mark(glm::ivec2 coords, MarkTag tag) { return element->marks.MarkCell(coords, {*painted, tag}); }
    size_t Count(MarkTag tag) { return element->marks.EnumerateMarks(tag).size(); }

    Object* painted = nullptr;
    MovingElement* element = nullptr;
};

TEST_F(ElementMarksTest, HolesAreMarkedOnlyOnRequest) {
    At({1, 1}).enabled = false;
    EXPECT_EQ(Mark({1, 1}, MarkTag::Attack), nullptr);
    // A place outside the grid is treated like a disabled cell: there is no mark and no exception.
    EXPECT_EQ(Mark({-1, 0}, MarkTag::Attack), nullptr);
    EXPECT_TRUE(element->marks.MarkCellWithDisabled({1, 1}, {*painted}));
    // The marking gives no colour, so this is the default one.
    EXPECT_EQ(At({1, 1}).Marks().front()->color, (Color{1, 0, 1, 1}));
    EXPECT_EQ(At({1, 1}).Marks().front()->element, element);
}

TEST_F(ElementMarksTest, MarksAreUsedAgain) {
    Mark({1, 1}, MarkTag::Attack);
    Object* middle = Mark({2, 1}, MarkTag::Attack);
    Mark({3, 1}, MarkTag::Attack);
    // The tag has to match, so an Attack mark survives a removal meant for Movement. MarkTag::None
    // matches here whatever the mark's tag is, unlike in ClearMarks.
    element->marks.RemoveMark({2, 1}, MarkTag::Movement);
    EXPECT_TRUE(middle->IsActive());
    element->marks.RemoveMark({2, 1}, MarkTag::None);
    EXPECT_FALSE(middle->IsActive());
    EXPECT_TRUE(At({2, 1}).Marks().empty());

    // The released object comes back for the next mark, so its place, tag and colour must all be
    // set anew. A leftover from [Cell 2x1] would show in the checks below.
    EXPECT_EQ(element->marks.MarkCell({4, 4}, {*painted, MarkTag::Movement, Color{0, 1, 0, 1}}), middle);
    EXPECT_TRUE(middle->IsActive());
    EXPECT_EQ(middle->transform.LocalPosition(), grid->LocalPointForCell({4, 4}));
    EXPECT_EQ(At({4, 4}).Marks().front()->tag, MarkTag::Movement);
    EXPECT_EQ(At({4, 4}).Marks().front()->color, (Color{0, 1, 0, 1}));
    EXPECT_EQ(middle->Get<SpriteRenderer>()->color, (Color{0, 1, 0, 1})) << "and is seen in it";
    EXPECT_EQ(Count(MarkTag::Attack), 2u);
}

TEST_F(ElementMarksTest, MarksPointToWhereTheirElementLooksOrTheyAreTold) {
    element->SetDirection({0, 1});
    // With no direction of its own a mark follows the element, and looking along {0, 1} flips it
    // to -1. The direction {1, 0} in the next marking takes precedence and gives 1.
    EXPECT_EQ(Mark({1, 1}, MarkTag::Attack)->transform.LocalScale().x, -1);
    const Marking sideways{.mark = *painted, .direction = {1, 0}};
    EXPECT_EQ(element->marks.MarkCell({1, 1}, sideways)->transform.LocalScale().x, 1);
}

TEST_F(ElementMarksTest, ClearingMeansTheTagExactly) {
    std::vector<MarkTag> tags;
    const TestListener listener(element->OnClearMarks, [&](MarkTag tag) { tags.push_back(tag); });
    for (const MarkTag tag : {MarkTag::None, MarkTag::Movement, MarkTag::Attack, MarkTag::Attack})
        Mark({1, int(tag)}, tag);
    element->marks.ClearMarks(MarkTag::None);
    EXPECT_EQ(Count(MarkTag::None), 0u);
    EXPECT_EQ(Count(MarkTag::Attack), 2u);
    element->marks.ClearMarks(MarkTag::Attack);
    EXPECT_EQ(Count(MarkTag::Attack), 0u);
    EXPECT_EQ(Count(MarkTag::Movement), 1u);
    // Without an argument marks of other tags go too, here the Movement one. Listeners are told
    // None in both cases, so they can't tell the two calls apart.
    element->marks.ClearMarks();
    EXPECT_EQ(Count(MarkTag::Movement), 0u);
    EXPECT_EQ(tags, (std::vector{MarkTag::None, MarkTag::Attack, MarkTag::None}));
}

TEST_F(ElementMarksTest, MarksGoWithTheirElement) {
    const Ref<Object> first = Mark({1, 1}, MarkTag::Attack);
    const Ref<Object> unused = Mark({2, 1}, MarkTag::Attack);
    // A released mark is hidden but kept for later use, so it too has to be destroyed when the
    // element leaves.
    element->marks.RemoveMark(*unused);
    At({0, 0}).RemoveElement(*element);
    EXPECT_TRUE(At({1, 1}).Marks().empty());
    RunFrames(1);
    EXPECT_FALSE(first);
    EXPECT_FALSE(unused);
    At({0, 0}).AddElement(*element);
    EXPECT_TRUE(Mark({1, 1}, MarkTag::Attack));

    At({0, 0}).RemoveElement(*element);
    // This mark is made while the element is off the grid, so leaving can't clean it up.
    // Destroying the element has to.
    const Ref<Object> late = element->marks.MarkCell(At({1, 1}), {*painted});
    element->Owner().Destroy();
    RunFrames(1);
    EXPECT_FALSE(late);
}

}  // namespace
}  // namespace quib
