/*
 * Checks how structs become JSON and are filled from it again: the exact text, what is accepted
 * beyond that text, and the messages about mistakes. The Boost descriptions give the fields their
 * names and order, and the registered classes let an owned Wish be written and read as its real
 * class. FullSave fills most fields with awkward values, which the tests write, read back and
 * compare. FromJson works on an existing object and leaves alone what the text doesn't name, so
 * the state before the call matters.
 */
#include "engine/data/Record.h"

#include "engine/EngineTest.h"
#include "engine/basics/Color.h"
#include "engine/fields/Owned.h"
#include "engine/fields/StoredDictionary.h"

namespace engine {
namespace {

// The values have gaps, so a mix-up of value and position would show: Gold is the third name, but
// is stored as 7.
enum class Medal { None = -1, Bronze = 3, Gold = 7 };
BOOST_DESCRIBE_ENUM(Medal, None, Bronze, Gold)

enum class Side : uint8_t { Left = 1, Right = 2, Up = 4 };
// Each value is a bit of its own, so sides can be combined: Right | Up is 2 | 4 = 6, which has no
// name and is written as a number.
BOOST_DESCRIBE_ENUM(Side, Left, Right, Up)
Side operator|(Side a, Side b) {
    return Side(int(a) | int(b));
}

class Wish {
public:
    // Makes the type polymorphic, so that the real class behind a Wish can be found at run time.
    virtual ~Wish() = default;
};
struct Coins : Wish {
    int count = 1;
};
BOOST_DESCRIBE_STRUCT(Coins, (), (count))
REGISTER_VALUE(Coins, Wish)
struct Keys : Wish {
    std::vector<std::string> doors;
    // A wish may hold another one, so reading and writing must be able to nest.
    Owned<Wish> instead;
};
BOOST_DESCRIBE_STRUCT(Keys, (), (doors, instead))
REGISTER_VALUE(Keys, Wish)

struct Level {
    int stars = 0;
    Medal medal = Medal::None;
    StoredDictionary<std::string, bool> chests;
};
BOOST_DESCRIBE_STRUCT(Level, (), (stars, medal, chests))

/// Uses seconds, but stores minutes.
struct Playtime {
    float seconds = 0;
    float minutes = 0;

