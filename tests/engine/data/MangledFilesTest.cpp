/*
 * Damages one of six files for each seed, loads them as a game would, and expects that nothing
 * crashes. Everything is a record with many kinds of fields, and sits in a component, an asset and
 * a value held by pointer, so that the same JSON text is used in scene, template and asset. The
 * record is also damaged by itself, read, written and read again, which must give the same text
 * without errors.
 */
#include <random>

#include "engine/FileTest.h"
#include "engine/basics/Color.h"
#include "engine/data/Preferences.h"
#include "engine/data/Record.h"
#include "engine/fields/Owned.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/locales/Locales.h"
#include "engine/scenes/Scenes.h"

namespace engine {
namespace {

enum class Metal { Iron, Gold };
BOOST_DESCRIBE_ENUM(Metal, Iron, Gold)

class Lock {
public:
    virtual ~Lock() = default;
};

// The numbers differ in size and sign, so that a value that fits one field can be too large for
// another. The map and the locks nest further containers, references and records.
struct Everything {
    int whole = 0;
    int8_t small = 0;
    uint64_t large = 0;
    float real = 0;
    std::string text;
    Metal metal{};
    Color color;
    Rect rect;
    glm::vec3 place{0};
    std::vector<std::optional<glm::ivec2>> cells;
    StoredDictionary<std::string, StoredDictionary<Metal, std::vector<Ref<Tracked>>>> map;
    std::vector<Owned<Lock>> locks;
};
BOOST_DESCRIBE_STRUCT(Everything, (),
                      (whole, small, large, real, text, metal, color, rect, place, cells, map, locks))

struct Safe : Lock {
    Everything inside;
};
// Holds a whole record again, so reading the locks of one Everything can lead into another.
BOOST_DESCRIBE_STRUCT(Safe, (), (inside))
REGISTER_VALUE(Safe, Lock)

class Chest : public Component {
    Everything all;
    BOOST_DESCRIBE_CLASS(Chest, (Component), (), (), (all))
};
REGISTER_COMPONENT(Chest)

class Treasure : public Asset {
    Everything all;
    // Listed as a private member, so the description reaches the field although other code can't
    // name it.
    BOOST_DESCRIBE_CLASS(Treasure, (Asset), (), (), (all))
};
REGISTER_ASSET(Treasure)

const std::string everything = R"({
    "whole": 5, "small": -3, "large": 77, "real": 1.5, "text": "a \u00e9 b", "metal": "Gold", "color": "#112233",
    "rect": [1, 2, 3, 4], "place": [1, 2], "cells": [null, [1, 2]],
    "map": {"serializedData": [{"key": "a", "value": {"Gold": ["asset.json", null, {"class": "Treasure"}]}},
                               {"key": "a", "value": {"Iron": ["template.json", "Room/Chest"]}}]},
    "locks": [null, {"class": "Safe", "inside": {"map": {"b": {"Gold": ["template.json"]}}}}]})";
