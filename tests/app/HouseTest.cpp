/*
 * Plays the walk-around part of the game in simulated frames and checks what a player would see,
 * select and reach with touch, mouse, keys and gamepad. A test enters the house with EnterHouse,
 * acts through Devices or directly on the walker and the hotspots, and lets the game respond by
 * running frames on the shared run before it looks at the result. Changing rooms replaces the room
 * instance, so hotspots are looked up again after a change. The tests that go through whole rooms
 * gather their findings in one string, so a single run names each bad spot instead of stopping at
 * the first. QuickReader's settings are static and outlive a game, so a test that changes them
 * affects what is played afterwards.
 */
#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vector_relational.hpp>
#include <set>

#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/hotspots/BattleTrigger.h"
#include "adventure/house/AdventureInteraction.h"
#include "adventure/input/AdventureInputManager.h"
#include "adventure/input/TapTarget.h"
#include "adventure/interactions/AdventurePetDogInteraction.h"
#include "adventure/rooms/RoomPiece.h"
#include "adventure/rooms/SpawnPoint.h"
#include "adventure/walking/Ground.h"
#include "adventure/walking/WalkRoute.h"
#include "app/HouseTest.h"
#include "core/ui/UiPlaces.h"
#include "engine/animation/SpriteClip.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/input/Devices.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiText.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/HouseStory.h"
#include "game/flow/GameStarter.h"
#include "game/platform/AchievementStore.h"
#include "game/save/SaveKeeper.h"
#include "input/SelectionRoots.h"
#include "input/labels/UIInputLabel.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "story/dialogue/DialogueSystem.h"
#include "story/dialogue/DialogueWindow.h"
#include "ui/main/MainMenuManager.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"
#include "ui/phone/UISmartphone.h"
#include "ui/phone/UISmartphoneMessage.h"
#include "ui/soundtrack/UICompletionProgress.h"

namespace quib {
namespace {

TEST_F(HouseTest, WithAStickThingsShowWhichButtonUsesThem) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    devices.Connect(DeviceKind::Gamepad);
    // Joins the action names of the room's labels with spaces, so one comparison checks which
    // labels there are, how many and in which order. Without labels the result is an empty string.
    auto shown = [&] {
        std::string actions;
        for (const UIInputLabel* label : AllInRoom<UIInputLabel>())
            actions += (actions.empty() ? "" : " ") + label->Action().Resolve()->Name();
        return actions;
    };
    auto named = [&](const std::string& name) -> AdventureHotspot& {
        return *Player().CurrentRoomInstance()->Owner().Find("Things/" + name)->Get<AdventureHotspot>();
    };
    EXPECT_EQ(shown(), "");
    LeadTo(named("ball"));
    EXPECT_EQ(shown(), "interact");
    LeadTo(named("table"));
    EXPECT_EQ(shown(), "interact secondaryInteract") << "the lamp on it is used from the same place";
    const RoomPiece& lamp = *named("lamp").Get<RoomPiece>();
    // The state is compared with what it was rather than with a fixed name, so the check doesn't
    // depend on whether the lamp starts lit.
    const std::string before = lamp.CurrentState();
    devices.Press(GamepadControl::West);
    run->RunFrames(2);
    devices.Release(GamepadControl::West);
    run->RunFrames(2);
    EXPECT_NE(lamp.CurrentState(), before);
    // The walker stays beside the table while the menu opens and closes, so the labels have to
    // disappear and come back without a new approach.
    MenuManager::Instance()->Open(MenuId::Main, 0);
    run->RunFrames(2);
    EXPECT_EQ(shown(), "") << "now the button does something else";
    MenuManager::Instance()->Close(MenuId::Main, 0);
    run->RunFrames(2);
    EXPECT_EQ(shown(), "interact secondaryInteract");
    devices.FingerDown(0, {5, 5});
    run->RunFrames(2);
    EXPECT_EQ(shown(), "") << "a finger points by itself";
}

// Puts the walker directly on each place of each room, so no time goes into walking; only the
// camera needs frames to catch up before the labels are measured.
TEST_F(HouseTest, TheScreenShowsTheButtonOfEachThingFromItsPlace) {
    EnterHouse();
    TakeGamepad();
    const glm::vec2 screen = run->world.Part<Screen>().Pixels();
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "start");
        for (const Object* place : PlacesToGo()) {
            Walker().Owner().transform.SetWorldPosition(place->transform.WorldPosition());
            run->RunFrames(60);  // the camera follows
            for (const UIInputLabel* label : AllInRoom<UIInputLabel>()) {
                // Clamping leaves a point unchanged only if it lies between zero and the screen
                // size on both axes. A label at x = 1300 on a screen 1280 wide would be clamped to
                // 1280, and the comparison would fail. Points exactly on the edge pass.
                const glm::vec2 seen =
                    Camera::Main()->WorldToScreen(label->Owner().transform.WorldPosition());
                EXPECT_EQ(seen, glm::clamp(seen, glm::vec2(0), screen)) << place->Path();
            }
        }
    }
    EndGame();
}

TEST_F(HouseTest, AClickOnWhatKeysHaveSelectedMarksOnlyThat) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    const auto& room = Player().CurrentRoomInstance()->Owner();
    AdventureHotspot& table = *room.Find("Things/table")->Get<AdventureHotspot>();
    // Standing on the table's own place, a short press of a walking key is enough to select the
    // table, which the assertion below makes sure of before anything is clicked.
    Walker().Owner().transform.SetWorldPosition(table.WalkTo()->transform.WorldPosition());
    devices.Press(Key::W);
    run->RunFrames(2);
    devices.Release(Key::W);
    run->RunFrames(2);
    ASSERT_EQ(Player().Input()->Selected(), &table);
    // Counts lit outlines and active labels together. Two things with an outline and a label each
    // give 4; after the click only one mark of any kind may be left, while the selected thing
    // remains the same.
    const auto marks = [&] {
        int count = 0;
        for (const AdventureHotspot* thing : AllInRoom<AdventureHotspot>())
            count += thing->Outline()->IsEnabled();
        for (const UIInputLabel* label : AllInRoom<UIInputLabel>())
            count += label->Owner().IsActive();
        return count;
    };
    EXPECT_EQ(marks(), 4) << "the table, the lamp on it, and their keys";
    // PlaceToTap gives a point in the room, but the mouse works in screen pixels, so the point
    // goes through the camera first. It is an optional that is used unchecked here, so the table
    // must have a spot that can be tapped.
    devices.MoveMouse(Camera::Main()->WorldToScreen({*PlaceToTap(table), 0}));
    devices.Press(MouseControl::Left);
    run->RunFrames(2);
    devices.Release(MouseControl::Left);
    run->RunFrames(15);
    EXPECT_EQ(Player().Input()->Selected(), &table);
    EXPECT_EQ(marks(), 1);
    EndGame();
}

