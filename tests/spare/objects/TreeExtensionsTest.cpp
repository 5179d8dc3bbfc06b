/*
 * Tests helpers that search, copy, switch and destroy trees of objects, along with waits on
 * several clocks and two helpers for sequences. Most tests share a small tree, in which a house
 * holds a room and the room a lamp. Guest and Sleeper are components that record what happens to
 * them. Tests about time let the world run for a little less and then a little more than the
 * delay, so that both sides of the limit are seen.
 */
#include "spare/objects/TreeExtensions.h"

#include <glm/geometric.hpp>

#include "core/objects/ObjectExtensions.h"
#include "engine/FileTest.h"
#include "engine/basics/Time.h"
#include "engine/scenes/Scenes.h"
#include "spare/collections/Sequences.h"
#include "spare/objects/DestroyLater.h"
#include "spare/objects/Placing.h"
#include "spare/physics/RigidBody.h"
#include "spare/routines/MoreWaits.h"

namespace quib {
namespace {

using TreeExtensionsFileTest = FileTest;

class Guest : public Component, public DestroyWarning {
public:
    void OnBeforeDestroy() override { ++farewells; }
    int farewells = 0;
    BOOST_DESCRIBE_CLASS(Guest, (Component), (), (), ())
};
REGISTER_COMPONENT(Guest)

class Sleeper : public Component {
public:
    Routine Sleep(double seconds, TimeSource source) {
        co_await Wait::ForSeconds(seconds, source);
        // Writes the number of the clock and a space, two characters for each wait that has ended,
        // so the length of the string tells how many have.
        woken += std::to_string(int(source)) + " ";
    }
    std::string woken;
    BOOST_DESCRIBE_CLASS(Sleeper, (Component), (), (), ())
};
REGISTER_COMPONENT(Sleeper)

class TreeExtensionsTest : public FileTest {
protected:
    Object& house = Object::Create("house");
    Object& room = Object::Create("room", &house);
    Object& lamp = Object::Create("lamp", &room);
};

TEST_F(TreeExtensionsTest, FindsWhatIsBelow) {
    Object::Create("lamp", &house);
    // The lamp in the room is found before the one that stands directly in the house: the search
    // goes down into the first child before it looks at the next.
    EXPECT_EQ(FindInChildren(house, "lamp"), &lamp);
    room.SetActive(false);
    // Without Include::All an inactive branch is passed over, and the lamp in the room with it.
    EXPECT_NE(FindInChildren(house, "lamp"), &lamp);
    // The search begins below the object that it is given, so the house doesn't find itself.
    EXPECT_EQ(FindInChildren(house, "house"), nullptr);
    EXPECT_EQ(FindInChildren(house, std::regex("^r.*m$"), Include::All), &room);
    const auto isLamp = [](const Object& object) { return object.Name() == "lamp"; };
    EXPECT_EQ(FindAllInChildren(house, isLamp, Include::All).size(), 2);
    EXPECT_EQ(Parents(lamp), (std::vector{&house, &room}));
    room.SetLayer(3);
    // The last number is a filter: just objects on layer 3 go to layer 5. The room does, while the
    // lamp below it stays on 0.
    SetLayerRecursively(house, 5, 3);
    EXPECT_EQ(room.Layer(), 5);
    EXPECT_EQ(lamp.Layer(), 0);
}

TEST_F(TreeExtensionsTest, SomethingMayStillSayGoodbye) {
    auto& guest = lamp.Add<Guest>();
    // The warning comes ahead of the end: after 0.4 seconds the guest has had it and the house
    // still stands, after 0.6 the house is gone.
    DestroyWithWarning(house, 0.5f);
    RunSeconds(0.4);
    EXPECT_EQ(guest.farewells, 1);
    const Ref<Object> last = &house;
    RunSeconds(0.2);
    EXPECT_FALSE(last);
}

TEST_F(TreeExtensionsTest, WaitsFollowAnyClock) {
    auto& sleeper = lamp.Add<Sleeper>();
    auto sleep = [&](double seconds) {
        for (const TimeSource source : {TimeSource::Default, TimeSource::Unscaled, TimeSource::Fixed,
                                        TimeSource::FixedUnscaled, TimeSource::Real})
            sleeper.Start(sleeper.Sleep(seconds, source));
    };
    sleep(0);
    EXPECT_EQ(sleeper.woken, "0 1 2 3 4 ") << "none at all takes no frame";
    sleeper.woken.clear();
    // At half speed a second on a scaled clock takes two. After 1.1 seconds the three other clocks
    // are through, which makes 6 characters without "0" (Default) or "2" (Fixed). After 2.2
    // seconds those two have seen 1.1 of their own, and all five make 10.
    world.time.SetScale(0.5);
    sleep(1);
    RunSeconds(1.1);
    EXPECT_EQ(sleeper.woken.size(), 6) << sleeper.woken;
    EXPECT_EQ(sleeper.woken.find_first_of("02"), std::string::npos) << sleeper.woken;
    RunSeconds(1.1);
    EXPECT_EQ(sleeper.woken.size(), 10) << sleeper.woken;
    EXPECT_THROW(GetDeltaTime(TimeSource::Real), std::invalid_argument);
}

TEST_F(TreeExtensionsTest, CopiesHaveTheSizeThatTheyAreGiven) {
    house.transform.SetLocalScale({2, 4, 1});
    // The place is meant within the house, whose width is scaled by 2, so 1 becomes 2 in the
    // world.
    Object& local = InstantiateLocal(lamp, &house, {1, 0, 0});
    EXPECT_EQ(local.transform.WorldPosition(), glm::vec3(2, 0, 0));
    Object& same = Instantiate(local, &room, KeepPlace::InWorld);
    EXPECT_EQ(same.transform.WorldPosition(), glm::vec3(2, 0, 0));
    Object& world = InstantiateWorld(lamp, &house, {1, 0, 0});
    EXPECT_EQ(world.transform.WorldPosition(), glm::vec3(1, 0, 0));
    // The copy has size 1 in the world although its parent is scaled by 2 and 4, so its own scale
    // has to make up for that.
    EXPECT_LT(glm::distance(GlobalLocalAxisScale(world.transform), glm::vec3(1)), 1e-5f);
    EXPECT_EQ(InstantiateSibling(lamp, local).transform.WorldPosition(), glm::vec3(2, 0, 0));
}

TEST_F(TreeExtensionsTest, CopiesOfComponentsGoToAPlaceInTheWorld) {
    lamp.Add<Guest>();
    auto& second = lamp.Add<Guest>();
    second.farewells = 2;
    lamp.SetName("lamp(Clone)");
    house.transform.SetLocalPosition({3, 0, 0});
    const glm::quat half = glm::angleAxis(glm::radians(180.0f), glm::vec3(0, 0, 1));

    Guest& placed = Containers::InstantiateAt(second, &house, glm::vec3(1, 0, 0), half);
    // The second guest of the lamp was copied, so the second one of the copy comes back, not just
    // the first of that type.
    EXPECT_EQ(&placed, placed.Owner().Components()[1]);
    EXPECT_EQ(placed.Owner().Parent(), &house);
    // Place and turn are those of the world: the half turn takes the point at 1 to -1, and 1 - 1 =
    // 0. Counted from the house at 3, it would end at 3.
    EXPECT_LT(glm::distance(placed.Owner().transform.ToWorld({1, 0, 0}), glm::vec3(0)), 1e-5f);
    RemoveNameSuffix(placed.Owner());
    EXPECT_EQ(placed.Owner().Name(), "lamp");

    Guest& beside = Containers::InstantiateAt(second, placed.Owner().transform);
    // A transform gives its place and its turn but not its parent; the copy goes to the common
    // container.
    EXPECT_EQ(beside.Owner().Parent(), &Containers::Instantiated());
    EXPECT_LT(glm::distance(beside.Owner().transform.ToWorld({1, 0, 0}), glm::vec3(0)), 1e-5f);
    Object& straight = Containers::InstantiateAt(lamp, Containers::None, placed.Owner().transform, unturned);
    // Without the turn the point lies on the other side, at 1 + 1 = 2.
    EXPECT_LT(glm::distance(straight.transform.ToWorld({1, 0, 0}), {2, 0, 0}), 1e-5f);
}

TEST_F(TreeExtensionsTest, JointsGoBeforeWhatTheyHold) {
    lamp.SetActive(false);
    auto& joint = lamp.Add<RigidJoint>();
    auto& guest = room.Add<Guest>();
    const Ref<Component> first = &joint, second = &guest;
    DestroyRecursive(house, [](Component& component) { return !dynamic_cast<RigidBody*>(&component); });
    // The joint is gone as soon as the call returns, even on an inactive lamp, while the guest
    // further up lasts until a frame has run.
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    RunFrames(1);
    EXPECT_FALSE(second);
}

TEST_F(TreeExtensionsTest, AStateFollowsLater) {
    RunFrames(1);
    float start = 0;
    EXPECT_FALSE(DelayedState(false, true, 0.5f, start));
    RunSeconds(0.4);
    // Asking for the old state starts the delay afresh. Otherwise 0.8 seconds would have passed at
    // the next check but one, more than the 0.5 needed; so it takes until 0.4 + 0.2 = 0.6.
    EXPECT_FALSE(DelayedState(false, false, 0.5f, start));
    EXPECT_FALSE(DelayedState(false, true, 0.5f, start));
    RunSeconds(0.4);
    EXPECT_FALSE(DelayedState(false, true, 0.5f, start));
    RunSeconds(0.2);
    EXPECT_TRUE(DelayedState(false, true, 0.5f, start));
}

TEST_F(TreeExtensionsFileTest, SwitchesOthersWithItself) {
    Write("house.json", R"([{"name": "lamp", "active": false}, {"name": "switch", "components":
        [{"class": "PropagateActiveState", "objects": ["lamp"]}]}])");
    world.scenes.Load("house.json");
    RunFrames(1);
    Object* lamp = world.scenes.FindObject("lamp");
    ASSERT_TRUE(lamp);
    Object& power = *world.scenes.FindObject("switch");
    power.SetActive(false);
    // No frame has run since the switch went off, so the lamp follows within the call.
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
    // The shorter list sets the length: 7 and 8 have no partner and are left out.
    EXPECT_EQ(IterateWith(std::vector{1, 2, 3}, std::vector{4, 5, 6, 7, 8}).size(), 3);
}

}  // namespace
}  // namespace quib
