/*
 * Checks a dictionary that remembers the order in which its keys were added, once through its JSON
 * form and once in memory. Nested dictionaries must come out of FromJson and ToJson as the same
 * text, and entries must stay at their address while others come and go.
 */
#include "engine/fields/StoredDictionary.h"

#include "engine/EngineTest.h"
#include "engine/data/Record.h"

namespace engine {
namespace {

enum class Rooms { Cellar = 1, Attic = 2 };
BOOST_DESCRIBE_ENUM(Rooms, Cellar, Attic)

struct Save {
    StoredDictionary<std::string, StoredDictionary<Rooms, int>> stars;
    BOOST_DESCRIBE_CLASS(Save, (), (stars), (), ())
};

class StoredDictionaryTest : public EngineTest {};

// Existing saved games use exactly this format.
TEST_F(StoredDictionaryTest, KeepsTheFormOfSavedGames) {
    // Neither "b", "a" nor 2, 1 is in sorted order, so a dictionary that sorted its keys would
    // write another text.
    const std::string saved =
        R"({"stars":{"serializedData":[{"key":"b","value":{"serializedData":[{"key":2,"value":3},)"
        R"({"key":1,"value":0}]}},{"key":"a","value":{"serializedData":[]}}]}})";
    Save save;
    ASSERT_TRUE(FromJson(save, saved, "save"));
    EXPECT_EQ(save.stars["b"][Rooms::Attic], 3);
    EXPECT_EQ(ToJson(save), saved);

    save.stars.Remove("b");
    save.stars["c"];
    EXPECT_EQ(ToJson(save), R"({"stars":{"serializedData":[{"key":"a","value":{"serializedData":[]}},)"
                            R"({"key":"c","value":{"serializedData":[]}}]}})");
}

TEST_F(StoredDictionaryTest, KeepsTheOrderOfItsKeysAndItsEntriesInPlace) {
    StoredDictionary<std::string, int> map{{"b", 1}, {"a", 2}, {"c", 3}};
    // This reference must outlive a hundred insertions and a removal. Entries stored directly in a
    // vector would move.
    int& last = map["c"];
    for (int i = 0; i < 100; ++i)
        map[std::to_string(i)];
    EXPECT_TRUE(map.Remove("b"));
    EXPECT_FALSE(map.Remove("b"));
    EXPECT_EQ(&last, map.Find("c"));
    EXPECT_EQ(map.begin()->first, "a");
    StoredDictionary<std::string, int> copy = map;
    map.Clear();
    // The key was removed before, so it counts as new and goes to the end. Two entries were left,
    // and with the hundred numbers this makes 103.
    copy["b"] = 9;
    EXPECT_EQ(copy.Size(), 103u);
    EXPECT_EQ(std::prev(copy.end())->first, "b");
    EXPECT_EQ(*copy.Find("a"), 2);
    EXPECT_FALSE(map.Contains("a"));
}

}  // namespace
}  // namespace engine