// A tap marks only the thing itself. Once a gamepad is used, the second thing at the same place
// must be marked as well, because it has a button of its own.
TEST_F(HouseTest, AGamepadShowsItsButtonsOnWhatAFingerHasTapped) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    AdventureHotspot& table =
        *Player().CurrentRoomInstance()->Owner().Find("Things/table")->Get<AdventureHotspot>();
    const glm::vec2 place = Camera::Main()->WorldToScreen({*PlaceToTap(table), 0});
    devices.FingerDown(0, place);
    devices.FingerUp(0, place);
    // Leaves time for him to walk to the table, since the checks below are about the state after
    // he has arrived.
    run->RunFrames(300);
    ASSERT_EQ(Player().Input()->Selected(), &table);
    EXPECT_FALSE(table.SecondaryHotspot()->Outline()->IsEnabled());
    // The first gamepad input of this test. Nothing else is tapped in between, so the lamp's
    // outline and the two labels can only come from the change of device.
    devices.Press(GamepadControl::RightShoulder);
    run->RunFrames(2);
    EXPECT_TRUE(table.SecondaryHotspot()->Outline()->IsEnabled()) << "the lamp on it";
    EXPECT_EQ(AllInRoom<UIInputLabel>().size(), 2);
    EndGame();
}

// A tap on a far door sets him walking, and a use button must then end that walk within one frame.
// The loop does the same with a key and with a gamepad button.
TEST_F(HouseTest, HeStopsForWhatAButtonUsesOnHisWayToATap) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    // Looked up once and used in both rounds, so he must not get through the door in between; in
    // another room this reference would no longer be of use.
    const auto& door = DoorTo("corridor");
    for (const Control use : {Control(Key::E), Control(GamepadControl::South)}) {
        // Worked out anew in each round, because the camera may have moved along with him and the
        // same door can then lie at other pixels.
        const glm::vec2 place = Camera::Main()->WorldToScreen({*PlaceToTap(door), 0});
        devices.FingerDown(0, place);
        devices.FingerUp(0, place);
        run->RunFrames(3);
        EXPECT_TRUE(Walker().IsWalking());
        devices.Press(use);
        run->RunFrames(1);
        devices.Release(use);
        EXPECT_FALSE(Walker().IsWalking()) << use.Name();
        // Gives whatever the button started time to finish, so that the next round's tap sets him
        // walking again.
        run->RunFrames(100);
    }
    EndGame();
}

TEST_F(HouseTest, TheTriggersOfAGamepadZoom) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    // Holds a trigger fully down for 50 frames, lets it go and returns the camera size reached.
    // The second 50 frames prove that the zoom stops with the trigger and doesn't drift on.
    const auto zoomWith = [&](GamepadControl trigger) {
        devices.Set(trigger, {1, 0});
        run->RunFrames(50);
        devices.Set(trigger, {0, 0});
        run->RunFrames(2);
        const float size = Camera::Main()->size;
        run->RunFrames(50);
        EXPECT_NEAR(Camera::Main()->size, size, 0.01f) << "it stays so";
        return size;
    };
    // Declarators are evaluated from left to right, so the right trigger zooms in before the left
    // one zooms out. A larger camera size shows more of the room, hence far has to be the greater
    // one.
    const float close = zoomWith(GamepadControl::RightTrigger), far = zoomWith(GamepadControl::LeftTrigger);
    EXPECT_GT(far, close * 1.2f);
    // Zooming in again after zooming out must end at the same size, which shows that the result
    // doesn't depend on where the zoom began.
    EXPECT_NEAR(zoomWith(GamepadControl::RightTrigger), close, 0.01f);
    EndGame();
}

TEST_F(HouseTest, EachTapIsAnsweredAtOnceAlsoWhereThereIsNoWay) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    // The answer to a tap is a particle effect below the camera. GetInChildren gives null as long
    // as there is none.
    auto isAnswered = [] { return Camera::Main()->Owner().GetInChildren<ParticleSystem>() != nullptr; };
    devices.FingerDown(0, {5, 5});
    devices.FingerUp(0, {5, 5});
    // Checked before a frame has run, so that an effect that was there already can't pass for the
    // answer to this tap.
    EXPECT_FALSE(isAnswered());
    run->RunFrames(1);
    EXPECT_TRUE(isAnswered());
}

// Lays a grid over the camera's area of each room and asks for a route to and from each grid point
// that has floor. The routes are only computed, nobody walks them, which keeps so many points
// affordable.
TEST_F(HouseTest, FromEverySpotOfAFloorThereIsAWay) {
    EnterHouse();
    std::string stuck;
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "start");
        const glm::vec2 start = PlaceOf(Walker());
        const Rect area = Player().CurrentRoomInstance()->GetCameraLimits();
        // Distance between the grid points. An area 10 wide gives 44 columns, the last one 43 *
        // 0.23 = 9.89 from the left edge. A smaller step finds narrower gaps but adds routes with
        // its square.
        static constexpr float step = 0.23f;
        for (float x = area.min.x; x < area.Max().x; x += step)
            for (float y = area.min.y; y < area.Max().y; y += step) {
                // The floor belonging to a tap at this point, which need not be the point itself.
                // Where a tap leads to no floor there is nothing to reach, and the point is
                // skipped.
                const std::optional<glm::vec2> spot = TapTarget({x, y}).floor;
                if (!spot) continue;
                // Both directions are tried, since a route that works one way doesn't prove that
                // the way back can be found too.
                for (const auto& [from, to] : {std::pair(start, *spot), std::pair(*spot, start)}) {
                    const WalkRoute route(from, to, true, GetWalkAngles(false));
                    if (!route.Problem().empty()) stuck += room->Name() + ": " + route.Problem() + "\n";
                }
            }
    }
    EXPECT_EQ(stuck, "");
    EndGame();
}

