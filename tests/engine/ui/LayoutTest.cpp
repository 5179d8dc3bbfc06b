/*
 * Puts items into a container, lets rows, columns, grids and fitters arrange them, and compares
 * the resulting rectangles as text. Layout normally happens during a frame, so Lay runs one before
 * it measures; the last test asks for it directly instead. Changing a spacing, a size or an active
 * flag needs no further call, because the next frame takes it up.
 */
#include <cmath>

#include "engine/ui/LayoutElement.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/UiGrid.h"
#include "engine/ui/UiLine.h"
#include "engine/ui/UiTest.h"

namespace engine {
namespace {

/// A container from (100, 100) to (500, 400). Its children's places count from its upper left corner.
class LayoutTest : public UiTest {
protected:
    UiRect& AddItem(glm::vec2 size) {
        auto& rect = Object::Create("item", &container.Owner()).Add<UiRect>();
        rect.SetPlace(UiPlace::Center);
        rect.SetSizeDelta(size);
        return rect;
    }

    /// The children's places and sizes: "0,0 50x20  60,0 ..."
    std::string Lay() {
        RunFrames(1);
        std::string all;
        const Rect outer = container.Bounds();
        for (Object* child : container.Owner().Children()) {
            if (!child->IsActive()) continue;
            const Rect rect = child->Get<UiRect>()->Bounds();
            auto text = [](float number) { return std::to_string(int(std::round(number))); };
            // Heights grow upward on the canvas, so the distance from the top is the difference of
            // the upper edges.
            all += (all.empty() ? "" : "  ") + text(rect.min.x - outer.min.x) + "," +
                   text(outer.Max().y - rect.Max().y) + " " + text(rect.size.x) + "x" + text(rect.size.y);
        }
        return all;
    }

    UiRect& container = Place<UiGraphic>("container", {300, 250}, {400, 300}).Area();
};

TEST_F(LayoutTest, ARowKeepsTheSizesOfItsChildren) {
    auto& row = container.Owner().Add<UiRow>();
    row.SetSpacing(10);
    AddItem({50, 20});
    UiRect& hidden = AddItem({50, 20});
    AddItem({100, 40});
    hidden.Owner().SetActive(false);
    // The hidden item takes neither width nor spacing: the second visible one starts at 50 + 10.
    EXPECT_EQ(Lay(), "0,0 50x20  60,0 100x40");
    row.SetAlign(UiPlace::BottomRight);
    // The row is 160 wide, so it starts at 400 - 160 = 240, and each item stands on the lower edge
    // by its own height.
    EXPECT_EQ(Lay(), "240,280 50x20  300,260 100x40");
    hidden.Owner().SetActive(true);
    hidden.Owner().SetSiblingIndex(0);
    EXPECT_EQ(Lay(), "180,280 50x20  240,280 50x20  300,260 100x40");
}

TEST_F(LayoutTest, AColumnGivesItsChildrenTheirPreferredSizeAndSharesTheRest) {
    auto& column = container.Owner().Add<UiColumn>();
    // Left, bottom, right and top: the items start 20 from the left and 30 from the top, and 400 -
    // 40 = 360 is their width.
    column.SetPadding({20, 10, 20, 30});
    column.SetControl(true, true);
    column.SetExpand(true, false);
    auto& one = AddItem({}).Owner().Add<LayoutElement>();
    auto& other = AddItem({}).Owner().Add<LayoutElement>();
    one.SetPreferred(1, 60);
    other.SetPreferred(1, 40);
    EXPECT_EQ(Lay(), "20,30 360x60  20,90 360x40");
    column.SetExpand(true, true);
    // Of 300 - 40 = 260 in height, 100 are preferred. The other 160 are shared evenly, 80 for each
    // item.
    EXPECT_EQ(Lay(), "20,30 360x140  20,170 360x120");
    container.SetSizeDelta({200, 300});
    EXPECT_EQ(Lay(), "20,30 160x140  20,170 160x120");
    other.SetIgnoresLayout(true);
    // Only the first item is compared, as the column no longer places the other one.
    EXPECT_EQ(Lay().substr(0, 13), "20,30 160x260");
}

TEST_F(LayoutTest, WhenThereIsTooLittleRoomAllGiveWayDownToTheirLeast) {
    auto& row = container.Owner().Add<UiRow>();
    row.SetControl(true, false);
    for (float least : {100.0f, 300.0f}) {
        auto& element = AddItem({10, 10}).Owner().Add<LayoutElement>();
        element.SetPreferred(0, 400);
        element.SetMinimum(0, least);
    }
    container.SetSizeDelta({600, 300});
    // 800 are preferred, 400 are the least and 600 are there, so both items end halfway between
    // their two sizes: 100 + 150 and 300 + 50.
    EXPECT_EQ(Lay(), "0,0 250x10  250,0 350x10");
}

TEST_F(LayoutTest, AGridFillsItsRows) {
    container.Owner().Add<UiGrid>().SetCellSize({150, 100});
    for (int i = 0; i < 3; ++i)
        AddItem({});
    // Two cells of 150 fit into 400 but a third would need 450, so it starts the next row.
    EXPECT_EQ(Lay(), "0,0 150x100  150,0 150x100  0,100 150x100");
}

TEST_F(LayoutTest, AFitterFollowsItsContent) {
    container.Owner().Add<UiColumn>().SetSpacing(5);
    container.Owner().Add<SizeFitter>();
    AddItem({50, 20});
    UiRect& item = AddItem({80, 20});
    RunFrames(1);
    // As wide as the widest item, and as high as both with the spacing: 20 + 5 + 20.
    EXPECT_EQ(container.LocalRect().size, glm::vec2(80, 45));
    item.SetSizeDelta({30, 100});
    RunFrames(1);
    EXPECT_EQ(container.LocalRect().size, glm::vec2(50, 125));
}

TEST_F(LayoutTest, ALayoutInAnotherOneIsMeasuredFirstAndPlacedLast) {
    auto& column = container.Owner().Add<UiColumn>();
    column.SetControl(true, true);
    UiRect& rowRect = AddItem({});
    rowRect.Owner().Add<UiRow>().SetSpacing(10);
    auto add = [&](glm::vec2 size) -> UiRect& {
        auto& rect = Object::Create("cell", &rowRect.Owner()).Add<UiRect>();
        rect.SetPlace(UiPlace::Center);
        rect.SetSizeDelta(size);
        return rect;
    };
    add({50, 20});
    UiRect& last = add({50, 70});
    AddItem({}).Owner().Add<LayoutElement>().SetPreferred(1, 30);
    // The row's own size, 50 + 10 + 50 by 70, must be known before the column can place what
    // follows at 70. The element prefers no width and gets 0.
    EXPECT_EQ(Lay(), "0,0 110x70  0,70 0x30");
    EXPECT_EQ(last.Bounds().min.x, 160);
}

TEST_F(LayoutTest, CanBeDoneAtOnce) {
    container.Owner().Add<UiRow>().SetSpacing(10);
    AddItem({50, 20});
    UiRect& second = AddItem({50, 20});
    // No frame runs in this test, so the place below can come only from this call.
    world.Part<Layouts>().Rebuild();
    EXPECT_EQ(second.Bounds().min.x, 160);
}

}  // namespace
}  // namespace engine
