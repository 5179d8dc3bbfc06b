/*
 * Checks random picks in two ways: by counting results over thousands of runs, and by counting how
 * many numbers each pick draws from the world's generator. The second matters because a changed
 * number of draws shifts all later random results, even if the pick itself is as fair as before.
 */
#include "core/random/Picks.h"

#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/EngineTest.h"

namespace quib {
namespace {

struct Item {
    // RandomWeightedElement asks each element for its Probability. The weights need not add up to
    // 1.
    float weight;
    float Probability() const { return weight; }
};

class PicksTest : public EngineTest {
protected:
    /// How many numbers have been drawn from the generator since the last call.
    int TakeDraws() {
        // Repeats the sequence from its start until the world's next number turns up, and the
        // numbers before it are those drawn. This works only if the world's generator was seeded
        // with 0, like a new Random, before the draws to count.
        Random counter;
        int draws = 0;
        const float next = world.random.Value();
        while (counter.Value() != next)
            ++draws;
        // Looking at the next number used it up, so the sequence starts over for the next count.
        world.random.Seed(0);
        return draws;
    }
};

TEST_F(PicksTest, ShufflesIntoAllOrdersEquallyOften) {
    std::map<std::string, int> orders;
    for (int i = 0; i < 6000; ++i) {
        std::string letters = "abc";
        Shuffle(letters);
        ++orders[letters];
    }
    ASSERT_EQ(orders.size(), 6);
    // Three letters have 3! = 6 orders, so each is due 1000 times. The tolerance is about five
    // standard deviations.
    for (const auto& [order, count] : orders)
        EXPECT_NEAR(count, 1000, 150) << order;
}

TEST_F(PicksTest, PicksByWeight) {
    const std::vector<Item> items = {{1}, {0}, {3}};
    std::map<const Item*, int> picked;
    for (int i = 0; i < 4000; ++i)
        ++picked[RandomWeightedElement(items)];
    // The weights add up to 4, so the first element is due a quarter of 4000 picks, and a weight
    // of 0 is never picked.
    EXPECT_NEAR(picked[&items[0]], 1000, 150);
    EXPECT_EQ(picked[&items[1]], 0);
    EXPECT_NEAR(picked[&items[2]], 3000, 150);

    const std::array<Item, 2> weightless{};
    EXPECT_EQ(RandomWeightedElement(weightless), nullptr);
}

TEST_F(PicksTest, DrawsAsOftenAsRecordedGamesExpect) {
    std::vector<int> numbers = {1, 2, 3, 4, 5};
    std::vector<Item> items = {{1}, {2}};
    world.random.Seed(0);
    Shuffle(numbers);
    // Five elements need four draws, as the last one has no choice left.
    EXPECT_EQ(TakeDraws(), 4);
    RandomElement(numbers);
    EXPECT_EQ(TakeDraws(), 1);
    EXPECT_EQ(RandomElement(numbers, [](int) { return false; }), nullptr);
    // With no match it gives up with null, after 101 draws. That number is part of what recordings
    // rely on.
    EXPECT_EQ(TakeDraws(), 101);
    RandomWeightedElement(items);
    EXPECT_EQ(TakeDraws(), 1);
}

TEST_F(PicksTest, PicksOnlyMatchingElementsAndThrowsIfEmpty) {
    std::vector<int> numbers = {1, 2, 3, 4};
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(*RandomElement(numbers, [](int number) { return number == 3; }), 3);
    numbers.clear();
    // An empty container throws, whereas a filled one without a match gives null.
    EXPECT_THROW(RandomElement(numbers), std::out_of_range);
}

}  // namespace
}  // namespace quib