// Compares sums over a whole room, not single routes, so one detour round a piece of furniture is
// fine as long as the room as a whole stays direct. Pairs of a place with itself add nothing to
// the straight sum.
TEST_F(HouseTest, FromThingToThingHeDoesntGoTheLongWayRound) {
    EnterHouse();
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "start");
        float walked = 0, straight = 0;
        for (const Object* first : PlacesToGo())
            for (const Object* second : PlacesToGo()) {
                glm::vec2 place = first->transform.WorldPosition();
                const glm::vec2 target = second->transform.WorldPosition();
                straight += glm::distance(place, target);
                const WalkRoute route(place, target, true, GetWalkAngles(false));
                // std::exchange returns the old place and stores the corner in it, so each round
                // adds the length of one leg and the next leg begins where this one ended.
                for (glm::vec2 corner : route.Corners())
                    walked += glm::distance(std::exchange(place, corner), corner);
            }
        // Allows 18 percent more than the straight lines: if these add up to 100, the routes must
        // stay below 118.
        EXPECT_LT(walked, 1.18f * straight) << "in the room " << room->Name();
    }
    EndGame();
}

/// The whole house, door by door: bedroom, corridor, kitchen, corridor and so on.
const std::vector<std::string> tour = {
    "corridor", "kitchen", "corridor",     "living-room", "corridor", "bathroom", "corridor", "garden",
    "corridor", "landing", "parents-room", "landing",     "balcony",  "landing",  "attic",    "landing"};

// Really walks from each spawn point to each place, unlike the tests that only compute routes. It
// therefore also notices a walker who stops early, leaves the floor or causes errors on the way.
TEST_F(HouseTest, EverythingCanBeReachedFromEachSpawnPoint) {
    EnterHouse();
    std::string stuck;
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "");
        stuck += run->TakeErrors();
        for (const AdventureHotspot* hotspot : AllInRoom<AdventureHotspot>())
            if (!PlaceToTap(*hotspot)) stuck += hotspot->Owner().Path() + " can't be tapped\n";
        for (const Object* place : PlacesToGo()) {
            const std::string name = place->Path();
            const glm::vec2 target = place->transform.WorldPosition();
            for (const SpawnPoint* spawn : AllInRoom<SpawnPoint>()) {
                // Each walk starts from the spawn point itself and not from where the last one
                // ended, so a failed walk doesn't spoil the next.
                Walker().Owner().transform.SetWorldPosition({spawn->Position(), 0});
                Walker().WalkTo(target);
                int frames = 0, offFloor = 0;
                // The limit of 300 frames keeps a walker who never stops from hanging the test.
                // With steps of 0.1 that is 30 units of game time; the distance check below then
                // tells whether he arrived.
                for (; Walker().IsWalking() && frames < 300; ++frames) {
                    run->world.RunFrame(0.1);
                    // The negated bool counts as 0 or 1, so this adds up the frames in which he
                    // isn't on the ground.
                    offFloor += !Ground::IsGround(PlaceOf(Walker()));
                }
                const std::string way = name + " from " + spawn->Identifier();
                if (glm::distance(PlaceOf(Walker()), target) > 0.01f) stuck += way + ": not reached\n";
                // A single frame off the floor is tolerated; the second one makes the walk a
                // finding.
                if (offFloor > 1)
                    stuck += way + ": " + std::to_string(offFloor) + " of " + std::to_string(frames) +
                             " through things\n";
                const std::string errors = run->TakeErrors();
                if (!errors.empty()) stuck += way + ": " + errors;
            }
        }
    }
    EXPECT_EQ(stuck, "");
    EndGame();
}

TEST_F(HouseTest, ATapOnADoorLeadsIntoTheNextRoom) {
    EnterHouse();
    // Each step starts in the room where the last one ended, so neighbours in the tour must be
    // joined by a door, and a step that fails ends the test instead of letting the rest fail too.
    for (const std::string& next : tour) {
        // Kept as a copy of the name, because it is needed after the room has changed, to find the
        // door that leads back.
        const std::string before = Player().CurrentRoom()->Name();
        SCOPED_TRACE(before + " to " + next);
        const std::optional<glm::vec2> place = PlaceToTap(DoorTo(next));
        ASSERT_TRUE(place);
        auto& devices = run->world.Part<Devices>();
        // Computed once for both touch events, so the finger goes up exactly where it came down
        // even if the camera moves during the frames between.
        const glm::vec2 finger = Camera::Main()->WorldToScreen({*place, 0});
        devices.FingerDown(0, finger);
        run->RunFrames(2);
        devices.FingerUp(0, finger);
        // A negative result means that the scene didn't come; without it the checks below would
        // look at the old room.
        ASSERT_GE(WaitFor("scenes/" + next + ".json"), 0);
        EXPECT_EQ(Player().CurrentRoom()->Name(), next);
        const glm::vec2 wayBack = DoorTo(before).WalkTo()->transform.WorldPosition();
        EXPECT_LT(glm::distance(PlaceOf(Walker()), wayBack), 1) << "he comes out of the same door";
        run->RunFrames(2);
    }
    EndGame();
}

