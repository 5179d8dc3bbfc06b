#include "battle/grid/view/GridView.h"

#include <gtest/gtest.h>

#include <vector>

namespace quib {
namespace {

TEST(GridViewTest, ACellIsAsLargeAsItsPicture) {
    const GridView view({3, 2}, GridView::pictureCellSize, 45);
    const glm::vec2 right = view.LocalPointForCell({1, 0}), up = view.LocalPointForCell({0, 1});
    EXPECT_NEAR(right.x, 1.28f, 1e-5f);
    EXPECT_NEAR(right.y, -0.905f, 1e-3f);
    EXPECT_NEAR(up.x, 1.28f, 1e-5f);
    EXPECT_NEAR(up.y, 0.905f, 1e-3f);
}

TEST(GridViewTest, FindsTheCellUnderAPlace) {
    for (float tilt : {30.0f, 45.0f, 90.0f}) {
        const GridView view({5, 5}, 2, tilt);
        EXPECT_EQ(view.CoordsForLocalPoint(view.TransformPoint({7.9f, 3.1f})), glm::ivec2(4, 2));
    }
    const GridView view({5, 5}, 2, 45);
    EXPECT_EQ(view.CoordsForPoint({-1, 0}), glm::ivec2(0, 0));  // the edge belongs to the cell
    EXPECT_EQ(view.CoordsForPoint({-1.02f, 0}), glm::ivec2(-1, 0));
}

/// For all field shapes: each cell appears once, row by row on the screen.
TEST(GridViewTest, DrawsFromBackToFront) {
    for (glm::ivec2 size : {glm::ivec2(3, 2), {2, 3}, {1, 4}, {4, 1}, {5, 5}, {7, 3}}) {
        const GridView view(size, 1, 45);
        int expected = 0;
        for (int diagonal = 1 - size.y; diagonal < size.x; ++diagonal)
            for (int x = std::max(diagonal, 0); x < size.x && x - diagonal < size.y; ++x)
                EXPECT_EQ(view.SortingOrderForCell({x, x - diagonal}), 5 * expected++ + 2)
                    << size.x << "x" << size.y;
        EXPECT_EQ(expected, size.x * size.y);
    }
}

TEST(GridViewTest, ElementsBeyondTheFieldAreBehindOrInFrontOfIt) {
    const GridView view({5, 4}, 1, 45);
    EXPECT_EQ(view.SortingOrderForCell({3, -1}), 32767);
    EXPECT_EQ(view.SortingOrderForCell({-1, 3}), -1);
    EXPECT_EQ(view.SortingOrderForCell({0, 4}), -1);
    EXPECT_EQ(view.SortingOrderForCell({1, 1}, GridSorting::Grid, 3), view.SortingOrderForCell({1, 1}) + 2);
}

}  // namespace
}  // namespace quib
