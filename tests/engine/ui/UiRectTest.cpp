/*
 * Checks how a UiRect gets its bounds from its place, position and size, and how these react to
 * changes of the parent, the transform and the lengths. Rects hang below a panel in the middle of
 * a canvas of 1280 x 720, so the panel's middle is (640, 360) and expected bounds can be worked
 * out by hand. Bounds are read with no frame in between, as they have to be right at once.
 */
#include "engine/data/Describe.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiTest.h"

namespace engine {
namespace {

/// Logs the sizes it is notified of.
class Resized : public UiComponent {
public:
    std::string sizes;

protected:
    // Adds an entry for each call, with the size cut to whole numbers. A notification too many
    // shows up as a repeated entry.
    void OnRectChanged() override {
        const glm::vec2 size = Area().LocalRect().size;
        sizes += std::to_string(int(size.x)) + "x" + std::to_string(int(size.y)) + " ";
    }

    BOOST_DESCRIBE_CLASS(Resized, (UiComponent), (), (), ())
};
REGISTER_COMPONENT(Resized)

class UiRectTest : public UiTest {
protected:
    // The rect keeps its default size of 100 x 100 until a test sets another, and it lies right at
    // its place in the parent.
    UiRect& AddRect(Object& parent, UiPlace place) {
        auto& rect = Object::Create("rect", &parent).Add<UiRect>();
        rect.SetPlace(place);
        return rect;
    }

