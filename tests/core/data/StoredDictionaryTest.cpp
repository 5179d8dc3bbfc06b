#include "core/data/StoredDictionary.h"

#include "core/data/Enums.h"
#include "engine/EngineTest.h"
#include "engine/data/Record.h"

namespace quib {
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

TEST(EnumsTest, OnlyNamedValuesAreDefined) {
    EXPECT_TRUE(IsDefined(Rooms::Attic));
    EXPECT_FALSE(IsDefined(Rooms(3)));
}

}  // namespace
}  // namespace quib
