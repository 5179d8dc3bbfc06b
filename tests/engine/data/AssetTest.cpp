/*
 * Loads small asset classes of its own from JSON files and checks how assets find each other, are
 * shared, copied and written, and how mistakes are told. Levels and chapters refer to each other
 * in a circle, a Door brings a level into a scene, and a poem comes from a loader registered for
 * its file ending. At the end, colors are read from hex and written.
 */
#include "engine/data/Asset.h"

#include "engine/FileTest.h"
#include "engine/basics/Color.h"
#include "engine/basics/Time.h"
#include "engine/data/Record.h"
#include "engine/scenes/Scenes.h"

namespace engine {
namespace {

/// Numbered by its chapter, when that is loaded.
class Level : public Asset {
public:
    std::string title;
    Color color;
    Rect area;
    Ref<Asset> chapter;
    // Not described as a field, so a file can't set it. It stays 0 until a chapter with this level
    // is loaded.
    int number = 0;

private:
    BOOST_DESCRIBE_CLASS(Level, (Asset), (title, color, area, chapter), (), ())
};
REGISTER_ASSET(Level)

class Chapter : public Asset {
public:
    std::vector<Ref<Level>> levels;

protected:
    // Relies on the levels being there already, although they may refer back to this chapter.
    // Numbers start at 1 in the order of the list.
    void OnLoaded() override {
        for (size_t i = 0; i < levels.size(); ++i)
            levels[i]->number = int(i) + 1;
    }

private:
    BOOST_DESCRIBE_CLASS(Chapter, (Asset), (levels), (), ())
};
REGISTER_ASSET(Chapter)

class Door : public Component {
public:
    Ref<Level> leadsTo;

private:
    BOOST_DESCRIBE_CLASS(Door, (Component), (leadsTo), (), ())
};
REGISTER_COMPONENT(Door)

class CursedRing : public Asset {
public:
    // Stands for any failure while an asset is made: the loader has to turn the exception into a
    // reported error.
    CursedRing() { throw std::runtime_error("nobody puts it on"); }

private:
    BOOST_DESCRIBE_CLASS(CursedRing, (Asset), (), (), ())
};
REGISTER_ASSET(CursedRing)

struct Bookmarks {
    // Refers to anything tracked, so that one list can hold assets and object templates alike.
    std::vector<Ref<Tracked>> pages;
};
BOOST_DESCRIBE_STRUCT(Bookmarks, (), (pages))

struct Poem : Asset {
    std::string text;
};
// Returns null if the file can't be read, and otherwise hands the poem over to the caller.
std::unique_ptr<Poem> LoadPoem(const std::string& path) {
    auto text = World::Current().assets.ReadText(path);
    if (!text) return nullptr;
    auto poem = std::make_unique<Poem>();
    poem->text = *text;
    return poem;
}
REGISTER_LOADER(".poem", &LoadPoem)

class AssetTest : public FileTest {};

TEST_F(AssetTest, IsLoadedOnceWithAllItRefersTo) {
    Write("one.json", R"({"class": "Level", "title": "Cellar", "color": "#ff000080", "area": [1, 2, 3, 4],
                          "chapter": "chapter.json"})");
    Write("two.json", R"({"class": "Level", "chapter": "chapter.json"})");
    Write("chapter.json", R"({"class": "Chapter", "levels": ["two.json", "one.json"]})");
    Level* one = Assets::Get<Level>("one.json");
    ASSERT_TRUE(one);
    EXPECT_EQ(one->Path(), "one.json");
    EXPECT_EQ(one->title, "Cellar");
    EXPECT_EQ(one->color.Hex(), "#ff000080");
    // An area is stored as position and size, so its far corner is (1 + 3, 2 + 4).
    EXPECT_EQ(one->area.Max(), glm::vec2(4, 6));
    // The chapter lists two.json first, which makes this level number 2.
    EXPECT_EQ(one->number, 2) << "the chapter found its levels filled";
    EXPECT_EQ(one->chapter, Assets::Get<Chapter>("chapter.json"));
    EXPECT_EQ(Assets::Get<Level>("one.json"), one);
}

TEST_F(AssetTest, IsReadAtOnceIfNeededWhileASceneLoadsInPieces) {
    // Each look at the clock costs 10 milliseconds, so the scene soon uses up its time in a frame
    // and needs several to load.
    world.time.SetRealClock([] {
        static double now = 0;
        return now += 0.01;
    });
    Write("one.json", R"({"class": "Level", "chapter": "chapter.json"})");
    Write("two.json", R"({"class": "Level"})");
    Write("chapter.json", R"({"class": "Chapter", "levels": ["two.json", "one.json"]})");
    Write("hall.json", R"([{"components": [{"class": "Door", "leadsTo": "one.json"}]}])");
    world.scenes.Load("hall.json");
    RunFrames(4);
    // If the scene were complete by now, the next line wouldn't show that Get can overtake a load
    // in progress.
    ASSERT_FALSE(world.scenes.Find("hall.json"));
    EXPECT_EQ(Assets::Get<Level>("one.json")->number, 2);
    RunFrames(4);
    EXPECT_TRUE(world.scenes.Find("hall.json"));
}

TEST_F(AssetTest, CanStandInTheFieldThatPointsAtIt) {
    Write("door.json", R"({"name": "Door", "components": [
        {"class": "Door", "leadsTo": {"class": "Level", "title": "Attic"}},
        {"class": "Door", "leadsTo": {"class": "Level", "title": "Attic"}},
        {"class": "Door", "leadsTo": {"class": "Level", "title": "Roof"}}]})");
    const auto& doors = Assets::Get<Object>("door.json")->Components();
    // The cast holds because the template has no components but doors.
    auto target = [&](int index) { return static_cast<Door*>(doors[index].Get())->leadsTo; };
    EXPECT_EQ(target(0)->title, "Attic");
    // Two assets written out alike become one, while the third differs in its title and stands
    // alone.
    EXPECT_EQ(target(0), target(1));
    EXPECT_EQ(target(2)->title, "Roof");
}

