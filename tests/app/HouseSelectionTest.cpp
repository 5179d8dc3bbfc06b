/*
 * Checks which hotspot of a room ends up selected, depending on where the character stands, where
 * he looks and how he got there. The tests enter a room, put or walk him to a spot, run a few
 * frames and compare what the player's input reports with the hotspot they expect. Those that loop
 * over many rooms mostly gather their misses as text and expect it to be empty at the end, so one
 * run lists them all. The helpers share the running game `run`; SelectedAt moves the character but
 * doesn't turn him, so the face angle has to be set before it is called.
 */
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
            // Searches outwards from the thing in steps of 0.05 and takes the first distance with
            // floor both there and 0.2 further on, where the character is put. Floor found at 0.3,
            // say, gives a spot 0.5 away from the thing. A direction without floor within 2.5 adds
            // nothing, so there may be fewer than twelve spots, or none.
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

    // Puts the character on the spot without walking, then runs two frames so that the selection
    // can follow before it is read. Null if nothing is selected, or if the selected thing is no
    // AdventureHotspot. Some callers drop the result and use this only to move him.
    AdventureHotspot* SelectedAt(glm::vec2 spot) {
        Walker().Owner().transform.SetWorldPosition({spot, 0});
        run->RunFrames(2);
        return dynamic_cast<AdventureHotspot*>(Player().Input()->Selected());
    }

    // Turns the character to the angle from the given point to the thing, wherever he stands at
    // the moment. So `from` should be the spot that he is put on next. A thing straight above it
    // gives pi / 2, one to the left gives pi.
    static void LookAt(const AdventureHotspot& thing, glm::vec2 from) {
        const glm::vec2 way = PlaceOf(thing) - from;
        Walker().SetFaceAngle(std::atan2(way.y, way.x));
    }

    /// Walks straight towards the thing with keys, until it is reached or something stops him. Returns where
    /// he ended up; none if there is no floor on that side.
    std::optional<glm::vec2> WalkUpTo(const AdventureHotspot& thing, glm::vec2 way) {
        const Rect picture = thing.Get<SpriteRenderer>()->Bounds();
        // How much of the picture's height counts as standing on the floor: 0.6 of its width, but
        // never more than the whole height. For a picture 2 wide and 3 high that is 1.2, so he
        // aims 0.6 above its lower edge. Things on the wall are aimed at in their middle.
        const float foot = std::min(picture.size.y, picture.size.x * 0.6f);
        const bool isOnWall = thing.Get<AdventureSortingReference>();
        const glm::vec2 aim(picture.Center().x, isOnWall ? picture.Center().y : picture.min.y + foot / 2);
        static constexpr float farthest = 3, runUp = 1, step = 0.05f;
        float distance = 0;
        // Backs away from the aim, against the walking direction, until there is floor. This is
        // the edge nearest to the thing on that side.
        while (distance < farthest && !Ground::IsGround(aim - way * distance))
            distance += step;
        if (distance >= farthest) return std::nullopt;
        const float edge = distance;
        // Backs away by up to 1 more for a run-up. The next step is tested before it is taken, so
        // that he starts on the floor even if it ends sooner.
        while (distance < edge + runUp && Ground::IsGround(aim - way * (distance + step)))
            distance += step;
        SelectedAt(aim - way * distance);
        HoldKeys(way, true);
        glm::vec2 place = PlaceOf(Walker());
        for (int frame = 0; frame < 60; ++frame) {
            run->RunFrames(1);
            // After the exchange `last` is where he was one frame ago and `place` is where he is
            // now.
            const glm::vec2 last = std::exchange(place, PlaceOf(Walker()));
            static constexpr float slow = 0.03f;
            // Ends the walk when he got less than 0.03 further along the way in one frame, or when
            // he has passed the aim. The first two frames are exempt from the test for slowness,
            // or a start that takes a moment would look like an obstacle.
            if ((frame > 1 && glm::dot(place - last, way) < slow) || glm::dot(aim - place, way) < 0) break;
        }
        // The keys have to be released with the same direction as they were pressed, or he would
        // keep walking in whatever comes next.
        HoldKeys(way, false);
        run->RunFrames(1);
        return place;
    }

    // Presses or releases the keys that make up a direction: {0.7, -0.7} means D and S, {-1, 0}
    // only A. Two keys at most are involved, because opposite ones get the same number with
    // opposite signs.
    void HoldKeys(glm::vec2 way, bool areDown) {
        auto& devices = run->world.Part<Devices>();
        const auto hold = [&](Key key, float part) {
            // Leaves out the negative side of each axis, and also the tiny remainders from cosine
            // and sine: the cosine of pi / 2 is not quite zero as a float and would otherwise hold
            // a second key.
            if (part < 0.1f) return;
            areDown ? devices.Press(key) : devices.Release(key);
        };
        hold(Key::D, way.x);
        hold(Key::A, -way.x);
        hold(Key::W, way.y);
        hold(Key::S, -way.y);
    }

    /// The first thing that somebody as wide as the character would bump into on the screen. None if he is on
    /// one already, or behind it.
    static const IInteractive* FirstAhead(glm::vec2 place, glm::vec2 way) {
        if (TapTarget(place).interactive) return nullptr;
        // The row of probes is raised by 0.4 when he walks sideways and not at all when he walks
        // straight up or down. `left` is the way turned by 90 degrees and spreads the probes over
        // his width.
        const glm::vec2 body = place + glm::vec2(0, 0.4f * std::abs(way.x)), left(-way.y, way.x);
        // Nearer rows come first, and in each row the middle comes before the sides. So a thing
        // 0.3 ahead and 0.4 aside wins over one that is 0.5 straight ahead.
        for (float distance = 0.1f; distance < 1.6f; distance += 0.1f)
            for (const float aside : {0.0f, 0.2f, -0.2f, 0.4f, -0.4f})
                if (auto* seen = TapTarget(body + way * distance + left * aside).interactive) return seen;
        return nullptr;
    }

    /// Also true for a sticker on the thing, and for the pair it is used with.
    static bool IsOrSticksTo(const AdventureHotspot* selected, const AdventureHotspot& thing) {
        // Compares the places from which the things are used instead of the pointers. Anything
        // else that shares the place within 0.01 is therefore accepted too; no selection at all is
        // not.
        return selected && glm::distance(PlaceOfUse(*selected), PlaceOfUse(thing)) < 0.01f;
    }
    // The thing needs a WalkTo, which is where the character stands to use it, not where the thing
    // itself is.
    static glm::vec2 PlaceOfUse(const AdventureHotspot& thing) {
        return thing.WalkTo()->transform.WorldPosition();
    }

    /// From how many spots of the floor each thing is selected, wherever the character looks.
    std::map<const IInteractive*, int> CountSpots() {
        // Spots where nothing is selected are counted as well, under the null key.
        std::map<const IInteractive*, int> spots;
        const Rect area = Player().CurrentRoomInstance()->GetCameraLimits();
        // The grid covers what the camera can show of the room, in steps of 0.2. Points off the
        // floor are skipped, so the numbers depend on how much floor there is around a thing.
        static constexpr float step = 0.2f;
        for (float x = area.min.x; x < area.Max().x; x += step)
            for (float y = area.min.y; y < area.Max().y; y += step) {
                if (!Ground::IsGround({x, y})) continue;
                // Only moves him there. What is selected is read below, once for each direction.
                SelectedAt({x, y});
                std::set<const IInteractive*> selected;
                // The eight directions from -135 to 180 degrees, 45 degrees apart.
                for (int i = -3; i <= 4; ++i) {
                    Walker().SetFaceAngle(float(i) * std::numbers::pi_v<float> / 4);
                    // Brings the selection up to date with the new angle at once. Running frames
                    // for each of the eight angles at each point of the grid would take much
                    // longer.
                    Walker().UpateProximity();
                    selected.insert(Player().Input()->Selected());
                }
                // Since `selected` is a set, a thing gains one per spot, no matter whether one or
                // all eight directions select it.
                for (const IInteractive* one : selected)
                    ++spots[one];
            }
        return spots;
    }

    /// Names the spot in coordinates of the room's drawing.
    static std::string NameAt(const AdventureHotspot& thing, glm::vec2 spot) {
        // The drawing has 100 units for each unit of the world, and its y axis points down: 3 to
        // the right of the room's place and 2 below it is printed as 300, 200. The tables of cases
        // below are converted the other way round, so a printed spot can be copied into them.
        const glm::vec2 place = (spot - PlaceOf(*Player().CurrentRoomInstance())) * glm::vec2(100, -100);
        return thing.Owner().Path() + " from " + std::to_string(int(place.x)) + ", " +
               std::to_string(int(place.y)) + "\n";
    }
};

