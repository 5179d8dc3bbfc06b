/*
 * Checks when a room is shown, how it moves and brightens, and when it becomes the current one.
 * The fixture loads a shed that takes a second to rise from 5 units below and a barn beside it,
 * each with a trigger leading to the other. Tests either ask for the shed directly with
 * MarkVisible and ClearVisible or put the walker at places around the doorway and let the triggers
 * do it. Halfway checks at 0.5 seconds and final ones after more than a second follow from that
 * duration.
 */
#include "adventure/rooms/Room.h"

#include "adventure/AdventureTest.h"
#include "adventure/walking/WalkNode.h"
#include "engine/data/Assets.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {
namespace {

/// A shed, which fades in from the dark, and the barn next to it, where the dog walks.
class RoomTest : public AdventureTest {
protected:
    RoomTest() {
        for (const std::string room : {"shed", "barn"})
            Write(room + ".json", R"({"class": "RoomAsset", "identifier": ")" + room + "\"}");
        // Positions of children are relative: the shed's Side lies at 20 + 3.5 = 23.5 and the
        // barn's at 28 - 3.6 = 24.4, so the two doorways are close together. Only the barn names
        // another playerCharacter.
        Write("yard.json", R"([
            {"name": "Shed", "position": [20, 0],
             "components": [{"class": "Room", "roomAsset": "shed.json", "visualsContainer": "Shed/Things",
                             "transition": ["Move", "Color"], "moveOffset": 5, "moveDuration": 1}],
             "children": [
                {"name": "Things", "children": [
                    {"name": "Dark", "components": [{"class": "SpriteRenderer", "material": "veil.json"}]},
                    {"name": "Rake", "components": [{"class": "SpriteRenderer"}]}]},
                {"name": "Side", "position": [3.5, 0], "components": [
                    {"class": "BoxCollider", "isTrigger": true}, {"class": "RoomTrigger", "roomTo": "barn.json"}]}]},
            {"name": "Barn", "position": [28, 0],
             "components": [{"class": "Room", "roomAsset": "barn.json", "playerCharacter": "Quib"}],
             "children": [
                {"name": "Side", "position": [-3.6, 0], "components": [
                    {"class": "BoxCollider", "isTrigger": true},
                    {"class": "RoomTrigger", "roomTo": "shed.json", "frontTrigger": true}]}]}])");
        world.scenes.Load("yard.json");
        RunFrames(2);
    }
    Room& Shed() { return *Find("Shed").Get<Room>(); }
    Object& Things() { return *Find("Shed").Find("Things"); }
    const Color& ColorOf(const std::string& thing) {
        return Things().Find(thing)->Get<SpriteRenderer>()->color;
    }
};

TEST_F(RoomTest, RisesAndBrightensWhenThereIsAReasonToSeeIt) {
    EXPECT_FALSE(Things().IsActive());
    EXPECT_EQ(Things().transform.LocalPosition().y, -5);
    Shed().MarkVisible(false);
    RunSeconds(0.5);
    EXPECT_TRUE(Things().IsActive());
    EXPECT_GT(Things().transform.LocalPosition().y, -5);
    EXPECT_LT(Things().transform.LocalPosition().y, 0);
    // The dark differs from the rake by its veil material. It is half transparent midway and gone
    // at the end, while the rake's colour is never touched.
    EXPECT_NEAR(ColorOf("Dark").a, 0.5f, 0.05f);
    RunSeconds(0.6);
    EXPECT_EQ(Things().transform.LocalPosition().y, 0);
    EXPECT_EQ(ColorOf("Dark").a, 0);
    EXPECT_EQ(ColorOf("Rake"), Color{}) << "things keep their colours";

    Shed().ClearVisible(false);
    RunSeconds(0.5);
    EXPECT_TRUE(Things().IsActive()) << "it can be seen until it is down";
    RunSeconds(0.6);
    EXPECT_FALSE(Things().IsActive());
}

TEST_F(RoomTest, ARoomNeededAgainWhileItDisappearsStays) {
    Shed().MarkVisible(true);
    Shed().ClearVisible(false);
    RunSeconds(0.5);
    // The shed is halfway down, with half a second to go. That movement must be given up, for if
    // it ran to its end within the next 1.5 seconds, it would switch the things off although they
    // are needed.
    Shed().MarkVisible(false);
    RunSeconds(1.5);
    EXPECT_TRUE(Things().IsActive());
    EXPECT_EQ(Things().transform.LocalPosition().y, 0);
}

TEST_F(RoomTest, TheCurrentRoomChangesInTheDoorway) {
    Enter("shed");
    // There and back again: a place must give the same room from either side. At 23.5, in the
    // middle of the shed's own trigger, one is still in the shed, and the change happens before
    // 23.95.
    const std::pair<float, const char*> steps[] = {{20, "shed"},     {23.5f, "shed"}, {23.95f, "barn"},
                                                   {24.6f, "barn"},  {27, "barn"},    {24.6f, "barn"},
                                                   {23.95f, "barn"}, {23.5f, "shed"}, {20, "shed"}};
    for (const auto& [x, room] : steps) {
        Put(Walker(), {x, 0});
        RunFrames(2);
        EXPECT_EQ(Player().CurrentRoom()->identifier, room) << "at " << x;
        EXPECT_EQ(Walker().Owner().Name(), room == std::string("barn") ? "Dog" : "Boy");
        // Longer than the movement of one second, so the shed is either fully up or gone. It stays
        // visible at 24.6, though the barn is current there, and is hidden only further in, at 27.
        RunSeconds(1.2);
        EXPECT_EQ(Things().IsActive(), x < 25) << "at " << x;
    }
}

TEST_F(RoomTest, DoorwaysOnlyLeadIntoLoadedRooms) {
    const auto doorway = [&](const std::string& room, const std::string& next) -> WalkNode& {
        return Object::Create("Doorway", &Find(room)).Add<WalkNode>([&](WalkNode& node) {
            node.roomEdge = Assets::Get<RoomAsset>(next);
        });
    };
    WalkNode& inner = doorway("Parlour", "cellar.json");
    WalkNode& other = doorway("Parlour", "shed.json");
    WalkNode& outer = doorway("Cellar", "parlour.json");
    ASSERT_EQ(inner.Edges().size(), 1u);
    // Two doorways are joined when each names the room of the other. Nobody enters the edge by
    // hand: it is found through roomEdge, and it must vanish together with the cellar.
    EXPECT_EQ(inner.Edges().front(), &outer);
    EXPECT_TRUE(other.Edges().empty()) << "the shed has no door to here";
    Find("Cellar").Destroy();
    RunFrames(1);
    EXPECT_TRUE(inner.Edges().empty());
}

}  // namespace
}  // namespace quib