    Object& panel = AddRect(canvas.Owner(), UiPlace::Center).Owner();
    UiRect& area = *panel.Get<UiRect>();
};

TEST_F(UiRectTest, LiesWhereItsPlaceSays) {
    area.SetSizeDelta({400, 200});  // covers (440, 260) to (840, 460)
    struct Case {
        UiPlace place;
        glm::vec2 position, size;
        Rect expected;  // in world units
    };
    // The size is added to what the place spans of the parent, and the position moves the point
    // that the place names. Fill with -40 gives 400 - 40 = 360, with 20 left free on both sides.
    // TopRight with (-20, -10) puts the upper right corner at (820, 450), so the lower left one is
    // at (720, 400).
    const Case cases[] = {
        {UiPlace::Fill, {0, 0}, {0, 0}, {{440, 260}, {400, 200}}},
        {UiPlace::Fill, {0, 0}, {-40, -20}, {{460, 270}, {360, 180}}},
        {UiPlace::Center, {10, 0}, {100, 50}, {{600, 335}, {100, 50}}},
        {UiPlace::TopRight, {-20, -10}, {100, 50}, {{720, 400}, {100, 50}}},
        {UiPlace::BottomLeft, {20, 10}, {100, 50}, {{460, 270}, {100, 50}}},
        {UiPlace::Left, {5, 0}, {100, 50}, {{445, 335}, {100, 50}}},
        {UiPlace::TopEdge, {0, 0}, {0, 50}, {{440, 410}, {400, 50}}},
        {UiPlace::RightEdge, {0, 0}, {30, -20}, {{810, 270}, {30, 180}}},
    };
    for (const Case& one : cases) {
        UiRect& rect = AddRect(panel, one.place);
        rect.SetAnchoredPosition(one.position);
        rect.SetSizeDelta(one.size);
        EXPECT_EQ(rect.Bounds(), one.expected) << int(one.place) << " at " << one.position.x;
    }
}

TEST_F(UiRectTest, ChildrenFollowAtOnceAndHearOfNewSizes) {
    UiRect& bar = AddRect(panel, UiPlace::TopEdge);
    bar.SetSizeDelta({-20, 30});
    // Both listeners are added after the bar got its size, so their logs start out empty.
    auto& icon = AddRect(bar.Owner(), UiPlace::Right).Owner().Add<Resized>();
    auto& filling = bar.Owner().Add<Resized>();

    area.SetSizeDelta({300, 200});
    // The panel now reaches from (490, 260) to (790, 460). The bar is 300 - 20 = 280 wide and
    // hangs from its upper edge.
    EXPECT_EQ(bar.Bounds(), (Rect{{500, 430}, {280, 30}}));
    EXPECT_EQ(filling.sizes, "280x30 ");
    EXPECT_EQ(icon.sizes, "") << "it was only moved";
    EXPECT_EQ(icon.Area().Corners()[2].x, 780);

    // Moves the panel without resizing it, so nothing may be added to the log.
    area.SetAnchoredPosition({5, 5});
    EXPECT_EQ(filling.sizes, "280x30 ");
}

TEST_F(UiRectTest, FollowsItsTransform) {
    UiRect& rect = AddRect(panel, UiPlace::TopLeft);
    // Setting the transform directly has to reach the anchored position, or the next layout would
    // undo the move. The depth of 3 has no counterpart in the rect and has to survive as well.
    panel.transform.SetLocalPosition({50, 0, 3});
    EXPECT_EQ(area.AnchoredPosition(), glm::vec2(50, 0));

    area.SetSizeDelta({200, 200});
    EXPECT_EQ(area.AnchoredPosition(), glm::vec2(50, 0)) << "a new size is no reason to go back";
    EXPECT_EQ(panel.transform.LocalPosition(), glm::vec3(50, 0, 3));
    // The panel's middle is at 690, so its left edge is at 590; its upper edge is at 460, and the
    // rect is 100 high.
    EXPECT_EQ(rect.Bounds().min, glm::vec2(590, 360));
}

TEST_F(UiRectTest, KeepsItsPositionInAnotherParentOrItsPlaceInTheWorld) {
    area.SetSizeDelta({400, 200});
    UiRect& one = AddRect(panel, UiPlace::TopRight);
    UiRect& other = AddRect(panel, UiPlace::TopRight);
    // Keeps the anchored position of (0, 0), so the rect jumps to the upper right corner of the
    // canvas.
    one.Owner().SetParent(&canvas.Owner());
    EXPECT_EQ(one.Bounds(), (Rect{{1180, 620}, {100, 100}}));
    const Rect before = other.Bounds();
    other.Owner().SetParent(&canvas.Owner(), KeepPlace::InWorld);
    EXPECT_EQ(other.Bounds(), before);
    // The upper right corner stays at (840, 460) and now counts from (1280, 720).
    EXPECT_EQ(other.AnchoredPosition(), glm::vec2(-440, -260));
}

TEST_F(UiRectTest, AFolderFillsItsParent) {
    area.SetSizeDelta({400, 200});
    // Has no UiRect of its own, and still its child lies in the panel's corner as if the folder
    // were as large as the panel.
    Object& folder = Object::Create("folder", &panel);
    EXPECT_EQ(AddRect(folder, UiPlace::TopRight).Bounds(), (Rect{{740, 360}, {100, 100}}));
}

TEST_F(UiRectTest, OffsetsAndLengthsDependOnNoAnchors) {
    area.SetSizeDelta({400, 200});
    for (UiPlace place : {UiPlace::Fill, UiPlace::Center, UiPlace::TopEdge}) {
        UiRect& rect = AddRect(panel, place);
        // The stored size differs by place: 120 is 120 - 400 = -280 for Fill, which spans the
        // panel's width, but 120 for Center. Axis 0 is the width, 1 the height.
        rect.SetLength(0, 120);
        rect.SetLength(1, 40);
        EXPECT_EQ(rect.LocalRect().size, glm::vec2(120, 40));
        const glm::vec2 min = rect.OffsetMin(), max = rect.OffsetMax();
        const Rect before = rect.Bounds();
        // Writing back the offsets just read must change nothing, whatever the anchors are.
        rect.SetOffsets(min, max);
        EXPECT_EQ(rect.Bounds(), before);
    }
}

}  // namespace
}  // namespace engine