TEST_F(HouseTest, AStickLeadsToEveryThingAndThroughEveryDoor) {
    EnterHouse();
    std::string unselected;
    for (const std::string& next : tour) {
        SCOPED_TRACE(Player().CurrentRoom()->Name() + " to " + next);
        AdventureHotspot& door = DoorTo(next);
        for (AdventureHotspot* hotspot : AllInRoom<AdventureHotspot>()) {
            // The door is kept for last, because it has to be the selected thing when the button
            // is pressed after the loop.
            if (hotspot == &door) continue;
            LeadTo(*hotspot);
            // A hotspot can name another one to be selected in its place. Then that one is the
            // right result, and the hotspot itself would be the wrong one.
            IInteractive* wanted = hotspot->ProxySelection() ? hotspot->ProxySelection() : hotspot;
            if (Player().Input()->Selected() != wanted) unselected += hotspot->Owner().Path() + "\n";
        }
        LeadTo(door);
        // If something else were selected, the button would use that instead, and the wait for the
        // next scene would be in vain.
        ASSERT_EQ(Player().Input()->Selected(), &door);
        run->world.Part<Devices>().Press(GamepadControl::South);
        run->RunFrames(1);
        run->world.Part<Devices>().Release(GamepadControl::South);
        ASSERT_GE(WaitFor("scenes/" + next + ".json"), 0);
        run->RunFrames(2);
    }
    EXPECT_EQ(unselected, "");
    EndGame();
}

TEST_F(HouseTest, TheSameButtonGoesOnAfterAMessage) {
    EnterHouse(2);
    TakeGamepad();
    // Marks the messages as not yet received, so that entering the corridor brings them up again
    // although two chapters are already won.
    SaveKeeper::Current().Save()->SetAdventureFlag("Messages_TasksAfterChapter1", false);
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Corridor"), "start");
    auto& events = run->world.Part<EventSystem>();
    const Menu& menu = *MenuManager::Instance()->GetMenu(MenuId::Main);
    const auto press = [&] {
        run->world.Part<Devices>().Press(GamepadControl::South);
        run->world.Part<Devices>().Release(GamepadControl::South);
        run->RunFrames(2);
    };
    // Waits for both conditions, because an open menu doesn't yet mean that something in it is
    // selected. The limit ends the loop if the menu never comes; the assertion below then reports
    // a missing selection.
    for (int frame = 0; frame < 2000 && !(menu.IsOpen() && events.Selected()); ++frame)
        run->RunFrames(1);
    run->RunFrames(1000);
    ASSERT_TRUE(events.Selected());
    EXPECT_EQ(events.Selected()->Name(), "Phone");
    // The first press must lead from the phone to the resume button and the second one out of the
    // menu, so the player gets back into the game without touching another control.
    press();
    ASSERT_TRUE(events.Selected());
    EXPECT_EQ(events.Selected()->Name(), "Resume");
    press();
    EXPECT_FALSE(menu.IsOpen());
    EndGame();
}

TEST_F(HouseTest, MessagesComeEvenIfTheGameWasClosedWhileTheyWereAnnounced) {
    const auto haveCome = [] {
        return UISmartphone::HasReceived(UISmartphone::MessageSetType::TasksAfterChapter1);
    };
    EnterHouse(2);
    SaveKeeper::Current().Save()->SetAdventureFlag("Messages_TasksAfterChapter1", false);
    // Makes a line of speech last far longer than the 20 frames below, so the game is closed while
    // somebody is still speaking and the messages haven't come.
    QuickReader::secondsPerLine = 60;
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Corridor"), "start");
    run->RunFrames(20);
    EXPECT_FALSE(haveCome()) << "somebody still speaks";
    EndGame();
    // The value is static and would slow down the second game as well, which has to get through
    // the same talk within its 2000 frames.
    QuickReader::secondsPerLine = 0;

    // Replaces the finished run by a new one that begins directly in the corridor scene. The flag
    // was never set in the first run, so the messages are still due here.
    run.emplace(home, "scenes/corridor.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    for (int frame = 0; frame < 2000 && !haveCome(); ++frame)
        run->RunFrames(1);
    EXPECT_TRUE(haveCome());
    EndGame();
}

// Asks for the same speaker before, in and after the attic. The last check matters as much as the
// second: the costume has to come off again on leaving.
TEST_F(HouseTest, TheBoyTalksInTheAtticWithThePaperHatHeWearsThere) {
    EnterHouse();
    const GameSettings& settings = *Catalog::Current().Settings();
    EXPECT_EQ(DialogueSystem::Instance()->InCostume("Tobran"), "Tobran");
    Enter(*settings.FindRoomAsset("Attic"), "start");
    EXPECT_EQ(DialogueSystem::Instance()->InCostume("Tobran"), "Zendri");
    Enter(*settings.FindRoomAsset("Landing"), "start");
    EXPECT_EQ(DialogueSystem::Instance()->InCostume("Tobran"), "Tobran");
    EndGame();
}

TEST_F(HouseTest, TheCharacterIsSeenInEveryRoomItEnters) {
    EnterHouse();
    std::string unseen;
    const auto look = [&](const RoomAsset& room) {
        const glm::vec2 place = Camera::Main()->WorldToScreen({PlaceOf(Walker()), 0});
        const glm::vec2 screen = run->world.Part<Screen>().Pixels();
        // Both axes must lie strictly inside the screen, so a place exactly on the edge counts as
        // unseen, unlike in a comparison by clamping.
        const bool isSeen =
            glm::all(glm::greaterThan(place, {0, 0})) && glm::all(glm::lessThan(place, screen));
        if (!isSeen) unseen += room.Name() + "\n";
    };
    for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
        Enter(*room, "");
        look(*room);
        const glm::vec2 middle = Player().CurrentRoomInstance()->GetCameraLimits().Center();
        const auto doors = AllInRoom<SpawnPoint>();
        // Picks the spawn point with the greatest distance to the middle of the camera's area,
        // where the camera is most likely to reach its limits before it reaches him. The room
        // needs at least one spawn point, because the result is dereferenced. The identifier is
        // copied, since entering again replaces the room.
        const std::string farthest = (*std::ranges::max_element(doors, {}, [&](const SpawnPoint* door) {
                                         return glm::distance(middle, door->Position());
                                     }))->Identifier();
        Enter(*room, farthest);
        look(*room);
    }
    EXPECT_EQ(unseen, "");
    EndGame();
}