    // Seconds are not among the described fields and would be lost without this pair: 90 seconds
    // are written as 1.5 minutes, and 1.5 * 60 gives 90 again.
    void BeforeWrite() { minutes = seconds / 60; }
    void AfterRead() { seconds = minutes * 60; }
};
BOOST_DESCRIBE_STRUCT(Playtime, (), (minutes))

struct Save {
    std::string name;
    int8_t small = -5;
    uint64_t large = 1;
    int64_t negative = 0;
    double exact = 0.1;
    float volume = 0.1f;
    bool isNew = true;
    Color color;
    glm::vec2 place{0};
    Side open = Side::Left;
    StoredDictionary<std::string, StoredDictionary<Medal, Level>> levels;
    std::optional<int> record;
    std::vector<bool> bits;
    std::vector<Owned<Wish>> wishes;
    std::vector<Playtime> times;
};
BOOST_DESCRIBE_STRUCT(Save, (),
                      (name, small, large, negative, exact, volume, isNew, color, place, open, levels, record,
                       bits, wishes, times))

Save FullSave() {
    Save save;
    // The last byte before the exclamation mark is not valid UTF-8. It is written as a replacement
    // character, so this name doesn't survive a round trip.
    save.name = "Zoë \"Z\"\n\\ \x01 \xff!";
    save.small = -128;
    // The largest value of 64 bits has no exact double, so a detour through one would change it.
    save.large = ~0ull;
    save.negative = std::numeric_limits<int64_t>::min();
    save.exact = 1e300;
    // Floats of this size are 0.5 apart, so the third of 16777216 is stored, and written, as
    // 5592405.5.
    save.volume = 16777216.0f / 3;
    save.isNew = false;
    save.color = {1, 0, 0, 0};
    // JSON has no number for infinity, so it is written as a text.
    save.place = {std::numeric_limits<float>::infinity(), -0.5f};
    save.open = Side::Right | Side::Up;
    save.levels["b"][Medal::Gold] = {3, Medal::Bronze, {{"attic", true}, {"cellar", false}}};
    // Naming a key is enough to add an empty entry. It comes after "b", because the order of
    // adding counts and not the alphabet.
    save.levels["a"];
    save.record = 9;
    save.bits = {true, false};
    Keys keys;
    keys.doors = {"front"};
    keys.instead = Coins();
    save.wishes = {keys, nullptr};
    // The 90 goes into seconds, the first member. Minutes stay 0 until BeforeWrite sets them.
    save.times = {{90}};
    return save;
}

class RecordTest : public EngineTest {
protected:
    /// The errors from reading this text into a new save.
    std::string ErrorsOf(std::string_view text) {
        Save save;
        FromJson(save, text, "save", UnknownFields::Reported);
        return TakeErrors();
    }
};

TEST_F(RecordTest, DataOfNewerVersionsIsReadAsFarAsPossible) {
    Save save;
    // Numbers that are too large end at the highest known value: small becomes 127, and medal 77
    // becomes Gold. The levels also show the plain form, with names as keys instead of a list of
    // entries.
    FromJson(save, R"({"small": 99999999999, "levels": {"a": {"Gold": {"medal": 77}}}, "unheard": 1})",
             "save");
    TakeErrors();
    EXPECT_EQ(save.small, std::numeric_limits<decltype(save.small)>::max());
    EXPECT_EQ(save.levels["a"][Medal::Gold].medal, Medal::Gold);
}

TEST_F(RecordTest, IsWrittenInTheFormOfSavedGames) {
    // Dictionaries are written as lists of keys and values, which keeps their order and allows
    // keys that are numbers, such as 7 for Gold.
    EXPECT_EQ(ToJson(FullSave()),
              R"({"name":"Zoë \"Z\"\u000a\\ \u0001 �!","small":-128,"large":18446744073709551615,)"
              R"("negative":-9223372036854775808,"exact":1e+300,"volume":5592405.5,"isNew":false,)"
              R"("color":"#ff000000","place":["Infinity",-0.5],"open":6,)"
              R"("levels":{"serializedData":[{"key":"b","value":{"serializedData":[{"key":7,"value":)"
              R"({"stars":3,"medal":3,"chests":{"serializedData":[{"key":"attic","value":true},)"
              R"({"key":"cellar","value":false}]}}}]}},{"key":"a","value":{"serializedData":[]}}]},)"
              R"("record":9,"bits":[true,false],)"
              R"("wishes":[{"class":"Keys","doors":["front"],"instead":{"class":"Coins","count":1}},null],)"
              R"("times":[{"minutes":1.5}]})");
    EXPECT_EQ(ToJson(Level(), Layout::Indented),
              "{\n    \"stars\": 0,\n    \"medal\": -1,\n    \"chests\": {\n        \"serializedData\": []\n "
              "   }\n}");
}

TEST_F(RecordTest, ReadsBackEqual) {
    Save save = FullSave(), read;
    // Replaces the name with the invalid byte, which couldn't come back equal.
    save.name = "Zoë";
    for (Layout layout : {Layout::Compact, Layout::Indented}) {
        // The second round reads into the save that the first has filled, so lists must be
        // replaced and not extended.
        ASSERT_TRUE(FromJson(read, ToJson(save, layout), "save", UnknownFields::Reported));
        EXPECT_TRUE(AreEqual(save, read)) << ToJson(read);
        EXPECT_EQ(read.times.at(0).seconds, 90);
    }
    read.levels["b"][Medal::Gold].chests["attic"] = false;
    EXPECT_FALSE(AreEqual(save, read));
    EXPECT_NE(ToJson(save), ToJson(read));
}

TEST_F(RecordTest, MissingFieldsKeepTheirDefaultAndNullIsEmpty) {
    Save save;
    save.record = 3;
    save.levels["a"];
    save.wishes = {Coins()};
    // An empty text is no mistake, and leaves everything as it was.
    EXPECT_TRUE(FromJson(save, "", "save"));
    EXPECT_EQ(save.record, 3);
    // Null differs from a missing field: it empties the record, the levels and the wishes, while
    // small is not named and keeps -5.
    EXPECT_TRUE(FromJson(save, R"({"record": null, "levels": null, "wishes": null, "novelty": 1})", "save"));
    EXPECT_EQ(save.small, -5);
    EXPECT_FALSE(save.record);
    EXPECT_TRUE(save.levels.IsEmpty());
    EXPECT_TRUE(save.wishes.empty());
    // Sides may also come as a list of names, which are combined: 1 | 4 = 5.
    FromJson(save, R"({"levels": {"serializedData": null}, "open": ["Left", "Up"]})", "save");
    EXPECT_TRUE(save.levels.IsEmpty());
    EXPECT_EQ(save.open, Side::Left | Side::Up);
}

TEST_F(RecordTest, TheLastOfEqualKeysCountsAndEntriesWithoutAKeyAreSkipped) {
    Level level;
    // Messages count entries from 1: #2 has null as its key, and #5 is the bare 7. The entry "a"
    // has no value and gets the default, false.
    FromJson(level,
             R"({"chests": {"serializedData": [{"key": "b", "value": true}, {"key": null, "value": true},
                        {"key": "a"}, {"key": "b", "value": false}, 7]}})",
             "save");
    EXPECT_EQ(TakeErrors(), "save: chests #2.key: expected a text\nsave: chests #5.key: expected a text\n");
    EXPECT_EQ(level.chests, (StoredDictionary<std::string, bool>{{"b", false}, {"a", false}}));
    // The plain form replaces the entries from before, and doesn't add to them.
    FromJson(level, R"({"chests": {"c": true}})", "save");
    EXPECT_EQ(level.chests, (StoredDictionary<std::string, bool>{{"c", true}}));
}

