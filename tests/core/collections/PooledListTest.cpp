#include "core/collections/PooledList.h"

#include <gtest/gtest.h>

#include <memory>

namespace quib {
namespace {

TEST(PooledListTest, UsesTheLargestMemoryThatIsFree) {
    struct Cell {};  // a separate type has a separate pool
    const Cell* large;
    {
        PooledList<Cell> first, second, third;
        first.reserve(16);
        second.reserve(64);
        third.reserve(4);
        large = second.data();
    }
    PooledList<Cell> again;
    EXPECT_EQ(again.data(), large);
    EXPECT_TRUE(again.empty());
    PooledList<Cell> next;
    EXPECT_EQ(next.capacity(), 16);
}

TEST(PooledListTest, AKnownSizeTakesTheSmallestThatFits) {
    struct Cell {};
    {
        PooledList<Cell> first, second, third;
        first.reserve(16);
        second.reserve(64);
        third.reserve(4);
    }
    const auto ten = PooledList<Cell>::Get(10), hundred = PooledList<Cell>::Get(100);
    EXPECT_EQ(ten.capacity(), 16);
    EXPECT_EQ(hundred.capacity(), 100);
    EXPECT_EQ(PooledList<Cell>().capacity(), 64);
}

TEST(PooledListTest, TheMemoryHasOneOwner) {
    struct Cell {};
    const Cell* memory;
    {
        PooledList<Cell> first;
        first.emplace_back();
        memory = first.data();
        PooledList<Cell> handedOver;
        handedOver = std::move(first);
        EXPECT_EQ(handedOver.data(), memory);
    }
    PooledList<Cell> one, other;
    EXPECT_EQ(one.data(), memory);
    EXPECT_EQ(other.capacity(), 0);
}

TEST(PooledListTest, ReleasesItsItems) {
    auto thing = std::make_shared<int>(1);
    {
        ToPooledList(std::vector{thing, thing});
    }
    EXPECT_EQ(thing.use_count(), 1);
}

TEST(PooledListTest, ACopyIsWalkedAsItWas) {
    std::vector<int> numbers = {1, 2, 3};
    std::vector<int> walked;
    for (int number : EnumeratePooledCopy(numbers)) {
        walked.push_back(number);
        numbers.clear();
        numbers.resize(100);
    }
    EXPECT_EQ(walked, (std::vector{1, 2, 3}));
}

}  // namespace
}  // namespace quib