TEST_F(HouseTest, TurningOnTheSpotChangesThePicture) {
    EnterHouse();
    const auto& figure = *Walker().Owner().GetInChildren<SpriteRenderer>();
    // Holds the distinct sprites by address, so a picture used for several directions counts once.
    // That is why only two are demanded of four angles.
    std::set<const Sprite*> looks;
    // Read as radians, these are about 46 and 138 degrees to either side, one angle in each
    // quarter of the circle.
    for (const float angle : {0.8f, 2.4f, -2.4f, -0.8f}) {
        Walker().SetFaceAngle(angle);
        run->RunFrames(2);
        looks.insert(figure.sprite.Get());
    }
    EXPECT_GE(looks.size(), 2) << "his face and his back";
    EndGame();
}

TEST_F(HouseTest, TheJarsSayHowMuchIsWon) {
    // Starts without a won chapter, so the levels completed on the next line are the only ones
    // that count towards the percentage.
    EnterHouse(0);
    SaveKeeper::Current().Save()->SetLevelStateForWholeChapter("Vorn", GameSave::LevelState::Completed);
    MenuManager::Instance()->Open(MenuId::Main, 0);
    run->world.scenes.FindFirst<MainMenuManager>()->OpenAt("Bingo_Page");
    run->RunFrames(2);
    const Object& page = run->world.scenes.FindFirst<UICompletionProgress>()->Owner();
    EXPECT_EQ(page.Find("Middle/Done/Levels/Text")->Get<UiText>()->Text(), "11%") << "5 of 45";
    EndGame();
}

/// The part of a figure that the speech bubble hides, from 0 to 1.
float HiddenPart(const Object& figure) {
    // Measures on the screen, because the bubble is part of the interface and the figure part of
    // the room. A dialogue window must be active and the figure must have a sprite of some size,
    // as both are used unchecked.
    const Camera& camera = *Camera::Main();
    const Rect seen = figure.GetInChildren<SpriteRenderer>()->Bounds();
    const glm::vec2 min = camera.WorldToScreen({seen.min, 0}), max = camera.WorldToScreen({seen.Max(), 0});
    const Rect bubble = GetScreenRect(UiRect::Of(DialogueSystem::Instance()->ActiveWindow()->Owner()));
    // Width and height of the overlap: the smaller of the upper corners minus the larger of the
    // lower ones. A figure from (0, 0) to (100, 200) and a bubble from (50, 100) to (300, 300)
    // give (50, 100).
    const glm::vec2 hidden = glm::min(bubble.Max(), max) - glm::max(bubble.min, min);
    // Each side is cut off at zero on its own, since two negative sides would multiply to a
    // positive area. In the example above 50 * 100 of 100 * 200 is hidden, which gives 0.25.
    return std::max(hidden.x, 0.0f) * std::max(hidden.y, 0.0f) / ((max - min).x * (max - min).y);
}

/// For all screen shapes, and everywhere in a room.
TEST_F(HouseTest, BubblesDontCoverTheThingTheySpeakOf) {
    EnterHouse();
    auto& system = *DialogueSystem::Instance();
    // Lets the dialogues appear in the system's own windows, because HiddenPart measures the
    // active window.
    system.Runner().SetViews({system.Windows().begin(), system.Windows().end()});
    // The shapes are 16:9, 4:3 and the very wide 7:3. A bubble that fits beside a thing on one of
    // them may cover it on another.
    for (glm::ivec2 screen : {glm::ivec2(1280, 720), glm::ivec2(1024, 768), glm::ivec2(1680, 720)}) {
        run->world.Part<Screen>().SetPixels(screen);
        for (const Ref<RoomAsset>& room : Catalog::Current().Settings()->rooms) {
            Enter(*room, "start");
            for (AdventureHotspot* thing : AllInRoom<AdventureHotspot>()) {
                if (!thing->dialogue.IsSet() || !thing->WalkTo()) continue;
                Walker().Owner().transform.SetWorldPosition(thing->WalkTo()->transform.WorldPosition());
                // Puts the camera at once where it would come to rest. Otherwise the bubble would
                // be measured against a view that is still moving.
                AdventureCameraMovement::Main()->SnapToTarget();
                Walker().Start(system.StartDialogueAndWait(thing->dialogue, DialoguePlayer::Skip::Allowed,
                                                           thing->dialogueTop));
                run->RunFrames(2);
                ASSERT_TRUE(system.ActiveWindow()) << thing->Owner().Path();
                EXPECT_LT(HiddenPart(thing->Owner()), 0.5f) << thing->Owner().Path() << " on " << screen.x;
                // Ends the talk before the next thing gets its turn, so that the window measured
                // there belongs to the new dialogue.
                system.Do(DialoguePlayer::PlayerAction::StopDialog);
                run->RunFrames(2);
            }
        }
    }
    EndGame();
}

// Goes through the story in order. Each round ends by completing its chapter, so the next round
// finds the house as it is when that chapter's battle is due.
TEST_F(HouseTest, TheQuestionBeforeABattleDoesntCoverTheThing) {
    EnterHouse(0);
    auto& system = *DialogueSystem::Instance();
    system.Runner().SetViews({system.Windows().begin(), system.Windows().end()});
    for (const HouseStory::Chapter& chapter : Assets::Get<HouseStory>("game/house.json")->chapters) {
        Enter(*Assets::Get<RoomAsset>("game/rooms/" + chapter.in.room + ".json"), "");
        const Object& thing = *Player().CurrentRoomInstance()->Owner().Find("Things/" + chapter.in.thing);
        const auto& awake = *thing.Get<AdventureHotspot>();
        Walker().Owner().transform.SetWorldPosition(awake.WalkTo()->transform.WorldPosition());
        AdventureCameraMovement::Main()->SnapToTarget();
        // Sets off the trigger directly instead of using the thing, so the question comes without
        // a walk and within the two frames below.
        awake.progressionOutcome.battleTrigger->TriggerBattle();
        run->RunFrames(2);
        ASSERT_TRUE(system.ActiveWindow()) << thing.Path();
        EXPECT_LT(HiddenPart(thing), 0.5f) << thing.Path();
        const Object* sign = Walker().Owner().Find("Alert");
        EXPECT_TRUE(sign && sign->IsActive()) << thing.Path();
        system.Do(DialoguePlayer::PlayerAction::StopDialog);
        run->RunFrames(2);
        SaveKeeper::Current().Save()->CompleteChapter(*chapter.chapter);
    }
    EndGame();
}

