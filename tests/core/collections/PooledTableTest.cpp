#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "core/collections/PooledDictionary.h"
#include "core/collections/PooledList.h"

namespace quib {
namespace {

TEST(PooledTableTest, IsWalkedInTheOrderOfItsKeysComing) {
    PooledDictionary<std::string, int> map;
    EXPECT_FALSE(map.contains("b"));
    map["b"] = 1;
    int& first = map["b"];
    for (int i = 0; i < 1000; ++i)
        map[std::to_string(i)] = i;
    first = 7;  // references stay valid
    EXPECT_EQ(map.size(), 1001);
    EXPECT_TRUE(map.erase("500"));
    EXPECT_FALSE(map.erase("500"));
    map["500"] = -1;

    int expected = 0;
    for (auto& [key, value] : map) {
        if (key == "b") {
            EXPECT_EQ(value, 7);
        } else if (expected < 1000) {
            EXPECT_EQ(key, std::to_string(expected));
            if (++expected == 500) ++expected;
        } else {
            EXPECT_EQ(key + std::to_string(value), "500-1");
        }
    }
    for (int i = 0; i < 1000; ++i)
        ASSERT_EQ(map.find(std::to_string(i))->second, i == 500 ? -1 : i);
}

TEST(PooledTableTest, MayGrowWhileItIsWalked) {
    PooledDictionary<int, int> map;
    map[1] = 1;
    map[2] = 2;
    int sum = 0;
    for (auto& [key, value] : map) {
        for (int i = 0; i < 100; ++i)
            map[key * 1000 + i];
        sum += value;
    }
    EXPECT_EQ(sum, 3);
}

TEST(PooledTableTest, TheNextOneIsEmptyAndReusesTheMemory) {
    auto held = std::make_shared<int>(1);
    const void* memory;
    {
        PooledDictionary<int, std::shared_ptr<int>> map;
        memory = &(map[5] = held);
    }
    EXPECT_EQ(held.use_count(), 1);
    PooledDictionary<int, std::shared_ptr<int>> map;
    EXPECT_FALSE(map.contains(5));
    EXPECT_EQ(&map[8], memory);
}

}  // namespace
}  // namespace quib