TEST_F(AssetTest, RecordsStoreAssetsAsPaths) {
    Write("one.json", R"({"class": "Level"})");
    Write("door.json", R"({"name": "Door", "components": [{"class": "Door"}]})");
    Bookmarks bookmarks, read;
    FromJson(bookmarks, R"({"pages": ["one.json", "door.json", {"class": "Level"}, null]})", "bookmarks");
    // The level written out in place has no path to store, so it becomes null like the entry that
    // was null before.
    EXPECT_EQ(ToJson(bookmarks), R"({"pages":["one.json","door.json",null,null]})");
    FromJson(read, ToJson(bookmarks), "bookmarks");
    EXPECT_EQ(read.pages[0], Assets::Get<Level>("one.json"));
    EXPECT_EQ(read.pages[1], Assets::Get<Object>("door.json"));
}

TEST_F(AssetTest, ACopyIsChangedForItself) {
    Write("levels/one.json", R"({"class": "Level", "title": "Cellar"})");
    const Level& level = *Assets::Get<Level>("levels/one.json");
    std::unique_ptr<Level> copy = Assets::Copy(level);
    EXPECT_EQ(copy->title, "Cellar");
    // The name comes from the path, without its folder and ending.
    EXPECT_EQ(copy->Name(), "one");
    copy->title += " at night";
    EXPECT_EQ(level.title, "Cellar");
}

TEST_F(AssetTest, OtherFilesHaveLoaders) {
    Write("a.poem", "roses are red");
    ASSERT_TRUE(Assets::Get<Poem>("a.poem"));
    EXPECT_EQ(Assets::Get<Poem>("a.poem")->text, "roses are red");
}

TEST_F(AssetTest, AMistakeIsReportedOnceWithItsPlace) {
    Write("bad.json", R"({"class": "Level", "title": 5, "color": "red", "chapter": {"class": "Levle"}})");
    // The level is loaded in spite of its bad fields, and the second Get finds it without
    // reporting them again.
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(Assets::Get<Level>("bad.json"));
    EXPECT_EQ(TakeErrors(),
              "bad.json: Level.title: expected a text\n"
              "bad.json: Level.color: expected a color such as \"#ffc65c\"\n"
              "bad.json: Level.chapter: there is no asset class \"Levle\"\n");
    // The file is a Level, so asking for a Chapter gives null and an error of its own.
    EXPECT_FALSE(Assets::Get<Chapter>("bad.json"));
    EXPECT_EQ(TakeErrors(), "expected a Chapter, which bad.json isn't\n");
    // A failed load is remembered too: two requests lead to one error.
    for (int i = 0; i < 2; ++i)
        EXPECT_FALSE(Assets::Get<Level>("missing.json"));
    EXPECT_EQ(TakeErrors(), "missing.json: can't be read\n");
    EXPECT_FALSE(Assets::Get<Level>("strange.xyz"));
    EXPECT_EQ(TakeErrors(), "strange.xyz: nothing loads files of this kind\n");
    Write("ring.json", R"({"class": "CursedRing"})");
    EXPECT_FALSE(Assets::Get<Asset>("ring.json"));
    EXPECT_EQ(TakeErrors(), "ring.json: nobody puts it on\n");
    Write("sad.json", R"({"class": "Level", "chapter": "lost.json"})");
    Assets::Get<Level>("sad.json");
    // When the missing file is wanted by another, the error also names the field that refers to
    // it.
    EXPECT_NE(TakeErrors().find("lost.json: can't be read; sad.json: Level.chapter wants it"),
              std::string::npos);
}

TEST(ColorTest, IsReadFromHexAndWrittenAsIt) {
    EXPECT_EQ(Color::FromHex("#336699")->Hex(), "#336699");
    EXPECT_EQ(Color::FromHex("#33669900")->Hex(), "#33669900");
    // Wrong are a missing #, any number of digits but 6 or 8, and signs or letters that aren't hex
    // digits.
    for (const char* text : {"", "#33669", "336699", "#33669g", "#3366990", "#-36699"})
        EXPECT_FALSE(Color::FromHex(text)) << text;
    // Channels are limited to 0 to 1 before they are packed, with red in the lowest byte and alpha
    // in the highest: 2 becomes ff, -1 becomes 00 and 0.5 becomes 80.
    EXPECT_EQ((Color{2, -1, 0.5f, 1}).Premultiplied(), 0xff8000ffu);
    // White at an alpha of 0.2 has 0.2 * 255 = 51 in all four channels, which is 33 in hex.
    EXPECT_EQ((Color{1, 1, 1, 0.2f}).Premultiplied(), 0x33333333u);
}

}  // namespace
}  // namespace engine