// The texts below are put together from the ones above when the program starts, in the order of
// their definition, so this order has to stay.
const std::string component = R"({"class": "Chest", "enabled": true, "all": )" + everything + "}";
const std::string scene = R"([{"name": "Room", "position": [1, 2], "angles": 5, "children": [
    {"name": "Chest", "components": [)" +
                          component + R"(]},
    {"template": "template.json", "tag": "x", "children": [{"name": "Lid", "active": false}],
     "components": [)" + component +
                          "]}]}]";
const std::string templateText =
    R"({"name": "Chest", "children": [{"name": "Lid"}], "components": [)" + component + "]}";
// The record names asset.json, which is this very file, so even the undamaged asset refers to
// itself.
const std::string asset = R"({"class": "Treasure", "all": )" + everything + "}";

/// Damages text the way files get damaged, and the way people mistype.
class Mangler {
public:
    // The seed alone decides on the damage, so a failing seed can be tried again.
    explicit Mangler(int seed) : random(uint32_t(seed)) {}

    std::string Mangle(std::string text) {
        // Makes one to three changes, as zero still counts as one. A cut can leave nothing, and
        // then the loop must end, because Below can't choose from an empty range.
        for (int times = Below(3); times >= 0 && !text.empty(); --times) {
            size_t place = size_t(Below(int(text.size())));
            switch (Below(6)) {
                // Cuts off the rest, like a file that was only partly written.
                case 0: text.resize(place); break;
                // Any byte can come up, including zero and ones that aren't valid UTF-8.
                case 1: text[place] = char(Below(256)); break;
                case 2: text.erase(place, size_t(Below(20))); break;
                case 3:
                    // Doubles up to 199 characters from anywhere in the text; substr stops at its
                    // end.
                    text.insert(place, text.substr(size_t(Below(int(text.size()))), size_t(Below(200))));
                    break;
                default: ReplaceValue(text, place); break;
            }
        }
        return text;
    }

private:
    // From 0 to end - 1. The end must be above 0. The standard distributions aren't used, as their
    // results differ between libraries.
    int Below(int end) { return int(random() % uint32_t(end)); }

    /// Replaces a value by another, so that the text stays valid JSON.
    void ReplaceValue(std::string& text, size_t place) {
        // Among them are numbers too large or too small for their fields, such as 4294967296,
        // which is one more than 32 bits hold. The file names can make files refer to themselves,
        // and the long row of brackets would exhaust the stack of a parser that recurses without a
        // limit.
        static const std::string values[] = {"null",
                                             "true",
                                             "-1",
                                             "1e308",
                                             "1e-400",
                                             "99999999999999999999",
                                             "-0.0",
                                             "4294967296",
                                             "\"\"",
                                             "\"scene.json\"",
                                             "\"template.json\"",
                                             "\"asset.json\"",
                                             "\"Room/Chest\"",
                                             "\"..\"",
                                             "[]",
                                             "{}",
                                             "[[]]",
                                             "{\"class\": \"Treasure\"}",
                                             "{\"template\": \"template.json\"}",
                                             "{\"serializedData\": [{}]}",
                                             std::string(100'000, '['),
                                             "[0, 0, 0, 0, 0]"};
        // From the start of {"a": 5, "b": 6} this finds the colon, then the comma after the 5, and
        // replaces what is between them: {"a":null, "b": 6}. Without such a pair after the place
        // the text stays as it is.
        size_t start = text.find_first_of(":[,", place);
        if (start == text.npos) return;
        size_t end = text.find_first_of(",]}", ++start);
        if (end == text.npos) return;
        text.replace(start, end - start, values[Below(int(std::size(values)))]);
    }

    std::mt19937 random;  // the same sequence on all platforms
};

class MangledFilesTest : public FileTest {
protected:
    /// Writes all files, and damages the one at index `mangled`.
    void WriteFiles(int mangled, Mangler& mangler) {
        const std::pair<const char*, std::string> files[] = {
            {"scene.json", scene},
            {"template.json", templateText},
            {"asset.json", asset},
            {"texts/locales.json",
             R"({"class": "LocaleList", "locales": [{"class": "Locale", "code": "en"}]})"},
            {"texts/en/Menus.json", R"({"play": "Play {times}", "quit": "Quit"})"},
            {"preferences.json", R"({"texts": {"serializedData": [{"key": "save", "value": "{}"}]}})"},
        };
        // The intact files are written again too, which undoes the damage of the seed before.
        for (int i = 0; i < int(std::size(files)); ++i)
            Write(files[i].first, i == mangled ? mangler.Mangle(files[i].second) : files[i].second);
    }

    void LoadAll() {
        world.scenes.Load("scene.json");
        // The scene needs a frame to load and, after the next call, another one to go away.
        RunFrames(1);
        world.scenes.Unload("scene.json");
        RunFrames(1);
        Locales().Text("Menus", "play", {{"times", "3"}});
        Preferences().SetFolder(Folder());
        // Forgets the loaded assets, so that the next seed reads its own files.
        world.assets.DestroyAll();
    }
};

TEST_F(MangledFilesTest, DontCrashTheGame) {
    const char* count = std::getenv("MANGLED_FILES");  // set it for a longer run
    // By default each of the six files is damaged by 50 seeds.
    for (int seed = 0; seed < (count ? std::atoi(count) : 300); ++seed) {
        SCOPED_TRACE(seed);
        Mangler mangler(seed);
        // The 6 has to match the number of files in WriteFiles, or some would never be damaged.
        WriteFiles(seed % 6, mangler);
        LoadAll();

        // A record must be able to write whatever it has read, and read that again.
        Everything first, second;
        FromJson(first, mangler.Mangle(everything), "mangled");
        // Errors up to here are expected. They are taken away so that the last check sees only
        // those of the copy.
        TakeErrors();
        // However broken the input was, the record's own output has to be clean: no unknown
        // fields, and no value that reading rejects.
        EXPECT_TRUE(FromJson(second, ToJson(first), "its copy", UnknownFields::Reported));
        EXPECT_EQ(ToJson(first), ToJson(second));
        EXPECT_EQ(TakeErrors(), "");
    }
}

}  // namespace
}  // namespace engine
