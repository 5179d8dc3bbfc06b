#include "spare/objects/TreeExtensions.h"

#include <glm/geometric.hpp>

#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"
#include "spare/collections/Sequences.h"
#include "spare/routines/MoreWaits.h"

namespace quib {
namespace {

class TreeExtensionsTest : public FileTest {
protected:
    Object& house = Object::Create("house");
    Object& room = Object::Create("room", &house);
    Object& lamp = Object::Create("lamp", &room);
};

TEST_F(TreeExtensionsTest, FindsWhatIsBelow) {
    Object::Create("lamp", &house);
    EXPECT_EQ(FindInChildren(house, "lamp"), &lamp);
    room.SetActive(false);
    EXPECT_NE(FindInChildren(house, "lamp"), &lamp);
    EXPECT_EQ(FindInChildren(house, "house"), nullptr);
    const auto isLamp = [](const Object& object) { return object.Name() == "lamp"; };
    EXPECT_EQ(FindAllInChildren(house, isLamp, Include::All).size(), 2);
    EXPECT_EQ(Parents(lamp), (std::vector{&house, &room}));
    room.SetLayer(3);
    SetLayerRecursively(house, 5, 3);
    EXPECT_EQ(room.Layer(), 5);
    EXPECT_EQ(lamp.Layer(), 0);
}

TEST_F(TreeExtensionsTest, CopiesHaveTheSizeThatTheyAreGiven) {
    house.transform.SetLocalScale({2, 4, 1});
    Object& local = InstantiateLocal(lamp, &house, {1, 0, 0});
    EXPECT_EQ(local.transform.WorldPosition(), glm::vec3(2, 0, 0));
    Object& world = InstantiateWorld(lamp, &house, {1, 0, 0});
    EXPECT_EQ(world.transform.WorldPosition(), glm::vec3(1, 0, 0));
    EXPECT_LT(glm::distance(GlobalLocalAxisScale(world.transform), glm::vec3(1)), 1e-5f);
    EXPECT_EQ(InstantiateSibling(lamp, local).transform.WorldPosition(), glm::vec3(2, 0, 0));
}

TEST_F(TreeExtensionsTest, AStateFollowsLater) {
    RunFrames(1);
    float start = 0;
    EXPECT_FALSE(DelayedState(false, true, 0.5f, start));
    RunSeconds(0.4);
    EXPECT_FALSE(DelayedState(false, false, 0.5f, start));
    EXPECT_FALSE(DelayedState(false, true, 0.5f, start));
    RunSeconds(0.4);
    EXPECT_FALSE(DelayedState(false, true, 0.5f, start));
    RunSeconds(0.2);
    EXPECT_TRUE(DelayedState(false, true, 0.5f, start));
}

TEST_F(FileTest, SwitchesOthersWithItself) {
    Write("house.json", R"([{"name": "lamp", "active": false}, {"name": "switch", "components":
        [{"class": "PropagateActiveState", "objects": ["lamp"]}]}])");
    world.scenes.Load("house.json");
    RunFrames(1);
    Object* lamp = world.scenes.FindObject("lamp");
    ASSERT_TRUE(lamp);
    Object& power = *world.scenes.FindObject("switch");
    power.SetActive(false);
    EXPECT_FALSE(lamp->IsActive());
    power.SetActive(true);
    EXPECT_TRUE(lamp->IsActive());
    world.scenes.Unload("house.json");
    RunFrames(1);
}

TEST(SequencesTest, AreSaidInOneSentence) {
    EXPECT_EQ(JoinList(std::vector<std::string>{"Quib", "Tessik", "Zendri"}), "Quib, Tessik and Zendri");
    EXPECT_EQ(JoinList(std::vector{1, 2}), "1 and 2");
    EXPECT_EQ(JoinList(std::vector<int>()), "");
    EXPECT_EQ(IterateWith(std::vector{1, 2, 3}, std::vector{4, 5, 6, 7, 8}).size(), 3);
}

}  // namespace
}  // namespace quib
