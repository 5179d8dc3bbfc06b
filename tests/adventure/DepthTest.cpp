/*
 * Tests what gives the flat rooms their depth: the drawing order, the size of characters, the
 * pushes on a slope and the pull of things on the camera. The drawing order is tested on objects
 * made by hand, and sizes and pushes through static functions whose results can be worked out on
 * paper. The last two tests load extra scenes into the house of AdventureTest, as they need its
 * characters and its camera.
 */
#include "adventure/AdventureTest.h"
#include "adventure/camera/AdventureCameraWeight.h"
#include "adventure/depth/AdventureDynamicSorted.h"
#include "adventure/depth/AdventureSortingGroup.h"
#include "adventure/depth/AdventureSortingReference.h"
#include "adventure/depth/CharacterScalerManager.h"
#include "adventure/walking/AdventurePushTrigger.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {
namespace {

class DepthTest : public EngineTest {
protected:
    // The place is relative to the room, or to whatever object is passed as such.
    SpriteRenderer& Place(Object& room, const std::string& name, glm::vec3 place, int layer = 0) {
        Object& object = Object::Create(name, &room);
        object.transform.SetLocalPosition(place);
        return object.Add<SpriteRenderer>([&](auto& sprite) { sprite.sortingLayer = layer; });
    }
};

TEST_F(DepthTest, LowerThingsAreDrawnInFront) {
    Object& room = Object::Create("room");
    // Orders depend on the place within the room. If this height of 10 counted, all expected
    // numbers would be off by 5000.
    room.transform.SetLocalPosition({0, 10, 0});
    SpriteRenderer &low = Place(room, "low", {0, -1, 0}), &high = Place(room, "high", {3, 1, 0});
    SpriteRenderer& near = Place(room, "near", {0, 0, 2});
    SpriteRenderer& fixed = Place(room, "fixed", {0, -1, 0}, 1);
    SpriteRenderer& vase = Place(room, "vase", {0, 2, 0});
    // It takes the order of the thing it stands on, 500, plus 1. Its own height of 2 would give
    // -1000 and put it behind.
    vase.Owner().Add<AdventureSortingReference>([&](auto& reference) {
        reference.sortingReference = &low.Owner();
        reference.orderOffset = 1;
    });
    auto& whole = Object::Create("table", &room).Add<SortingGroup>();
    whole.Owner().transform.SetLocalPosition({0, -2, 0});
    SpriteRenderer& part = Place(whole.Owner(), "leg", {0, -1, 0});
    part.sortingOrder = 7;
    SpriteRenderer& cat = Place(room, "cat", {0, 0, 0});
    // Has to come after all others: it sorts when it is added, and the checks below follow without
    // a frame in between. The order is 500 for each unit downwards and 500 for each unit of z, so
    // y = -1 gives 500 and z = 2 gives 1000.
    room.Add<AdventureSortingGroup>();
    EXPECT_EQ(low.sortingOrder, 500);
    EXPECT_EQ(high.sortingOrder, -500);
    EXPECT_EQ(near.sortingOrder, 1000);
    EXPECT_EQ(fixed.sortingOrder, 0) << "another layer";
    EXPECT_EQ(vase.sortingOrder, 501) << "stands on something";
    EXPECT_EQ(whole.sortingOrder, 1000);
    EXPECT_EQ(part.sortingOrder, 7) << "is sorted with the table";

    // The cat moves after the room was sorted, and this component brings its order up to date: 3
    // units down give 1500.
    cat.Owner().Add<AdventureDynamicSorted>();
    cat.Owner().transform.SetLocalPosition({0, -3, 0});
    RunFrames(1);
    EXPECT_EQ(cat.sortingOrder, 1500);
    Make<AdventureDynamicSorted>("ghost");
    EXPECT_EQ(TakeErrors(), "AdventureDynamicSorted: ghost has no sorting group or sprite renderer\n");
}

TEST_F(DepthTest, CharactersGetSmallerTowardsTheBack) {
    using ScalePoint = CharacterScalerManager::ScalePoint;
    // Between front and back the scale follows the height: halfway, at y = 2, it is 0.75, and
    // beyond the ends it stays at 1 or 0.5. The corner multiplies this by a factor for the way
    // sideways: 0.9 at x = 1 and 0.8 from x = 2 on, so (2, 2) gets 0.75 * 0.8 = 0.6. On the other
    // side it divides: at x = -2 it is 0.75 / 0.8 = 0.9375.
    const ScalePoint front{{0, 0}, 1}, back{{0, 4}, 0.5f}, corner{{2, 1}, 0.8f};
    struct Case {
        glm::vec2 place;
        float two, three;
    };
    for (const Case& one : {Case{{0, 0}, 1, 1},
                            {{0, 4}, 0.5f, 0.5f},
                            {{0, 2}, 0.75f, 0.75f},
                            {{3, -1}, 1, 0.8f},
                            {{2, 2}, 0.75f, 0.6f},
                            {{9, 2}, 0.75f, 0.6f},
                            {{1, 9}, 0.5f, 0.45f},
                            {{-2, 2}, 0.75f, 0.9375f}}) {
        SCOPED_TRACE(testing::Message() << one.place.x << ", " << one.place.y);
        EXPECT_FLOAT_EQ(*CharacterScalerManager::ScaleAt(one.place, front, back), one.two);
        EXPECT_FLOAT_EQ(*CharacterScalerManager::ScaleAt(one.place, front, back, corner), one.three);
    }
    // Two equal points give no direction to measure along, so the result is empty.
    EXPECT_FALSE(CharacterScalerManager::ScaleAt({1, 1}, front, front)) << "no size can be told";
}

TEST_F(DepthTest, APushIsStrongestAtItsStart) {
    const auto push = [](glm::vec2 place) {
        // The way leads from x = 0 to 4, and with 2 and 0.5 the full push is 1. It fades evenly:
        // halfway it is 0.5, at the end nothing.
        return *AdventurePushTrigger::Push(place, {0, 0}, {4, 0}, 2, 0.5f);
    };
    EXPECT_EQ(push({0, 1}), glm::vec2(1, 1));
    EXPECT_EQ(push({2, 1}), glm::vec2(2.5f, 1));
    EXPECT_EQ(push({4, 1}), glm::vec2(4, 1));
    // From x = -1 the character is set to 0. Being one of four units away from the start leaves
    // three quarters of the push, hence 0.75.
    EXPECT_EQ(push({-1, 1}), glm::vec2(0.75f, 1)) << "first onto the starting line";
    EXPECT_FALSE(AdventurePushTrigger::Push({1, 1}, {0, 0}, {0, 0}, 2, 0.5f));
}

// A name of its own because the tests of one suite must share a fixture, and DepthTest has no
// house.
class ScalerTest : public AdventureTest {};

TEST_F(ScalerTest, TwoScalersInOnePlaceLogOneErrorAndKeepTheScale) {
    // Front and Back have no position, so both lie at the origin and the weight between them is
    // NaN.
    Write("scalers.json", R"([
        {"name": "Front", "components": [{"class": "CharacterScaler", "characterScale": 2}]},
        {"name": "Back", "components": [{"class": "CharacterScaler", "characterScale": 0.5}]},
        {"name": "Depth", "components": [{"class": "CharacterScalerManager", "characterScaler1": "Front",
                                          "characterScaler2": "Back"}]}])");
    world.scenes.Load("scalers.json");
    // Several frames, to show that the error is logged once and not in each of them.
    RunFrames(5);
    EXPECT_EQ(TakeErrors(),
              "NaN value calculated for character scale. cs1DistanceWeight : NaN ; "
              "characterScaler1.characterScale : 2 ; characterScaler2.characterScale : 0.5\n");
    EXPECT_EQ(Find("Boy").transform.LocalScale().x, 1);
}

