/*
 * Loads groups and snapshots from JSON files and follows the references between them. Asking for
 * one asset brings in those it names.
 */
#include "engine/sound/AudioGroup.h"

#include "engine/FileTest.h"
#include "engine/sound/AudioSnapshot.h"

namespace engine {
namespace {

class AudioGroupTest : public FileTest {};

TEST_F(AudioGroupTest, GroupsAndSnapshotsAreFilesThatNameEachOther) {
    // Names a file that is written one line later, which is fine because nothing is loaded before
    // Get.
    Write("music.json", R"({"class": "AudioGroup", "parent": "all.json", "parameter": "musicVolume"})");
    Write("all.json", R"({"class": "AudioGroup", "volume": -3})");
    Write("menu.json", R"({"class": "AudioSnapshot", "levels": [{"group": "music.json", "volume": -12}]})");
    auto* menu = Assets::Get<AudioSnapshot>("menu.json");
    ASSERT_EQ(menu->levels.size(), 1);
    EXPECT_EQ(menu->levels[0].volume, -12);
    EXPECT_EQ(menu->levels[0].group->parent->volume, -3);
}

TEST_F(AudioGroupTest, AGroupCantBeAPartOfItself) {
    // This group leads into the ring of the other two without being in it.
    Write("one.json", R"({"class": "AudioGroup", "parent": "two.json"})");
    Write("two.json", R"({"class": "AudioGroup", "parent": "three.json"})");
    Write("three.json", R"({"class": "AudioGroup", "parent": "two.json"})");
    // In an uncut ring the walk would not end, so it gives up at the tenth group.
    int depth = 0;
    for (const AudioGroup* group = Assets::Get<AudioGroup>("one.json"); group; group = group->parent.Get())
        ASSERT_LT(++depth, 10);
    EXPECT_TRUE(TakeErrors().ends_with(".json: the group is a part of itself\n"));
}

}  // namespace
}  // namespace engine