// Asks two things of each hotspot: that it is selected from enough points of the grid, and that it
// is selected when he stands at its own place and looks at it.
TEST_F(HouseSelectionTest, EverythingIsSelectedFromItsPlaceAndFromAroundIt) {
    EnterHouse();
    TakeGamepad();
    std::string missed;
    for (const bool areStickersThere : {true, false}) {  // each of them hides the thing it sticks to
        // Marks all items as collected or not collected, which has to happen before the room is
        // entered and searched for things.
        SaveKeeper::Current().Save()->CollectItem(std::string(GameSave::All), !areStickersThere);
        for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
            Enter(*room, "");
            std::map<const IInteractive*, int> spots = CountSpots();
            for (const AdventureHotspot* thing : AllInRoom<AdventureHotspot>()) {
                const bool isSticker = thing->outcome.action == HotspotAction::Pickup;
                // Each round judges only its own kind: stickers while they are there, everything
                // else once they are gone.
                if (isSticker != areStickersThere) continue;
                // Some things hand their selection on to another one. Then it is the other one
                // that has to be selected.
                const IInteractive* wanted = thing->ProxySelection() ? thing->ProxySelection() : thing;
                static constexpr int enough = 8;
                // A thing that was never selected isn't in the map yet; the lookup adds it with 0,
                // so it is reported like the others.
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

// Several cases share a spot on purpose: from 1265, 850 in the bedroom both the ball and the
// wardrobe have to be selectable, so only the look can decide between them.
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
        // From the drawing to the world: {1265, 850} becomes {12.65, -8.5} within the room, and
        // the room's transform does the rest.
        const glm::vec2 place = here.transform.ToWorld({spot / glm::vec2(100, -100), 0});
        // If the floor of a room is changed, this tells a case whose spot is no longer valid from
        // a wrong selection.
        EXPECT_TRUE(Ground::IsGround(place)) << name;
        LookAt(thing, place);
        const AdventureHotspot* selected = SelectedAt(place);
        EXPECT_EQ(selected, &thing) << NameAt(thing, place) << (selected ? selected->Owner().Path() : "none");
    }
    EndGame();
}

// Unlike in the test above he isn't turned exactly towards the thing, but to one of the fixed face
// directions, as after walking with keys. The thing may therefore lie somewhat beside his line of
// sight.
TEST_F(HouseSelectionTest, ThingsRightAheadAreSelectedRatherThanPicturesBehindThem) {
    EnterHouse(5);
    TakeGamepad();
    struct Case {
        std::string room, thing;
        glm::vec2 spot;  // in the room's drawing
        FaceDirection face;
    };
    for (const bool areStickersThere : {true, false}) {
        SaveKeeper::Current().Save()->CollectItem(std::string(GameSave::All), !areStickersThere);
        for (const auto& [room, name, spot, face] :
             std::vector<Case>{{"Corridor", "Things/dog", {1200, 698}, FaceDirection::Up},
                               {"Corridor", "Things/dog", {1250, 645}, FaceDirection::Up},
                               {"Corridor", "Things/clock", {652, 822}, FaceDirection::Up},
                               {"Bedroom", "Things/table", {1075, 712}, FaceDirection::Up},
                               {"Bedroom", "Things/table", {1118, 584}, FaceDirection::Up},
                               {"Kitchen", "Things/oven", {1110, 806}, FaceDirection::Up},
                               {"Kitchen", "Things/counter", {730, 417}, FaceDirection::Up},
                               {"Attic", "Guests/pellin/Figure", {1590, 972}, FaceDirection::RightDown},
                               {"Garden", "Things/stone", {453, 777}, FaceDirection::Down},
                               {"Balcony", "Things/air-conditioner", {402, 730}, FaceDirection::Left},
                               {"Landing", "Things/lamp", {725, 627}, FaceDirection::Up},
                               {"Landing", "Things/cushions", {1195, 682}, FaceDirection::Left}}) {
            Enter(*Catalog::Current().Settings()->FindRoomAsset(room), "");
            const Object& here = Player().CurrentRoomInstance()->Owner();
            const auto& thing = *here.Find(name)->Get<AdventureHotspot>();
            const glm::vec2 place = here.transform.ToWorld({spot / glm::vec2(100, -100), 0});
            EXPECT_TRUE(Ground::IsGround(place)) << name;
            Walker().SetFaceAngle(FaceDirectionToAngle(face));
            const AdventureHotspot* selected = SelectedAt(place);
            // In the round with stickers one of them may be selected in place of the thing, which
            // is fine as long as both are used from the same place.
            EXPECT_TRUE(IsOrSticksTo(selected, thing))
                << NameAt(thing, place) << (selected ? selected->Owner().Path() : "none");
        }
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
            // Makes sure that the pair is selected at first. Otherwise the next line would prove
            // nothing about letting go of it.
            EXPECT_EQ(SelectedAt(place), thing);
            // At 100 to the right he is far from the thing, so whatever is still selected there
            // counts as kept, not only the pair itself.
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
    // The pointer has to be on the photo before the button goes down. PlaceToTap is taken to find
    // a place here, as its result is used directly.
    devices.Set(MouseControl::Position, Camera::Main()->WorldToScreen({*PlaceToTap(photo), 0}));
    devices.Press(MouseControl::Left);
    run->RunFrames(2);
    devices.Release(MouseControl::Left);
    // Time enough to walk to the photo. The checks after this one make sense only if it is
    // selected, hence the ASSERT.
    run->RunFrames(300);
    ASSERT_EQ(Player().Input()->Selected(), &photo);
    EXPECT_TRUE(AllInRoom<UIInputLabel>().empty());
    // A single frame with the key: he can hardly leave the photo in it, yet the label has to be
    // there already.
    devices.Press(Key::W);
    run->RunFrames(1);
    EXPECT_EQ(Player().Input()->Selected(), &photo);
    EXPECT_EQ(AllInRoom<UIInputLabel>().size(), 1);
    EndGame();
}

TEST_F(HouseSelectionTest, KeysUseTheNearestThingEvenBeforeHeWalks) {
    EnterHouse();
    // Nothing is selected right after entering, as neither keys nor a gamepad have been used yet.
    EXPECT_FALSE(Player().Input()->Selected());
    run->world.Part<Devices>().Press(Key::E);
    run->RunFrames(2);
    EXPECT_TRUE(Player().Input()->Selected());
    GoToLevel(*Assets::Get<BattleLevel>("game/levels/vorn-1.json"));
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Bedroom"), "start");
    // There is no further press after the battle, so the use of keys has to be remembered from
    // before it.
    EXPECT_TRUE(Player().Input()->Selected()) << "after a battle";
    EndGame();
}

TEST_F(HouseSelectionTest, KeysUseTheNearestThingAlsoRightAfterAGamepad) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    // From keys to the gamepad and back again. The selection is looked at two frames after each
    // release, so it must not depend on the control being held.
    for (const Control control : {Control(Key::E), Control(GamepadControl::RightShoulder), Control(Key::E)}) {
        devices.Press(control);
        run->RunFrames(2);
        devices.Release(control);
        run->RunFrames(2);
        EXPECT_TRUE(Player().Input()->Selected()) << control.Name();
    }
    EndGame();
}

TEST_F(HouseSelectionTest, HeLooksTheWayHeWentWhicheverKeyIsReleasedFirst) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    // Walks right and down for ten frames, then lets go of S and holds only D for the given time
    // before letting go of that too. Returns the angle that he is left with.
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
    // Three frames with one key are taken for fingers that didn't leave the keys at the same time,
    // so he keeps the diagonal. Ten frames are a new direction.
    EXPECT_FLOAT_EQ(angleAfter(3), FaceDirectionToAngle(FaceDirection::RightDown));
    EXPECT_FLOAT_EQ(angleAfter(10), FaceDirectionToAngle(FaceDirection::Right)) << "he means it";
    EndGame();
}