TEST_F(HouseTest, BubblesDontCoverTheListeningFriends) {
    EnterHouse();
    // Entering at this spawn point brings up the level selection, which is closed again after it
    // has had time to open, so that the dialogue can be shown in the room.
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Attic"), "LevelSelection");
    run->RunFrames(60);
    MenuManager::Instance()->Close(MenuId::LevelSelection, 0);
    const Object& room = Player().CurrentRoomInstance()->Owner();
    auto& system = *DialogueSystem::Instance();
    system.Runner().SetViews({system.Windows().begin(), system.Windows().end()});
    Walker().Start(system.StartDialogueAndWait(
        {room.Get<Room>()->Asset()->dialogues, "Board"}, DialoguePlayer::Skip::Allowed,
        room.Find("Things/board")->Get<AdventureHotspot>()->dialogueTop));
    run->RunFrames(2);
    // Counts the boy and the guests that are more than half hidden; the comparison gives 0 or 1.
    // One such figure is accepted among the whole group.
    int hidden = HiddenPart(Walker().Owner()) > 0.5f;
    for (const Object* guest : room.Find("Guests")->Children())
        hidden += HiddenPart(*guest) > 0.5f;
    EXPECT_LE(hidden, 1);
    EndGame();
}

TEST_F(HouseTest, ALampThatWasLitIsLitWhenHeComesBack) {
    EnterHouse();
    const GameSettings& settings = *Catalog::Current().Settings();
    // Finds the lamp anew on each call. The room is left and entered again below, and a reference
    // kept from the start would belong to the old instance.
    const auto lamp = []() -> AdventureHotspot& {
        return *Player().CurrentRoomInstance()->Owner().Find("Things/lamp")->Get<AdventureHotspot>();
    };
    const auto state = [&] { return lamp().Get<RoomPiece>()->CurrentState(); };
    const std::string before = state();
    lamp().OnInteract(false);
    run->RunFrames(25);
    const std::string after = state();
    EXPECT_NE(after, before);
    lamp().OnInteract(false);
    run->RunFrames(25);
    EXPECT_EQ(state(), before) << "half a second later, he can put it out again";
    // The third use lights the lamp once more, so it is left in the state that differs from the
    // one it started with. Otherwise coming back to a fresh room would look just the same.
    lamp().OnInteract(false);
    run->RunFrames(100);
    Enter(*settings.FindRoomAsset("Corridor"), "");
    Enter(*settings.FindRoomAsset("Bedroom"), "");
    EXPECT_EQ(state(), after);
    EndGame();
}

TEST_F(HouseTest, AKickedBallRollsBackToWhereItLay) {
    EnterHouse();
    const Object& ball = *Player().CurrentRoomInstance()->Owner().Find("Things/ball");
    auto& interaction = *ball.Get<AdventureInteraction>();
    // Starts the interaction itself, without the walk to the ball, so the frame counts below
    // measure only the rolling.
    const auto kick = [&] { interaction.Start(interaction.Interact()); };
    const glm::vec3 home = ball.transform.LocalPosition();
    kick();
    run->RunFrames(15);
    EXPECT_GT(ball.transform.LocalPosition().x, home.x + 1);
    // The second kick begins away from the resting place. The ball must still return to where it
    // lay at first, not to where it was kicked again.
    kick();  // while it is still rolling
    run->RunFrames(120);
    // Compared without tolerance: the ball has to end exactly at its old position, or it would
    // wander a little with each kick.
    EXPECT_EQ(ball.transform.LocalPosition(), home);
    EndGame();
}

TEST_F(HouseTest, TheDogIsPetted) {
    // Takes the place of the platform and writes down what is reported to it. It is declared
    // before the game starts and lives until after EndGame, so it is there as long as the game can
    // report something.
    AchievementStore store;
    EnterHouse();
    Platformer::Current().RegisterBackend(store);
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Corridor"), "");
    const Object& dog = *Player().CurrentRoomInstance()->Owner().Find("Things/dog");
    auto& petting = *dog.Get<AdventurePetDogInteraction>();
    const Ref<SpriteClip> clip = petting.petAnimation.right;
    ASSERT_TRUE(clip);
    dog.Get<AdventureHotspot>()->OnInteract(false);
    bool isPetting = false;
    // Goes on until the achievement has been reported and the input is free again, whichever comes
    // later. The limit of 1000 frames leaves the failure to the checks below.
    for (int frame = 0; frame < 1000 && (store.heard.empty() || Player().Input()->LockAdventureInput());
         ++frame) {
        run->RunFrames(1);
        // Frames before and after the petting are passed over; the conditions inside the loop have
        // to hold in each frame in which the clip plays.
        if (!Walker().Get<SpriteAnimationPlayer>()->IsPlaying(clip)) continue;
        isPetting = true;
        EXPECT_TRUE(Player().Input()->LockAdventureInput());
        EXPECT_EQ(dog.Get<RoomPiece>()->CurrentState(), "awake");
        EXPECT_TRUE(dog.Get<SpriteAnimationPlayer>()->IsPlaying(petting.dogAnimation)) << "and enjoys it";
    }
    EXPECT_TRUE(isPetting);
    // The whole record is compared, so a second report or another achievement would fail here as
    // well.
    EXPECT_EQ(store.heard, "aid_pet_dog\n");
    const glm::vec2 back = petting.returnToPosition->transform.WorldPosition();
    EXPECT_LT(glm::distance(PlaceOf(Walker()), back), 0.1f);
    EXPECT_FALSE(Player().Input()->LockAdventureInput());
    EndGame();
}

