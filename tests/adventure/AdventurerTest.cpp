/*
 * Tests how the characters walk, change rooms and are followed by the camera, in the house of
 * AdventureTest. Most tests start something, let simulated time pass and compare places with those
 * that follow from the speeds of 1 and 2 units a second. Walks begin through WalkTo, the stick or
 * a tap; a new walk, a lock or the loss of the room can end or refuse them. The last tests cover
 * zooming with two fingers and a story that takes over the camera.
 */
#include <glm/geometric.hpp>

#include "adventure/AdventureTest.h"
#include "adventure/house/InputLock.h"
#include "adventure/rooms/Room.h"

namespace quib {
namespace {

class AdventurerTest : public AdventureTest {
protected:
    /// Logs who arrived where.
    Routine Escort(glm::vec2 target, std::string name, bool forced = false) {
        // The wait yields true on arrival and false if another walk took over. The name is passed
        // by value because the routine outlives the call that started it.
        const bool arrived = co_await Walker().WalkTo(target, FaceDirection::None, forced);
        log += name + (arrived ? " arrived " : " gave way ");
    }
    // Empties the log, so the next check sees just what happened since.
    std::string Take() { return std::exchange(log, ""); }

    std::string log;
};

TEST_F(AdventurerTest, EachRoomsCharacterAppearsAtItsDoor) {
    EXPECT_EQ(Walker().Owner().Name(), "Boy");
    EXPECT_FALSE(world.scenes.FindObject("Dog")) << "he waits";
    Enter("parlour", "door");
    // The door's place within the parlour is also its place in the world, as that room lies at the
    // origin. It faces left, which is an angle of pi.
    EXPECT_EQ(PlaceOf(Walker()), glm::vec2(3.5f, 0));
    EXPECT_NEAR(Walker().FaceAngle(), 3.14159f, 1e-4f);
    EXPECT_EQ(Walker().Owner().Parent(), &Find("Parlour"));

    // He stood at the door before, so (0, 0) shows that an unknown point moves him to the middle
    // and doesn't leave him where he was.
    Enter("parlour", "chimney");
    EXPECT_EQ(PlaceOf(Walker()), glm::vec2(0, 0));
    EXPECT_EQ(TakeErrors(), "No spawn point 'chimney' found in room Parlour\n");

    Enter("cellar");
    EXPECT_EQ(Walker().Owner().Name(), "Dog");
    EXPECT_EQ(PlaceOf(Walker()), glm::vec2(8, 0));
    EXPECT_FALSE(world.scenes.FindObject("Boy"));
}

TEST_F(AdventurerTest, CharactersOutliveTheRoomsTheyVisit) {
    const Ref<AdventureCharacter> boy = &Walker();
    // The boy is a child of this room, and would be destroyed along with it if he weren't taken
    // out first.
    Find("Parlour").Destroy();
    RunFrames(2);
    ASSERT_TRUE(boy);
    EXPECT_FALSE(boy->Owner().Parent());
}

TEST_F(AdventurerTest, WalksToFarPlacesFaster) {
    // A distance of 2 is below runMinDistance, so he walks and is at x = 1 after a second.
    Walker().WalkTo({2, 0});
    RunSeconds(1);
    EXPECT_NEAR(PlaceOf(Walker()).x, 1, 0.05f);
    // From 1 to -3 it is 4 units, enough to run: after a second he has covered 2 of them.
    Walker().WalkTo({-3, 0});
    RunSeconds(1);
    EXPECT_NEAR(PlaceOf(Walker()).x, -1, 0.1f) << "it runs";
    // The remaining unit would take a second at walking speed. He arrives within 0.6 because a
    // walk that follows a run keeps its speed.
    Walker().WalkTo({-2, 0}, FaceDirection::Up);
    RunSeconds(0.6);
    EXPECT_EQ(PlaceOf(Walker()), glm::vec2(-2, 0)) << "and runs on, however short the rest is";
    EXPECT_FALSE(Walker().IsWalking());
    EXPECT_EQ(AngleToFaceDirection(Walker().FaceAngle()), FaceDirection::Up);
    EXPECT_EQ(Walker().CurrentFloorType(), AdventureFloor::FloorType::Wood);

    // Neither floor reaches that far up, so the walk is refused with an error.
    Walker().WalkTo({9, 9});
    EXPECT_EQ(TakeErrors(), "Could not find ground at target point (9, 9) on Boy\n");
    EXPECT_FALSE(Walker().IsWalking());
}

TEST_F(AdventurerTest, AMarkLiesWhereHeGoesUntilHeIsThere) {
    Object& mark = Object::Create("Mark");
    mark.SetActive(false);
    const auto isSeenAt = [&](glm::vec2 place) {
        // Searching below the parlour also checks that the mark was put into the room, as it was
        // created outside of it.
        const Object* seen = world.scenes.FindObject("Parlour")->Find("Mark");
        return seen && seen->IsActive() && glm::vec2(seen->transform.WorldPosition()) == place;
    };
    // The way of one unit takes a second: the mark is still there after 0.5 and gone after 1.1.
    // The way back shows that it can be used again.
    Walker().WalkTo({1, 0}, FaceDirection::Up, false, true, {&mark, nullptr});
    RunSeconds(0.5);
    EXPECT_TRUE(isSeenAt({1, 0}));
    RunSeconds(0.6);
    EXPECT_FALSE(isSeenAt({1, 0}));
    Walker().WalkTo({0, 0}, FaceDirection::Up, false, true, {&mark, nullptr});
    RunSeconds(0.5);
    EXPECT_TRUE(isSeenAt({0, 0}));
}

TEST_F(AdventurerTest, AWalkEndsWithItsRoom) {
    Object& mark = Object::Create("Mark");
    mark.SetActive(false);
    Walker().WalkTo({3, 0}, FaceDirection::Up, false, true, {&mark, nullptr});
    RunFrames(5);
    // Without a current room the walk ends at once, not at the next frame. The mark is hidden and
    // is found below the Adventure object afterwards, so it doesn't stay in the room that was
    // left.
    Player().SetCurrentRoomAsset(nullptr);
    EXPECT_FALSE(Walker().IsWalking());
    EXPECT_FALSE(Find("Adventure").Find("Mark")->IsActive());
}

TEST_F(AdventurerTest, ANewWalkEndsTheOneBeforeAndALockRefusesAll) {
    Input().Start(Escort({3, 0}, "first"));
    RunFrames(5);
    // The first walk has had just five frames for its 3 units, so it is still under way. It has to
    // give way before the second arrives, as the order in the log shows.
    Input().Start(Escort({1, 0}, "second"));
    RunSeconds(1.2);
    EXPECT_EQ(Take(), "first gave way second arrived ");

    {
        // Holds until the end of this block. Meanwhile WalkTo and Walk are refused, and just a
        // forced walk gets through.
        const InputLock lock;
        EXPECT_FALSE(Walker().WalkTo({0, 0}));
        Walker().Walk({1, 0}, false);
        EXPECT_EQ(PlaceOf(Walker()), glm::vec2(1, 0));
        Input().Start(Escort({0, 0}, "forced", true));
        RunFrames(2);
        Walker().WalkStop();
        EXPECT_TRUE(Walker().IsWalking()) << "nor can it be stopped";
        RunSeconds(1.1);
        EXPECT_EQ(Take(), "forced arrived ");
    }
    // The lock is gone with its block, so an ordinary walk is accepted again.
    EXPECT_TRUE(Walker().WalkTo({1, 0}));
}

TEST_F(AdventurerTest, IsLedByAStickAndStandsStillWhenAStoryBegins) {
    devices.Set(GamepadControl::LeftStick, {1, 0});
    RunSeconds(1);
    EXPECT_NEAR(PlaceOf(Walker()).x, 1, 0.05f);
    // The stick stays pushed: half a second of running adds one more unit.
    devices.Press(GamepadControl::RightShoulder);
    RunSeconds(0.5);
    EXPECT_NEAR(PlaceOf(Walker()).x, 2, 0.1f);
    // The stick and the button are still held, so it is the lock that stops him.
    Input().SetLockAdventureInput(true);
    RunSeconds(0.5);
    EXPECT_NEAR(PlaceOf(Walker()).x, 2, 0.1f);
    EXPECT_FALSE(Input().IsInputActive());
    EXPECT_TRUE(Input().PerformMenuAction()) << "no menu opens now";
}

TEST_F(AdventurerTest, SeesTheRoomsToWhichItHasAReason) {
    Room& cellar = *Find("Cellar").Get<Room>();
    // Names the rooms whose things are shown, in a fixed order, so that the result can be compared
    // as one string.
    const auto seen = [&] {
        std::string rooms;
        for (const char* room : {"Parlour", "Cellar"})
            if (Find(room).Find("Things")->IsActive()) rooms += room;
        return rooms;
    };
    EXPECT_EQ(seen(), "Parlour");
    // Reasons to show a room are counted. One call is balanced by one ClearVisible; the second
    // finds none left and logs an error.
    cellar.MarkVisible(false);
    EXPECT_EQ(seen(), "ParlourCellar");
    cellar.ClearVisible(false);
    EXPECT_EQ(seen(), "Parlour");
    cellar.ClearVisible(false);
    EXPECT_EQ(TakeErrors(), "Room 'Cellar' is hidden more often than it was shown\n");

    Put(Walker(), {3.5f, 3});
    RunFrames(2);
    EXPECT_EQ(seen(), "ParlourCellar") << "from the passage";
    Put(Walker(), {0, 0});
    RunFrames(2);
    EXPECT_EQ(seen(), "Parlour");
}

TEST_F(AdventurerTest, TheCameraFollowsWithinTheRoom) {
    RunSeconds(2);
    EXPECT_LT(glm::distance(PlaceOf(RoomCamera()), {0, 0}), 0.01f);
    EXPECT_FLOAT_EQ(Camera::Main()->size, 2);
    const float half = Camera::Main()->VisibleWidth() / 2;
    Put(Walker(), {3.5f, 3.5f});
    RunSeconds(3);
    // The camera's size is half the visible height. The upper edge at 4 therefore stops it at y =
    // 4 - 2, and the right one at half the visible width from the wall.
    EXPECT_NEAR(PlaceOf(RoomCamera()).x, 4 - half, 0.02f);
    EXPECT_NEAR(PlaceOf(RoomCamera()).y, 2, 0.02f);

    const Rect limits{{0, 0}, {10, 4}};
    // Half the height is 1 and the width twice the height, so the nearest place to (9, 9) is (10 -
    // 2, 4 - 1). In the next case 3 to either side don't fit into a height of 4, which leaves the
    // middle, 2. Empty limits change nothing.
    EXPECT_EQ(AdventureCameraMovement::ApplyLimits({9, 9}, limits, 1, 2), glm::vec2(8, 3));
    EXPECT_EQ(AdventureCameraMovement::ApplyLimits({9, 9}, limits, 3, 1), glm::vec2(7, 2))
        << "too low to choose";
    EXPECT_EQ(AdventureCameraMovement::ApplyLimits({9, 9}, {}, 3, 1), glm::vec2(9, 9));
}

TEST_F(AdventurerTest, TwoFingersPullTheRoomCloser) {
    const float before = RoomCamera().Zoom();
    const auto spreadTo = [&](float apart) {
        for (int finger : {0, 1})
            devices.FingerMoved(finger, {400 + (finger ? apart : -apart), 300});
        RunFrames(1);
    };
    for (int finger : {0, 1})
        devices.FingerDown(finger, {finger ? 450 : 350, 300});
    RunFrames(1);
    spreadTo(75);
    // The fingers were 100 apart and are now 150, so the visible size shrinks to two thirds: from
    // 2 to about 1.33, which is within the zoom range.
    EXPECT_NEAR(RoomCamera().Zoom(), before * 50 / 75, 0.01f);
    spreadTo(50);
    EXPECT_NEAR(RoomCamera().Zoom(), before, 0.01f);
}

TEST_F(AdventurerTest, AFingerThatRestsDuringAZoomIsNoTap) {
    const auto touch = [&](bool zooms) {
        devices.FingerDown(0, {500, 300});
        RunFrames(1);
        if (zooms) {
            devices.FingerDown(1, {550, 300});
            RunFrames(1);
            devices.FingerMoved(1, {650, 300});
            RunFrames(1);
            devices.FingerUp(1, {650, 300});
        }
        // The first finger never moved, so by itself this would look like a tap.
        devices.FingerUp(0, {500, 300});
        RunFrames(2);
        return Walker().IsWalking();
    };
    // The zoom has to come first: the tap starts a walk, which would still be running at the other
    // check.
    EXPECT_FALSE(touch(true));
    EXPECT_TRUE(touch(false));
}

/// Takes over the camera.
struct Story : Tracked, IAdventureCameraOverrideTarget {
    bool OverridePosition() const override { return true; }
    glm::vec2 Position() const override { return {1, 1}; }
    bool OverrideZoom() const override { return true; }
    float Zoom() const override { return 1.5f; }
};

TEST_F(AdventurerTest, AStoryHasTheCameraUntilAnotherTakesIt) {
    Story one, other;
    const RoutineHandle arrival = RoomCamera().Start(RoomCamera().MoveToTarget(&one));
    RunFrames(5);
    EXPECT_TRUE(arrival.IsRunning());
    // Both the story and the player now ask for a zoom. The story's 1.5 wins while it is the
    // target.
    RoomCamera().ZoomTo(3, true);
    RunSeconds(3);
    EXPECT_FALSE(arrival.IsRunning());
    EXPECT_LT(glm::distance(PlaceOf(RoomCamera()), {1, 1}), 0.1f);
    EXPECT_NEAR(Camera::Main()->size, 1.5f, 0.02f) << "the player has no say";

    const RoutineHandle replaced = RoomCamera().Start(RoomCamera().MoveToTarget(&other));
    // Taking the target away during the journey has to end the routine, or whoever waits for it
    // would wait forever.
    RoomCamera().SetCustomTarget(nullptr);
    RunFrames(2);
    EXPECT_FALSE(replaced.IsRunning());
    // Without a story the player's zoom counts again, limited to the range's maximum of 3.
    RoomCamera().ZoomTo(9, true);
    EXPECT_FLOAT_EQ(RoomCamera().Zoom(), 3);
}

}  // namespace
}  // namespace quib