// Any selection will do here, even that of a neighbour; only a spot with none at all is a miss. He
// isn't turned towards the thing either, so this has to work without a helpful look.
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
            // Right at the door's place, a little to both sides, and to both sides a bit further
            // down. He is turned anew from each of these spots, as the direction to the door
            // differs.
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
                // Skips the diagonals that lead away from the door. If it is straight above its
                // place, {-1, 1} and {1, 1} are left.
                if (glm::dot(PlaceOf(*door) - place, way) < 0) continue;
                SelectedAt(place);
                devices.Set(GamepadControl::LeftStick, glm::normalize(way));
                run->RunFrames(60);
                devices.Set(GamepadControl::LeftStick, {0, 0});
                run->RunFrames(2);
                static constexpr float beside = 0.5f;
                // He may slide along the wall, but only as long as he is within 0.5 of the door's
                // place does it have to stay selected. Further away another thing may take over.
                const bool isThere = glm::distance(PlaceOf(Walker()), place) < beside;
                if (isThere && Player().Input()->Selected() != door) lost += NameAt(*door, PlaceOf(Walker()));
            }
        }
    }
    EXPECT_EQ(lost, "");
    EndGame();
}

TEST_F(HouseSelectionTest, HeStopsBeforeADoorInsteadOfSlidingAlongTheWall) {
    EnterHouse();
    TakeGamepad();
    std::string lost;
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "");
        for (const AdventureHotspot* door : AllInRoom<AdventureHotspot>()) {
            const bool isOnCeiling = door->Owner().Name() == "attic-ladder";
            if (door->outcome.action != HotspotAction::LoadRoom || isOnCeiling) continue;
            const glm::vec2 place = PlaceOfUse(*door);
            const float facing = FaceDirectionToAngle(door->walkToFaceDirection);
            // Tries the direction in which the door is faced, and straight up. The sign is copied
            // so that a door that is faced downwards is tried straight down instead. If the door
            // is faced vertically anyway, both are the same and the case runs twice.
            for (const float angle :
                 {facing, std::copysign(FaceDirectionToAngle(FaceDirection::Up), facing)}) {
                const glm::vec2 way(std::cos(angle), std::sin(angle));
                const Rect picture = door->Get<SpriteRenderer>()->Bounds();
                // When the place is to the left or right of the picture, walking straight up or
                // down would miss the door, so only its own direction is tried.
                const bool isBeside = place.x < picture.min.x || place.x > picture.Max().x;
                if (angle != facing && isBeside) continue;
                Walker().SetFaceAngle(angle);
                SelectedAt(place);
                HoldKeys(way, true);
                run->RunFrames(30);
                // He has 30 frames to come to rest. After 30 more with the keys still held he must
                // be at exactly the same position, so even slow sliding is noticed.
                const glm::vec2 stop = PlaceOf(Walker());
                run->RunFrames(30);
                HoldKeys(way, false);
                run->RunFrames(2);
                const bool hasStopped = PlaceOf(Walker()) == stop;
                if (!hasStopped || Player().Input()->Selected() != door) lost += NameAt(*door, stop);
            }
        }
    }
    EXPECT_EQ(lost, "");
    EndGame();
}

