/*
 * Checks in which order a draw list puts out what was added, and what it joins into one batch.
 * Quads carry a number as their colour, and Drawn follows the sorted batches through indices and
 * vertices back to these numbers, so the tests see what would really be drawn. Layer, order, depth
 * and sequence decide in this order, and only among equals may quads be regrouped by texture.
 */
#include "engine/drawing/DrawList.h"

#include <gtest/gtest.h>
#include <algorithm>

#include <random>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

/// Adds small quads with a number as their colour, and reads the numbers back in drawing order.
class DrawListTest : public testing::Test {
protected:
    void Add(uint32_t number, const DrawOrder& order, const DrawStyle& style = {}) {
        // The order is a state of the list and holds for what is added afterwards, so it comes
        // before the quad.
        list.SetOrder(order);
        DrawVertex corner{{0, 0, 0}, {0, 0}, number};
        list.AddQuad(style, {corner, corner, corner, corner});
    }

    std::vector<uint32_t> Drawn() {
        std::vector<uint32_t> numbers;
        // A quad has two triangles and thus six indices, so every sixth leads to the next quad.
        // All its corners have the same colour, and any of them will do.
        for (const auto& batch : list.Sort())
            for (uint32_t i = 0; i < batch.indexCount; i += 6)
                numbers.push_back(list.Vertices()[list.Indices()[batch.firstIndex + i]].color);
        return numbers;
    }

    DrawList list;
    Texture one{{8, 8}}, other{{8, 8}};
};

TEST_F(DrawListTest, SortsByLayerThenOrderThenDepthThenSequence) {
    struct Case {
        DrawOrder behind, inFront;
    };
    for (const Case& pair :
         {Case{{-1, 9}, {0, -9}}, Case{{0, -40000}, {0, 40000}}, Case{{0, 0, -0.5f}, {0, 0, 0}},
          Case{{0, 0, -3}, {0, 0, -2.5f}}, Case{{0, 0, 1e-9f}, {0, 0, 7}}, Case{{0, 0, 2, 5}, {0, 0, 2, 6}},
          Case{{0, 1, 9, 9}, {0, 2, -9, -9}}}) {
        list.Start({});
        // Added in the wrong order and with different textures, so that a pair can't come out
        // right merely by the order of adding.
        Add(2, pair.inFront, {&one});
        Add(1, pair.behind, {&other});
        EXPECT_EQ(Drawn(), (std::vector<uint32_t>{1, 2})) << pair.inFront.layer << ", " << pair.inFront.order;
    }
}

TEST_F(DrawListTest, DrawsEqualsOfOneTextureAtOnceAndInTheOrderInWhichTheyCame) {
    for (uint32_t i = 0; i < 6; ++i)
        Add(i, {}, {i % 2 ? &one : &other});
    // Odd numbers use one texture and even ones the other. Within each, the order of adding is
    // kept.
    EXPECT_EQ(Drawn(), (std::vector<uint32_t>{1, 3, 5, 0, 2, 4}));
    EXPECT_EQ(list.Sort().size(), 2u);
}

TEST_F(DrawListTest, GoesAboveAllThatHasItsOrder) {
    Add(1, {0, 5, 0, 40}, {&one});
    Add(2, {0, 5}, {&one});
    // The highest sequence used with this order is 40, though the last quad had 0. Going up from 0
    // to 1 would leave the third quad below the first.
    list.AdvanceSequence();
    Add(3, list.Order(), {&other});
    Add(4, {0, 6}, {&other});
    EXPECT_EQ(Drawn(), (std::vector<uint32_t>{2, 1, 3, 4}));
}

TEST_F(DrawListTest, KeepsClippedThingsApart) {
    // The second clip is another object with equal values, so clips must be compared by value:
    // both quads share a batch of 2 * 6 = 12 indices.
    Rect clip{{0, 0}, {1, 1}}, same = clip, wider{{0, 0}, {2, 1}};
    Add(1, {0, 1}, {&one, nullptr, &clip});
    Add(2, {0, 2}, {&one, nullptr, &same});
    Add(3, {0, 3}, {&one, nullptr, &wider});
    Add(4, {0, 4}, {&one});
    const auto& batches = list.Sort();
    ASSERT_EQ(batches.size(), 3u);
    EXPECT_EQ(batches[0].indexCount, 12u);
    EXPECT_EQ(batches[1].clip, wider);
    EXPECT_FALSE(batches[2].isClipped);
}

TEST_F(DrawListTest, PutsTrianglesBetweenQuads) {
    DrawVertex corner{{0, 0, 0}, {0, 0}, 7};
    DrawVertex corners[] = {corner, corner, corner, corner, corner};
    // These count from the first of the five corners. The quad has already taken the vertices 0 to
    // 3, so 0, 1, 4 become 4, 5, 8 in the list. The lower order then puts them before the quad.
    uint16_t indices[] = {0, 1, 4, 4, 1, 2};
    Add(1, {0, 1}, {&one});
    list.SetOrder({0, 0});
    list.AddTriangles({&one}, corners, indices);
    ASSERT_EQ(list.Sort().size(), 1u);
    EXPECT_EQ(list.Indices(), (std::vector<uint32_t>{4, 5, 8, 8, 5, 6, 0, 1, 2, 0, 2, 3}));
}

TEST_F(DrawListTest, SortsManyLikeAPlainSort) {
    // The fixed seed gives the same numbers in every run, so a failure can be repeated.
    std::mt19937 random(1);
    std::vector<std::pair<std::tuple<int, int, float, int>, uint32_t>> expected;
    for (uint32_t i = 0; i < 5000; ++i) {
        DrawOrder order{int(random() % 5) - 2, int(random()), float(int(random() % 2000) - 1000) / 7,
                        int(random() % 9) - 4};
        // The index comes last and settles ties by the order of adding. The list might group
        // equals by texture instead, but orders from the whole range of int make such ties very
        // unlikely.
        expected.push_back({{order.layer, order.order, order.depth, order.sequence}, i});
        Add(i, order, {random() % 2 ? &one : &other});
    }
    std::sort(expected.begin(), expected.end());
    std::vector<uint32_t> drawn = Drawn();
    ASSERT_EQ(drawn.size(), expected.size());
    for (size_t i = 0; i < drawn.size(); ++i)
        ASSERT_EQ(drawn[i], expected[i].second) << "at " << i;
}

}  // namespace
}  // namespace engine
