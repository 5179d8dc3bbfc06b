#include <cmath>
#include <map>
#include <numbers>
#include <set>

#include "adventure/depth/AdventureSortingReference.h"
#include "adventure/input/AdventureInputManager.h"
#include "adventure/rooms/RoomPiece.h"
#include "adventure/walking/Ground.h"
#include "app/HouseTest.h"
#include "engine/drawing/Camera.h"
#include "game/catalog/HouseStory.h"
#include "input/labels/UIInputLabel.h"

namespace quib {
namespace {

/// With a gamepad or keys, the character's place decides which thing the button uses.
class HouseSelectionTest : public HouseTest {
protected:
    /// Where the player would stop when walking into a thing on the floor, from all sides.
    static std::vector<glm::vec2> SpotsAround(const AdventureHotspot& thing) {
        std::vector<glm::vec2> spots;
        if (thing.Get<AdventureSortingReference>()) return spots;  // it hangs on the wall
        static constexpr int directions = 12;
        for (int i = 0; i < directions; ++i) {
            const float angle = 2 * std::numbers::pi_v<float> * float(i) / directions;
            const glm::vec2 way(std::cos(angle), std::sin(angle));
            static constexpr float step = 0.05f, farthest = 2.5f, feet = 0.2f;
            for (float distance = 0; distance < farthest; distance += step) {
                const glm::vec2 spot = PlaceOf(thing) + way * (distance + feet);
                if (!Ground::IsGround(spot - way * feet) || !Ground::IsGround(spot)) continue;
                spots.push_back(spot);
                break;
            }
        }
        return spots;
    }

    AdventureHotspot* SelectedAt(glm::vec2 spot) {
        Walker().Owner().transform.SetWorldPosition({spot, 0});
        run->RunFrames(2);
        return dynamic_cast<AdventureHotspot*>(Player().Input()->Selected());
    }

    static void LookAt(const AdventureHotspot& thing, glm::vec2 from) {
        const glm::vec2 way = PlaceOf(thing) - from;
        Walker().SetFaceAngle(std::atan2(way.y, way.x));
    }

    /// From how many spots of the floor each thing is selected, wherever the character looks.
    std::map<const IInteractive*, int> CountSpots() {
        std::map<const IInteractive*, int> spots;
        const Rect area = Player().CurrentRoomInstance()->GetCameraLimits();
        static constexpr float step = 0.2f;
        for (float x = area.min.x; x < area.Max().x; x += step)
            for (float y = area.min.y; y < area.Max().y; y += step) {
                if (!Ground::IsGround({x, y})) continue;
                SelectedAt({x, y});
                std::set<const IInteractive*> selected;
                for (const float angle : {-2.4f, -0.8f, 0.8f, 2.4f}) {
                    Walker().SetFaceAngle(angle);
                    Walker().UpateProximity();
                    selected.insert(Player().Input()->Selected());
                }
                for (const IInteractive* one : selected)
                    ++spots[one];
            }
        return spots;
    }