TEST_F(RecordTest, AMistakeIsReportedWithItsPlace) {
    struct Case {
        const char* text;
        const char* expected;
    };
    // The numbers for small lie just outside of -128 to 127, and 1e39 fits into a double but not
    // into a float. Medal 4 lies between known values and is reported by their names.
    const Case cases[] = {
        {R"({"small": 128})", "small: expected a whole number"},
        {R"({"small": -129})", "small: expected a whole number"},
        {R"({"large": -1})", "large: expected a whole number"},
        {R"({"large": 18446744073709551616})", "large: expected a whole number"},
        {R"({"volume": 1e39})", "volume: expected a number"},
        {R"({"volume": "loud"})", "volume: expected a number"},
        {R"({"open": ["Left", "Down"]})", "open: expected one of Left, Right, Up"},
        {R"({"levels": 3})", "levels: expected entries in {}"},
        {R"({"levels": {"serializedData": 3}})", "levels: expected a list of entries"},
        {R"({"levels": {"x": {"Gold": {"medal": 4}}}})",
         "levels.x.Gold.medal: expected one of None, Bronze, Gold"},
        {R"({"record": "best"})", "record: expected a whole number"},
        {R"({"wishes": [null, {"class": "Level"}]})",
         "wishes #2: expected one of the classes Coins, Keys, not \"Level\""},
        {R"({"wishes": [{"class": "Coins", "count": "no"}]})", "wishes #1.count: expected a whole number"},
        {R"({"novelty": 1})",
         "there is no field \"novelty\" among name, small, large, negative, exact, volume, isNew, color, "
         "place, open, levels, record, bits, wishes, times"},
        {R"([])", "expected fields in {}"},
    };
    for (const Case& one : cases)
        EXPECT_EQ(ErrorsOf(one.text), std::string("save: ") + one.expected + "\n") << one.text;
}

TEST_F(RecordTest, ATextThatIsNoJsonChangesNothing) {
    Save save = FullSave();
    // The second text begins with a valid field and the last has a number beyond any double.
    // Neither may change small, so a failure must be known before the save is touched, or be
    // undone.
    for (const char* text : {"{", "{\"small\": 1", "\xff", "{\"small\": 1e999}"}) {
        EXPECT_FALSE(FromJson(save, text, "save"));
        EXPECT_NE(TakeErrors(), "");
        EXPECT_TRUE(AreEqual(save, FullSave()));
    }
}

}  // namespace
}  // namespace engine