// Leaves for the title screen at two moments: while he walks to the dog, and while the petting
// animation plays. The interaction is unfinished in both cases and mustn't keep the title from
// loading.
TEST_F(HouseTest, TheGameMayBeLeftWhileTheDogIsPetted) {
    for (const bool isOnHisWay : {true, false}) {
        EnterHouse();
        Enter(*Catalog::Current().Settings()->FindRoomAsset("Corridor"), "");
        const Object& dog = *Player().CurrentRoomInstance()->Owner().Find("Things/dog");
        const Ref<SpriteClip> clip = dog.Get<AdventurePetDogInteraction>()->petAnimation.right;
        dog.Get<AdventureHotspot>()->OnInteract(false);
        const auto& animator = *Walker().Get<SpriteAnimationPlayer>();
        const auto isTime = [&] {
            // Walking alone wouldn't tell this walk from an ordinary one; the locked input shows
            // that the interaction has taken over.
            return isOnHisWay ? Walker().IsWalking() && Player().Input()->LockAdventureInput()
                              : animator.IsPlaying(clip);
        };
        for (int frame = 0; frame < 1000 && !isTime(); ++frame)
            run->RunFrames(1);
        ASSERT_TRUE(isTime());
        GameManager::Current().LoadStartScene();
        EXPECT_GE(WaitFor("scenes/title.json"), 0);
        EndGame();
    }
}

TEST_F(HouseTest, TheCardOnTheWallOpens) {
    EnterHouse();
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Attic"), "");
    Player().CurrentRoomInstance()->Owner().Find("Things/bingo")->Get<AdventureHotspot>()->OnInteract(false);
    // The card exists before it is shown, so finding it proves nothing yet. Only being active
    // together with its parents means that it is open.
    const Object& card = *run->world.scenes.FindObject("Bingo_Page");
    for (int frame = 0; frame < 500 && !card.IsActiveInTree(); ++frame)
        run->RunFrames(1);
    EXPECT_TRUE(card.IsActiveInTree());
    EndGame();
}

/// "Continue" leads there from any battle, long before the ladder can be climbed.
TEST_F(HouseTest, TheDoorOutOfTheAtticIsNeverLocked) {
    EnterHouse(1);
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Attic"), "");
    EXPECT_FALSE(DoorTo("landing").IsLocked());
    EndGame();
}

TEST_F(HouseTest, GuestsAndStickersAreThereOnceTheirChapterIsWon) {
    // With 0 won nobody may be there. With 3 the chapters at index 0, 1 and 2 must show their
    // guests and stickers, and those from index 3 on must not.
    for (const size_t won : {0, 3}) {
        EnterHouse(won);
        // Treats the items the same way in both rounds, so the number of won chapters is what
        // makes the difference.
        SaveKeeper::Current().Save()->CollectItem(std::string(GameSave::All), false);
        Enter(*Catalog::Current().Settings()->FindRoomAsset("Attic"), "");
        const auto isSeen = [](const std::string& place) {
            return Player().CurrentRoomInstance()->Owner().Find(place + "/Figure")->IsActiveInTree();
        };
        const auto& chapters = Assets::Get<HouseStory>("game/house.json")->chapters;
        for (size_t i = 0; i < chapters.size(); ++i) {
            for (const HouseStory::Guest& guest : chapters[i].guests)
                EXPECT_EQ(isSeen("Guests/" + guest.guest), i < won) << guest.guest << " after " << won;
            // Null if the chapter has no stickers in the attic. The loop below then runs over an
            // empty vector.
            const std::vector<std::string>* stickers = chapters[i].stickers.Find("attic");
            for (const std::string& sticker : stickers ? *stickers : std::vector<std::string>())
                EXPECT_EQ(isSeen("Stickers/" + sticker), i < won) << sticker << " after " << won;
        }
        EndGame();
    }
}

TEST_F(HouseTest, ClosingTheLevelsGivesTheCameraBack) {
    EnterHouse();
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Attic"), "");
    Player().CurrentRoomInstance()->Owner().Find("Things/board")->Get<AdventureHotspot>()->OnInteract(false);
    MenuManager& menus = *MenuManager::Instance();
    // The board is used from wherever he stands, so the menu may take a while to come. The
    // assertion after the loop tells a late menu from one that never opened.
    for (int frame = 0; frame < 1000 && menus.TopMenuId() != MenuId::LevelSelection; ++frame)
        run->RunFrames(1);
    ASSERT_EQ(menus.TopMenuId(), MenuId::LevelSelection);
    run->RunFrames(100);
    run->world.Part<Devices>().Press(Key::Escape);
    run->RunFrames(200);
    EXPECT_EQ(menus.TopMenuId(), MenuId::None);
    // The level selection directs the camera to a target of its own. If that stayed set after
    // closing, the camera wouldn't follow him any more.
    EXPECT_FALSE(AdventureCameraMovement::Main()->OverrideTarget());
    EndGame();
}

TEST_F(HouseTest, KeysSelectSomethingOnEachPageOfTheMenu) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    const auto press = [&](Key key) {
        devices.Press(key);
        run->RunFrames(1);
        devices.Release(key);
        run->RunFrames(1);
    };
    press(Key::Escape);
    const Object& paper = *run->world.scenes.FindObject("Menus")->Find("Main/Book/Paper");
    // Turns one page for each child of the paper, which is enough to come past each of them once.
    // The selection is checked before turning, so the page that opens first is included.
    for (size_t i = 0; i < paper.Children().size(); ++i) {
        std::string page;
        // Looks for the page that is showing, only to name it in a failure message.
        for (const Object* one : paper.Children())
            if (one->IsActive()) page = one->Name();
        EXPECT_TRUE(SelectionRoots::IsSelectionValid()) << page;
        press(Key::PageUp);
    }
    EndGame();
}