TEST_F(HouseSelectionTest, HeSelectsWhatHeTurnsToBesideADoor) {
    EnterHouse();
    TakeGamepad();
    struct Case {
        std::string room, door, thing;
        glm::vec2 spot, way;
    };
    for (const auto& [room, door, thing, spot, way] :
         std::vector<Case>{{"Bedroom", "door", "wardrobe", {1521, 745}, {0, 1}},
                           {"Bedroom", "door", "shelf", {1661, 914}, {0, -1}},
                           {"Kitchen", "door", "fridge", {1493, 805}, {0, 1}}}) {
        Enter(*Catalog::Current().Settings()->FindRoomAsset(room), "");
        const Object& here = Player().CurrentRoomInstance()->Owner();
        const glm::vec2 place = here.transform.ToWorld({spot / glm::vec2(100, -100), 0});
        LookAt(*here.Find("Things/" + door)->Get<AdventureHotspot>(), place);
        // The door has to be selected first, or the turn away from it wouldn't be tested.
        EXPECT_EQ(SelectedAt(place)->Owner().Name(), door);
        HoldKeys(way, true);
        run->RunFrames(20);
        // Read while the key is still held, since it is the turn that has to change the selection.
        EXPECT_EQ(dynamic_cast<AdventureHotspot*>(Player().Input()->Selected())->Owner().Name(), thing);
        HoldKeys(way, false);
        run->RunFrames(2);
    }
    EndGame();
}