    /// Names the spot in coordinates of the room's drawing.
    static std::string NameAt(const AdventureHotspot& thing, glm::vec2 spot) {
        const glm::vec2 place = (spot - PlaceOf(*Player().CurrentRoomInstance())) * glm::vec2(100, -100);
        return thing.Owner().Path() + " from " + std::to_string(int(place.x)) + ", " +
               std::to_string(int(place.y)) + "\n";
    }
};

TEST_F(HouseSelectionTest, EverythingIsSelectedFromItsPlaceAndFromAroundIt) {
    EnterHouse();
    TakeGamepad();
    std::string missed;
    for (const bool areStickersThere : {true, false}) {  // each of them hides the thing it sticks to
        SaveKeeper::Current().Save()->CollectItem(std::string(GameSave::All), !areStickersThere);
        for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
            Enter(*room, "");
            std::map<const IInteractive*, int> spots = CountSpots();
            for (const AdventureHotspot* thing : AllInRoom<AdventureHotspot>()) {
                const bool isSticker = thing->outcome.action == HotspotAction::Pickup;
                if (isSticker != areStickersThere) continue;
                const IInteractive* wanted = thing->ProxySelection() ? thing->ProxySelection() : thing;
                static constexpr int enough = 8;
                if (spots[wanted] < enough)
                    missed += thing->Owner().Path() + ": " + std::to_string(spots[wanted]) + " spots\n";
                const glm::vec2 place = thing->WalkTo()->transform.WorldPosition();
                LookAt(*thing, place);
                if (SelectedAt(place) != wanted) missed += NameAt(*thing, place);
            }
        }
    }
    EXPECT_EQ(missed, "");
    EndGame();
}

TEST_F(HouseSelectionTest, WhatTheCharacterLooksAtIsSelectedRatherThanItsNeighbour) {
    EnterHouse();
    TakeGamepad();
    struct Case {
        std::string room, thing;
        glm::vec2 spot;  // in the room's drawing
    };
    for (const auto& [room, name, spot] : std::vector<Case>{{"Bedroom", "Things/ball", {1265, 850}},
                                                            {"Bedroom", "Things/wardrobe", {1265, 850}},
                                                            {"Bedroom", "Things/window", {754, 708}},
                                                            {"Kitchen", "Things/chart", {302, 748}},
                                                            {"Garden", "Things/molehill", {800, 840}},
                                                            {"Garden", "Things/stone", {800, 840}},
                                                            {"Landing", "Things/art", {1785, 912}},
                                                            {"Landing", "Things/cushions", {1058, 752}},
                                                            {"Landing", "Things/attic-ladder", {1530, 750}},
                                                            {"Corridor", "Things/grandma-door", {275, 965}},
                                                            {"Corridor", "Things/dog", {1390, 601}},
                                                            {"Corridor", "Things/telephone", {694, 822}},
                                                            {"Bedroom", "Things/poster", {333, 803}},
                                                            {"Landing", "Things/ancestor", {1220, 676}},
                                                            {"ParentsRoom", "Things/books", {1200, 625}},
                                                            {"Attic", "Guests/pellin/Figure", {1785, 1028}},
                                                            {"Attic", "Guests/zendri/Figure", {400, 760}}}) {
        Enter(*Catalog::Current().Settings()->FindRoomAsset(room), "");
        const Object& here = Player().CurrentRoomInstance()->Owner();
        const auto& thing = *here.Find(name)->Get<AdventureHotspot>();
        const glm::vec2 place = here.transform.ToWorld({spot / glm::vec2(100, -100), 0});
        EXPECT_TRUE(Ground::IsGround(place)) << name;
        LookAt(thing, place);
        const AdventureHotspot* selected = SelectedAt(place);
        EXPECT_EQ(selected, &thing) << NameAt(thing, place) << (selected ? selected->Owner().Path() : "none");
    }
    EndGame();
}

TEST_F(HouseSelectionTest, APairIsNoLongerSelectedOnceItIsOutOfReach) {
    EnterHouse();
    TakeGamepad();
    std::string kept;
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "");
        for (const AdventureHotspot* thing : AllInRoom<AdventureHotspot>()) {
            if (!thing->SecondaryHotspot()) continue;
            const glm::vec2 place = thing->WalkTo()->transform.WorldPosition();
            LookAt(*thing, place);
            EXPECT_EQ(SelectedAt(place), thing);
            if (SelectedAt(place + glm::vec2(100, 0))) kept += thing->Owner().Path() + "\n";
        }
    }
    EXPECT_EQ(kept, "");
    EndGame();
}

TEST_F(HouseSelectionTest, AClickedThingShowsItsKeyOnceKeysAreUsed) {
    EnterHouse();
    const auto& photo =
        *Player().CurrentRoomInstance()->Owner().Find("Things/photo")->Get<AdventureHotspot>();
    auto& devices = run->world.Part<Devices>();
    devices.Set(MouseControl::Position, Camera::Main()->WorldToScreen({*PlaceToTap(photo), 0}));
    devices.Press(MouseControl::Left);
    run->RunFrames(2);
    devices.Release(MouseControl::Left);
    run->RunFrames(300);
    ASSERT_EQ(Player().Input()->Selected(), &photo);
    EXPECT_TRUE(AllInRoom<UIInputLabel>().empty());
    devices.Press(Key::W);
    run->RunFrames(1);
    EXPECT_EQ(Player().Input()->Selected(), &photo);
    EXPECT_EQ(AllInRoom<UIInputLabel>().size(), 1);
    EndGame();
}

TEST_F(HouseSelectionTest, KeysUseTheNearestThingEvenBeforeHeWalks) {
    EnterHouse();
    EXPECT_FALSE(Player().Input()->Selected());
    run->world.Part<Devices>().Press(Key::E);
    run->RunFrames(2);
    EXPECT_TRUE(Player().Input()->Selected());
    GoToLevel(*Assets::Get<BattleLevel>("game/levels/vorn-1.json"));
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Bedroom"), "start");
    EXPECT_TRUE(Player().Input()->Selected()) << "after a battle";
    EndGame();
}

TEST_F(HouseSelectionTest, HeLooksTheWayHeWentWhicheverKeyIsReleasedFirst) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    const auto angleAfter = [&](int framesWithOneKey) {
        devices.Press(Key::S);
        devices.Press(Key::D);
        run->RunFrames(10);
        devices.Release(Key::S);
        run->RunFrames(framesWithOneKey);
        devices.Release(Key::D);
        run->RunFrames(2);
        return Walker().FaceAngle();
    };
    EXPECT_FLOAT_EQ(angleAfter(3), FaceDirectionToAngle(FaceDirection::RightDown));
    EXPECT_FLOAT_EQ(angleAfter(10), FaceDirectionToAngle(FaceDirection::Right)) << "he means it";
    EndGame();
}