class CameraWeightTest : public AdventureTest {};

TEST_F(CameraWeightTest, ShiftsTheCameraWhenTheCharacterIsNear) {
    Write("weight.json", R"({"name": "Picture", "position": [4, 0], "components": [
        {"class": "AdventureCameraWeight", "influencePosition": true, "influenceRange": {"min": 2, "max": 6}}]})");
    world.scenes.Load("weight.json");
    RunFrames(1);
    const auto& weight = *Find("Picture").Get<AdventureCameraWeight>();
    // The influence is full up to a distance of 2 and ends at 6: from 4 units away it is (6 - 4) /
    // (6 - 2) = 0.5.
    EXPECT_FLOAT_EQ(weight.InfluenceFor({0, 0}), 0.5f);
    EXPECT_FLOAT_EQ(weight.InfluenceFor({3, 0}), 1);
    // Also 4 units away, but upwards, which counts for more than the same way sideways.
    EXPECT_FLOAT_EQ(weight.InfluenceFor({4, 4}), 0) << "farther away than it looks";
    RunSeconds(3);
    const float half = Camera::Main()->VisibleWidth() / 2;
    // The character at 0 weighs 1 and the picture at 4 weighs 0.5, which gives 4 * 0.5 / 1.5 = 4 /
    // 3. The room's right edge may stop the camera earlier, depending on the visible width.
    EXPECT_NEAR(PlaceOf(RoomCamera()).x, std::min(4 / 3.0f, 4 - half), 0.01f) << "a third of the way";
}

}  // namespace
}  // namespace quib