TEST_F(HouseTest, ThePhoneTicksOffWhatWasWonInFrontOfThePlayer) {
    EnterHouse(3);
    // Three chapters are won, so index 2 is the latest one, whose task the phone still has to tick
    // off.
    const BattleChapter& won = *Catalog::Current().Settings()->chapters[2];
    const Object* done = nullptr;
    // Includes inactive objects, because the messages are searched before the phone has been
    // opened. The first message that has this chapter as its task is used.
    for (const auto* message :
         UISmartphone::FindSmartphone()->Owner().AllInChildren<UISmartphoneMessage>(Include::All))
        if (!done && message->IsTaskOf(won)) done = message->Owner().Find("Done");
    ASSERT_TRUE(done);
    const Menu& menu = *MenuManager::Instance()->GetMenu(MenuId::Main);
    // Enters where the chapter sends the player after its battle, which is what makes the phone
    // come up by itself.
    Enter(*won.returnTo.room, won.returnTo.spawnPoint);
    for (int frame = 0; frame < 100 && !menu.IsOpen(); ++frame)
        run->RunFrames(1);
    EXPECT_TRUE(menu.IsOpen());
    // The tick must still be missing when the menu opens and appear some frames later; if it were
    // there from the start, the player wouldn't see it happen.
    EXPECT_FALSE(done->IsActiveInTree());
    run->RunFrames(100);
    EXPECT_TRUE(done->IsActiveInTree());
    EndGame();
}

TEST_F(HouseTest, TheEndingOnlyBeginsAfterTheLastChapterAndAYes) {
    EnterHouse();
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Attic"), "");
    DialogueReference news;
    news.ReadText("House/Return_Spy");  // this dialogue makes the rocket ready
    DialogueSystem::Instance()->StartDialogue(news, DialoguePlayer::Skip::Allowed);
    // Sets the reply that will be given to the next question, then uses the rocket. Number 0
    // agrees to leave and 1 declines; the value stays set until the next call.
    const auto answer = [&](int number) {
        QuickReader::answer = number;
        const Object& room = Player().CurrentRoomInstance()->Owner();
        room.Find("Things/rocket")->Get<AdventureHotspot>()->OnInteract(false);
    };
    // Takes the completion of the last chapter back, so the first attempt fails for that reason
    // alone, although the reply would be a yes.
    SaveKeeper::Current().Save()->CompleteChapter("Spy", false);
    answer(0);
    run->RunFrames(200);
    ASSERT_TRUE(run->world.scenes.Find("scenes/attic.json")) << "the rocket isn't ready yet";
    SaveKeeper::Current().Save()->CompleteChapter("Spy");
    answer(1);
    run->RunFrames(200);
    EXPECT_FALSE(GameManager::Current().IsLoading());
    ASSERT_FALSE(run->world.scenes.Find("scenes/credits.json"));
    EXPECT_FALSE(Player().Input()->LockAdventureInput()) << "he can go on";
    // The same rocket is used again after a no, so declining must neither start the ending nor use
    // up the chance for it.
    answer(0);
    EXPECT_GE(WaitFor("scenes/credits.json"), 0);
    EndGame();
}

TEST_F(HouseTest, ContinueReturnsToTheLastRoom) {
    EnterHouse();
    SaveKeeper::Current().Save()->SetLevelStateForWholeChapter("Tutorial", GameSave::LevelState::Completed);
    // The kitchen is the last room entered in the ordinary way. The visit to the attic after it
    // must not replace it as the room to return to.
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Kitchen"), "");
    Enter(*Catalog::Current().Settings()->FindRoomAsset("Attic"), "LevelSelection");  // only for the map
    StartGame();
    run->RunFrames(30);
    run->world.Part<Devices>().Press(Key::Escape);  // skips the splash
    ASSERT_GE(WaitFor("scenes/title.json"), 0);
    Press("Continue");
    EXPECT_GE(WaitFor("scenes/kitchen.json"), 0);
    EndGame();
}

TEST_F(HouseTest, KeysReachAndOpenADoor) {
    EnterHouse();
    AdventureHotspot& door = DoorTo("corridor");
    const glm::vec2 place = door.WalkTo()->transform.WorldPosition();
    // Sets him 1.5 to the left of the door's place, so holding D leads him towards it and the
    // selection has to come from walking up, not from standing there.
    Walker().Owner().transform.SetWorldPosition({place - glm::vec2(1.5f, 0), 0});
    auto& devices = run->world.Part<Devices>();
    devices.Press(Key::D);
    run->RunFrames(25);
    devices.Release(Key::D);
    run->RunFrames(2);
    EXPECT_EQ(Player().Input()->Selected(), &door);
    devices.Press(Key::E);
    EXPECT_GE(WaitFor("scenes/corridor.json"), 0);
    EndGame();
}

TEST_F(HouseTest, HoldingTheKeyStillRunsAfterATalk) {
    EnterHouse();
    auto& devices = run->world.Part<Devices>();
    // Both keys stay down until the end of the test. Whether he runs after the lock must follow
    // from keys that are still held, not from a new press.
    devices.Press(Key::LeftShift);
    devices.Press(Key::S);
    // Measures the distance covered in ten frames, which stands for his speed.
    const auto walk = [&] {
        const glm::vec2 from = PlaceOf(Walker());
        run->RunFrames(10);
        return glm::distance(from, PlaceOf(Walker()));
    };
    // One frame to get going before measuring, as after the unlocking below, so that both
    // distances are taken under the same conditions.
    run->RunFrames(1);
    const float running = walk();
    // Locks and frees the input as a talk would, without needing a dialogue. If he only walked
    // afterwards, the second distance would come out shorter than the first.
    Player().Input()->SetLockAdventureInput(true);
    run->RunFrames(2);
    Player().Input()->SetLockAdventureInput(false);
    run->RunFrames(1);
    EXPECT_NEAR(walk(), running, 0.01f);
    EndGame();
}

}  // namespace
}  // namespace quib