TEST_F(HouseSelectionTest, HeIsNotHeldAtADoorBehindHim) {
    EnterHouse();
    TakeGamepad();
    for (const char* room : {"LivingRoom", "ParentsRoom"}) {
        Enter(*Catalog::Current().Settings()->FindRoomAsset(room), "");
        const Object& here = Player().CurrentRoomInstance()->Owner();
        // Starts him at the door's place; what is selected there doesn't matter here.
        SelectedAt(PlaceOfUse(*here.Find("Things/door")->Get<AdventureHotspot>()));
        HoldKeys({0, -1}, true);
        run->RunFrames(20);
        const glm::vec2 atTheEdge = PlaceOf(Walker());
        run->RunFrames(20);
        HoldKeys({0, -1}, false);
        // The first 20 frames bring him to the edge of the floor. If he were held at the door, he
        // would hardly move in the next 20; here he has to get on by more than 0.5.
        EXPECT_GT(glm::distance(PlaceOf(Walker()), atTheEdge), 0.5f) << room << ": he slides along it";
        run->RunFrames(2);
    }
    EndGame();
}

TEST_F(HouseSelectionTest, TheThingThatLeadsIntoTheNextBattleIsSelectedFirst) {
    EnterHouse(0);
    TakeGamepad();
    std::string wrong;
    // The order matters: each chapter is completed at the end of its round, and only then is the
    // next one's thing expected to be awake.
    for (const HouseStory::Chapter& chapter : Assets::Get<HouseStory>("game/house.json")->chapters) {
        Enter(*Assets::Get<RoomAsset>("game/rooms/" + chapter.in.room + ".json"), "");
        const Object& room = Player().CurrentRoomInstance()->Owner();
        const auto& awake = *room.Find("Things/" + chapter.in.thing)->Get<AdventureHotspot>();
        EXPECT_EQ(awake.Get<RoomPiece>()->CurrentState(), "awake");
        for (glm::vec2 spot : SpotsAround(awake)) {
            LookAt(awake, spot);
            const AdventureHotspot* selected = SelectedAt(spot);
            const auto distanceTo = [&](const AdventureHotspot& thing) {
                return glm::distance(spot, glm::vec2(thing.WalkTo()->transform.WorldPosition()));
            };
            // Another thing may be selected instead only if its place of use is closer to the spot
            // than that of the awake one. No selection is a miss.
            const bool isBeforeAnother = selected && distanceTo(*selected) < distanceTo(awake);
            if (selected != &awake && !isBeforeAnother) wrong += NameAt(awake, spot);
        }
        // The preference must not go too far: at their own places, and looked at, the other things
        // still have to be selected.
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

/// Counts over all rooms. Some of those that are left can't be told apart: a mat right before the bathtub,
/// say.
TEST_F(HouseSelectionTest, TheThingHeWalksUpToIsSelected) {
    EnterHouse();
    // A short press of a walking key in place of the gamepad that most tests here take, so the
    // selection works as it does for keys.
    run->world.Part<Devices>().Press(Key::S);
    run->RunFrames(1);
    run->world.Part<Devices>().Release(Key::S);
    int count = 0, wrong = 0;
    std::string mistaken;
    for (const bool areStickersThere : {true, false}) {
        SaveKeeper::Current().Save()->CollectItem(std::string(GameSave::All), !areStickersThere);
        for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
            Enter(*room, "");
            for (const AdventureHotspot* thing : AllInRoom<AdventureHotspot>())
                for (int direction = -3; direction <= 4; ++direction) {
                    const float angle = float(direction) * std::numbers::pi_v<float> / 4;
                    const glm::vec2 way(std::cos(angle), std::sin(angle));
                    const std::optional<glm::vec2> end = WalkUpTo(*thing, way);
                    // Besides the place where he ended up, spots up to 0.9 before it are checked,
                    // since the button may be pressed before he arrives.
                    for (const float before : {0.0f, 0.3f, 0.6f, 0.9f}) {
                        const glm::vec2 spot = end.value_or(glm::vec2(0)) - way * before;
                        // Counts a case only if the thing really is the first one ahead from
                        // there. Spots where another thing is in between, or where he already is
                        // on one, would blur the share of mistakes. The fallback of zero above is
                        // never used, because a missing end is sorted out here.
                        if (!end || !Ground::IsGround(spot) || FirstAhead(spot, way) != thing) continue;
                        Walker().SetFaceAngle(angle);
                        const AdventureHotspot* selected = SelectedAt(spot);
                        ++count;
                        if (IsOrSticksTo(selected, *thing)) continue;
                        ++wrong;
                        mistaken += NameAt(*thing, spot) + "    " +
                                    (selected ? selected->Owner().Path() : "none") + "\n";
                    }
                }
        }
    }
    // Without enough cases the share below would say little, for instance if nearly all of them
    // were skipped.
    EXPECT_GT(count, 1000);
    // Less than 3 in 100 may be wrong: of 2000 cases, 59 are accepted and 60 are not.
    EXPECT_LT(float(wrong) / float(count), 0.03f) << mistaken;
    EndGame();
}

}  // namespace
}  // namespace quib