TEST_F(HouseSelectionTest, SomethingIsSelectedFromEverySideOfAThing) {
    EnterHouse();
    TakeGamepad();
    std::string blind;
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "");
        for (const AdventureHotspot* thing : AllInRoom<AdventureHotspot>())
            for (glm::vec2 spot : SpotsAround(*thing))
                if (!SelectedAt(spot)) blind += NameAt(*thing, spot);
    }
    EXPECT_EQ(blind, "");
    EndGame();
}

TEST_F(HouseSelectionTest, LookingAtADoorFromCloseByMeansTheDoor) {
    EnterHouse();
    SaveKeeper::Current().Save()->CollectItem(std::string(GameSave::All), false);  // some are on doors
    TakeGamepad();
    std::string wrong;
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "");
        for (const AdventureHotspot* door : AllInRoom<AdventureHotspot>()) {
            if (door->outcome.action != HotspotAction::LoadRoom) continue;
            for (const glm::vec2 aside :
                 {glm::vec2(0, 0), {-0.35f, 0}, {0.35f, 0}, {-0.3f, -0.2f}, {0.3f, -0.2f}}) {
                const glm::vec2 spot = glm::vec2(door->WalkTo()->transform.WorldPosition()) + aside;
                if (!Ground::IsGround(spot)) continue;
                LookAt(*door, spot);
                if (SelectedAt(spot) != door) wrong += NameAt(*door, spot);
            }
        }
    }
    EXPECT_EQ(wrong, "");
    EndGame();
}

TEST_F(HouseSelectionTest, ADoorStaysSelectedWhileTheCharacterSlidesAlongItsWall) {
    EnterHouse();
    TakeGamepad();
    auto& devices = run->world.Part<Devices>();
    std::string lost;
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "");
        for (const AdventureHotspot* door : AllInRoom<AdventureHotspot>()) {
            if (door->outcome.action != HotspotAction::LoadRoom) continue;
            const glm::vec2 place = door->WalkTo()->transform.WorldPosition();
            for (const glm::vec2 way : {glm::vec2(-1, -1), {1, -1}, {-1, 1}, {1, 1}}) {
                if (glm::dot(PlaceOf(*door) - place, way) < 0) continue;
                SelectedAt(place);
                devices.Set(GamepadControl::LeftStick, glm::normalize(way));
                run->RunFrames(60);
                devices.Set(GamepadControl::LeftStick, {0, 0});
                run->RunFrames(2);
                static constexpr float beside = 0.5f;
                const bool isThere = glm::distance(PlaceOf(Walker()), place) < beside;
                if (isThere && Player().Input()->Selected() != door) lost += NameAt(*door, PlaceOf(Walker()));
            }
        }
    }
    EXPECT_EQ(lost, "");
    EndGame();
}

TEST_F(HouseSelectionTest, TheThingThatLeadsIntoTheNextBattleIsSelectedFirst) {
    EnterHouse(0);
    TakeGamepad();
    std::string wrong;
    for (const HouseStory::Chapter& chapter : Assets::Get<HouseStory>("game/house.json")->chapters) {
        Enter(*Assets::Get<RoomAsset>("game/rooms/" + chapter.in.room + ".json"), "");
        const Object& room = Player().CurrentRoomInstance()->Owner();
        const auto& awake = *room.Find("Things/" + chapter.in.thing)->Get<AdventureHotspot>();
        EXPECT_EQ(awake.Get<RoomPiece>()->CurrentState(), "awake");
        for (glm::vec2 spot : SpotsAround(awake)) {
            const AdventureHotspot* selected = SelectedAt(spot);
            const auto distanceTo = [&](const AdventureHotspot& thing) {
                return glm::distance(spot, glm::vec2(thing.WalkTo()->transform.WorldPosition()));
            };
            const bool isBeforeAnother = selected && distanceTo(*selected) < distanceTo(awake);
            if (selected != &awake && !isBeforeAnother) wrong += NameAt(awake, spot);
        }
        for (const AdventureHotspot* other : AllInRoom<AdventureHotspot>()) {
            const IInteractive* wanted = other->ProxySelection() ? other->ProxySelection() : other;
            const glm::vec2 place = other->WalkTo()->transform.WorldPosition();
            LookAt(*other, place);
            if (SelectedAt(place) != wanted) wrong += NameAt(*other, place);
        }
        SaveKeeper::Current().Save()->CompleteChapter(*chapter.chapter);
    }
    EXPECT_EQ(wrong, "");
    EndGame();
}

}  // namespace
}  // namespace quib
