#include <glm/geometric.hpp>

#include "adventure/AdventureTest.h"
#include "adventure/camera/AdventureAttentionMarker.h"
#include "adventure/camera/AdventureCameraMarker.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/house/AdventureInteraction.h"
#include "adventure/input/AdventureTapTrigger.h"
#include "adventure/input/TapTarget.h"
#include "adventure/interactions/AdventureCycleInteraction.h"
#include "adventure/rooms/RoomPiece.h"
#include "adventure/rooms/SpawnPoint.h"
#include "engine/animation/SpriteClip.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/physics/ShapeColliders.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/ComicPlayer.h"
#include "game/flow/DialoguePlayer.h"
#include "game/save/SaveKeeper.h"

namespace quib {

struct Script : DialogueProject {
    BOOST_DESCRIBE_CLASS(Script, (DialogueProject), (), (), ())
};
REGISTER_ASSET(Script)

/// Says "node!" after a second.
class Teller : public Component, public DialoguePlayer {
public:
    // Writes "node? " at the start and "node! " a second later, so a test can tell a running talk
    // from a finished one. Listeners of nodeComplete are called before the "! " is noted. The
    // reference is taken by value because a coroutine keeps its own copy of such a parameter
    // across the wait, where a reference to a temporary would dangle.
    Routine StartDialogueAndWait(DialogueReference dialogue, Skip, bool) override {
        said += dialogue.nodeName + "? ";
        co_await Wait::ForSeconds(1);
        nodeComplete(dialogue.nodeName);
        said += dialogue.nodeName + "! ";
    }
    // No answer at all is what the battle trigger test below relies on as a "no".
    std::optional<bool> DialogReturnValue() const override { return std::nullopt; }
    Multicast<std::string>& OnNodeComplete() override { return nodeComplete; }
    // Empties the record while returning it, so each comparison covers just what was said since
    // the previous Take.
    std::string Take() { return std::exchange(said, ""); }

private:
    Multicast<std::string> nodeComplete;
    std::string said;

    BOOST_DESCRIBE_CLASS(Teller, (Component), (), (), ())
};
REGISTER_COMPONENT(Teller)

/// Shows a comic for a second.
class Gallery : public Component, public ComicPlayer {
public:
    RoutineHandle Play(Ref<Object>, After) override {
        // Counted at the call, before the routine has run. The returned handle lets the caller
        // wait for the second that Show lasts, which the test of comics adds to its own delay.
        ++shown;
        return Start(Show());
    }
    int shown = 0;

private:
    static Routine Show() { co_await Wait::ForSeconds(1); }

    BOOST_DESCRIBE_CLASS(Gallery, (Component), (), (), ())
};
REGISTER_COMPONENT(Gallery)

class Bell : public AdventureInteraction {
public:
    Routine Interact() override {
        // This is no coroutine: the count goes up during the call itself and the returned routine
        // is empty, so a ring shows that Interact was called and not that anything was waited for.
        ++rings;
        return {};
    }
    int rings = 0;

    BOOST_DESCRIBE_CLASS(Bell, (AdventureInteraction), (), (), ())
};
REGISTER_COMPONENT(Bell)

namespace {

/// The parlour gets a room.json: a table with a lamp on it, a chest and a carpet.
class HotspotTest : public AdventureTest {
protected:
    HotspotTest() {
        // The black square is larger than the pieces, so the box alone decides which part of the
        // room's drawing a sprite shows. A box of "400 300 100 100" gives a piece reaching from
        // (400, 300) to (500, 400), with y counted downwards.
        const auto draw = [&](const std::string& name, const std::string& box) {
            Write("attic/" + name + ".svg",
                  "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"" + box +
                      "\"><rect x=\"0\" y=\"0\" width=\"900\" height=\"900\"/></svg>");
        };
        Write("attic/carpet.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="100 100 500 500">
            <rect x="0" y="0" width="900" height="900"/><g id="eyes" data-joint="325 325"><rect x="300" y="300" width="50" height="50"/></g></svg>)");
        Write("attic/carpet.json",
              R"({"idle": {"frames": 1}, "look": {"frames": 3, "eyes": {"x": [-20, 20]}}})");
        draw("table", "100 100 200 200");
        draw("lamp-off", "150 50 100 100");
        draw("lamp-on", "100 0 200 150");
        draw("chest", "400 300 100 100");
        draw("../figures/owl", "0 0 100 100");
        Write("figures/owl.json", R"({"idle": {"frames": 2}})");
        Write("dialogues.json", R"({"class": "Script"})");
        Write("game/rooms/cellar.json", R"({"class": "RoomAsset", "identifier": "other"})");
        Write("attic/room.json", R"({"size": [800, 800],
            "floor": [[0, 0], [800, 0], [800, 800], [0, 800]], "holes": {"table": [[100, 250], [300, 250], [300, 300], [100, 300]]},
            "pieces": [{"name": "carpet"}, {"name": "table", "base": 300}, {"name": "lamp", "base": 301, "states": ["off", "on"]},
                       {"name": "chest", "base": 400}],
            "hotspots": [{"piece": "table", "walkTo": [200, 320], "face": "up"}, {"piece": "lamp", "walkTo": [200, 320]},
                         {"piece": "chest", "walkTo": [350, 400], "dialogue": "Chest"}, {"piece": "stove", "walkTo": [1, 1]}],
            "guests": [{"name": "owl", "at": [700, 700], "walkTo": [600, 700], "base": 720}],
            "spawns": [{"name": "hatch", "at": [700, 100]}, {"name": "start", "at": [300, 600], "face": "down-left"}],
            "walk": {"nodes": [[50, 500], [500, 500]], "edges": [[0, 1], [1, 7]]}})");
        Write("attic-asset.json",
              R"({"class": "RoomAsset", "identifier": "Attic", "dialogues": "dialogues.json"})");
        // The scene already holds a chest with a Bell and an owl with a Figure, under the names
        // used in the plan. The tests find both the hotspot and the Bell on that chest, so the
        // builder has to take up existing objects of the same name and keep their components.
        Write("attic-scene.json", R"({"name": "Attic", "position": [-20, 0],
            "components": [{"class": "Room", "roomAsset": "attic-asset.json"}, {"class": "RoomBuilder", "plan": "attic/room.json"}],
            "children": [{"name": "Things", "children": [{"name": "chest", "components": [{"class": "Bell"}]}]},
                         {"name": "Guests", "children": [{"name": "owl", "children": [{"name": "Figure", "components": [{"class": "SpriteRenderer"}]}]}]}]})");
        world.scenes.Load("attic-scene.json");
        RunFrames(2);
        // The plan names a piece and a node that do not exist on purpose. Both must be reported,
        // in this order, while the rest of the room is still built.
        EXPECT_EQ(TakeErrors(),
                  "attic/room.json: there is no piece \"stove\" for a hotspot\n"
                  "attic/room.json: there is no way from 1 to 7\n");
        Enter("attic-asset");
    }

    Object& Thing(const std::string& name) { return *Find("Attic").Find("Things/" + name); }
    static AdventureHotspot& Spot(const Object& thing) { return *thing.Get<AdventureHotspot>(); }
    /// Converts from coordinates in the drawing.
    static glm::vec2 At(float x, float y) { return {x / 100 - 20, -y / 100}; }
    static std::string TapOn(glm::vec2 place) {
        const TapTarget target(place);
        const auto* hotspot = dynamic_cast<AdventureHotspot*>(target.interactive);
        // A trigger is reported before a hotspot and a hotspot before the floor, so the answer
        // names the first of these that the tap has found.
        return target.trigger ? "trigger"
               : hotspot      ? hotspot->Owner().Name()
               : target.floor ? "floor"
                              : "nothing";
    }

    // As a member with an initializer it is made after the base fixture but before the
    // constructor's body runs, so a dialogue player exists by the time the attic is loaded.
    Teller& teller = Make<Teller>("teller");
};

TEST_F(HotspotTest, ARoomIsBuiltOfItsPlan) {
    EXPECT_EQ(PlaceOf(Walker()), At(300, 600)) << "where one is sent to nowhere";
    EXPECT_EQ(AngleToFaceDirection(Walker().FaceAngle()), FaceDirection::LeftDown);
    const auto order = [&](const char* name) { return Thing(name).Get<SpriteRenderer>()->sortingOrder; };
    EXPECT_LT(order("carpet"), order("table"));
    EXPECT_LT(order("table"), order("lamp"));
    EXPECT_LT(order("lamp"), order("chest"));
    // The order is five times the base line: 300 gives 1500 here and the owl's 720 gives 3600
    // below. The lamp's base of 301 is therefore enough to put it before the table it stands on.
    EXPECT_EQ(order("table"), 1500);
    EXPECT_EQ(Find("Attic").Find("Guests/owl/Figure")->Get<SpriteRenderer>()->sortingOrder, 3600);

    const auto& lamp = *Thing("lamp").Get<SpriteRenderer>();
    // The lower left corner of "lamp-off" is (150, 50 + 100) in the drawing. "lamp-on" has a wider
    // box beginning at x = 100, so after the change the corner must be at (100, 150), although the
    // object itself has not been moved.
    EXPECT_LT(glm::distance(lamp.Bounds().min, At(150, 150)), 1e-4f);
    EXPECT_TRUE(Thing("lamp").Get<RoomPiece>()->SetState("on"));
    EXPECT_LT(glm::distance(lamp.Bounds().min, At(100, 150)), 1e-4f) << "each picture lies as it was drawn";
    // An unknown state is refused and leaves the present one as it was.
    EXPECT_FALSE(Thing("lamp").Get<RoomPiece>()->SetState("broken"));
    EXPECT_EQ(Thing("lamp").Get<RoomPiece>()->CurrentState(), "on");
}

TEST_F(HotspotTest, EyesFollowThePassingCharacter) {
    const Object& carpet = Thing("carpet");
    const auto& look = *Assets::Get<SpriteClip>("attic/carpet/look.clip");
    // The plan of the clip has three frames with the eyes going from -20 to 20. Someone far to the
    // left selects frame 0, someone right on the carpet the middle one, and someone far to the
    // right frame 2.
    for (const auto& [way, frame] : {std::pair(-3.4f, 0), {0, 1}, {3.4f, 2}}) {
        Put(Walker(), glm::vec2(carpet.transform.WorldPosition()) + glm::vec2(way, 0));
        RunFrames(1);
        EXPECT_EQ(carpet.Get<SpriteRenderer>()->sprite, look.SpriteAt(frame)) << way;
    }
}

TEST_F(HotspotTest, ATapHitsTheThingInFront) {
    // This point lies in the boxes of both the lamp and the table, so the sorting order has to
    // decide. The next one, at x = 120, is outside the lamp's box, which begins at 150.
    EXPECT_EQ(TapOn(At(200, 100)), "lamp") << "it stands on the table";
    EXPECT_EQ(TapOn(At(120, 200)), "table");
    EXPECT_EQ(TapOn(At(450, 350)), "chest");
    EXPECT_EQ(TapOn(At(500, 500)), "floor") << "the carpet is nothing to use";
    EXPECT_EQ(TapOn(At(300, -300)), "floor") << "the nearest one";
    // The floor ends at y = 0 in the drawing, yet the place found is about ten units further in,
    // so that the character does not stand on the very edge.
    EXPECT_LT(glm::distance(*TapTarget(At(300, -300)).floor, At(300, 10)), 0.02f);
    Object& cover = Object::Create("cover");
    cover.transform.SetLocalPosition({At(450, 350), 0});
    // The cover lies right over the chest, which was hit at the same point a moment ago. A tap
    // trigger has to be noticed there as well.
    cover.Add<BoxCollider>();
    cover.Add<AdventureTapTrigger>();
    EXPECT_EQ(TapOn(At(450, 350)), "trigger");
}

TEST_F(HotspotTest, ATappedThingIsUsedOnceTheCharacterIsThere) {
    AdventureHotspot& chest = Spot(Thing("chest"));
    const Bell& bell = *chest.Get<Bell>();
    Input().SetSelected(&chest);
    // A tap first sends the character to the chest's walkTo, (350, 400), and the talk starts on
    // arrival. The bell is rung only after the talk, which is why it still stands at 0 while
    // "Chest? " has been said.
    chest.OnTap();
    RunFrames(10);
    chest.OnTap();  // a second tap does no harm
    while (Walker().IsWalking())
        RunFrames(1);
    EXPECT_EQ(PlaceOf(Walker()), At(350, 400));
    RunFrames(2);
    EXPECT_EQ(teller.Take(), "Chest? ");
    EXPECT_EQ(bell.rings, 0);
    RunSeconds(1.1);
    EXPECT_EQ(teller.Take(), "Chest! ");
    EXPECT_EQ(bell.rings, 1);

    Put(Walker(), At(50, 700));
    chest.OnTap();
    // Another walk replaces the one to the chest, and with it the use that was to follow. Four
    // seconds would be time for a talk to begin if it were still pending.
    Walker().WalkTo(At(500, 600));  // and then changes his mind
    RunSeconds(4);
    EXPECT_EQ(teller.Take(), "");

    for (const bool isTapped : {false, true}) {
        isTapped ? chest.OnTap() : chest.OnInteract(false);
        // Take in the condition throws away "Chest? " and stops the loop once the talk has ended.
        // The limit of 300 frames keeps a talk that never ends from hanging the test.
        for (int frame = 0; frame < 300 && !teller.Take().ends_with("Chest! "); ++frame)
            RunFrames(1);
        RunSeconds(0.5);
        // Half a second after the talk both kinds of press are still ignored. After a further
        // second a press counts again, which the use following the loop proves.
        chest.OnInteract(false);
        chest.OnTap();
        RunFrames(2);
        EXPECT_EQ(teller.Take(), "") << "a press too many at the end of a talk";
        RunSeconds(1);
    }
    chest.OnInteract(false);
    RunFrames(2);
    EXPECT_EQ(teller.Take(), "Chest? ");
    RunSeconds(2);

    // Forbidding the selection must also drop one that exists, and later attempts to select the
    // chest are ignored.
    chest.SetCanBeSelected(false);
    EXPECT_FALSE(Input().Selected());
    Input().SetSelected(&chest);
    EXPECT_FALSE(Input().Selected());
}

TEST_F(HotspotTest, ProgressDecidesWhatAThingSaysAndWhereItLeads) {
    Write("tale.json", R"({"class": "BattleChapter", "identifier": "Tale"})");
    Ref<BattleChapter> tale = Assets::Get<BattleChapter>("tale.json");
    SaveKeeper::Current().Reset();
    GameSave& save = *SaveKeeper::Current().Save();
    AdventureHotspot& chest = Spot(Thing("chest"));
    const DialogueReference usual = chest.dialogue;
    const auto use = [&] {
        // OnInteract does not wait for a walk, so 2.5 seconds are enough for the talk of one
        // second and the interaction after it.
        chest.OnInteract(false);
        RunSeconds(2.5);
        return teller.Take();
    };

    chest.requiredChapters = {{Progress::Completed, tale, {usual.project, "Locked"}}};
    // The requirements were changed on a hotspot that was already enabled, so it is switched off
    // and on again before it is used.
    for (bool isEnabled : {false, true})
        chest.SetEnabled(isEnabled);
    const Bell& bell = *chest.Get<Bell>();
    EXPECT_EQ(use(), "Locked? Locked! ");
    EXPECT_EQ(bell.rings, 0);
    // A copy is changed, so the keeper learns of the completed chapter through Overwrite alone.
    // The chest must then drop its "Locked" dialogue by itself.
    GameSave later = save;
    later.CompleteChapter("Tale");
    SaveKeeper::Current().Overwrite(later);
    EXPECT_EQ(use(), "Chest? Chest! ") << "without entering the room again";
    EXPECT_EQ(bell.rings, 1);

    ChapterRequirement isOver;
    isOver.chapter = tale;
    isOver.requirement = Progress::Completed;
    chest.progressionDialogues = {{{isOver}, {{usual.project, "One"}, {usual.project, "Two"}}}};
    // The dialogues of one entry take turns and begin again after the last. An entry added later
    // takes precedence over this one as soon as its own requirement is met.
    EXPECT_EQ(use() + use() + use(), "One? One! Two? Two! One? One! ");
    chest.progressionDialogues.push_back({{isOver}, {{usual.project, "Last"}}});
    EXPECT_EQ(use(), "Last? Last! ") << "the last one that is met";
}

TEST_F(HotspotTest, ALampCanGoOffByItself) {
    auto& lamp = Thing("lamp").Add<AdventureCycleInteraction>([](AdventureCycleInteraction& cycle) {
        cycle.cycles.resize(2);
        cycle.cycles[0].state = "off";
        cycle.cycles[1].state = "on";
        cycle.cycles[1].resetAfter = 2;
    });
    auto state = [&] { return Thing("lamp").Get<RoomPiece>()->CurrentState(); };
    auto use = [&] {
        // Prepare comes before Interact, as it does around a dialogue: it marks the beginning of a
        // use, and Interact moves on to the next state.
        lamp.Prepare();
        lamp.Start(lamp.Interact());
    };
    use();
    RunSeconds(1.5);
    EXPECT_EQ(state(), "on");
    use();
    EXPECT_EQ(state(), "off") << "it can be switched off earlier";
    // The lamp was first lit 1.5 seconds ago. If that time limit still ran, it would put the lamp
    // out half a second from now, before the check at one second. The new limit of 2 ends between
    // that check and the last one, at 2.2 seconds.
    use();
    RunSeconds(1);
    EXPECT_EQ(state(), "on") << "and its time begins anew";
    RunSeconds(1.2);
    EXPECT_EQ(state(), "off");
}

TEST_F(HotspotTest, AThingUsedAgainInTimeDoesNotStartOverDuringTheTalk) {
    auto& lamp = Thing("lamp").Add<AdventureCycleInteraction>([](AdventureCycleInteraction& cycle) {
        cycle.cycles.resize(3);
        cycle.cycles[0].state = "off";
        cycle.cycles[1].resetAfter = 2;
        cycle.cycles[2].state = "on";
    });
    // The second use is prepared at 1.5 seconds, within the limit of 2, but interacts at 2.5 after
    // a talk. Were the limit to run out during the talk, the lamp would be back at its first cycle
    // and the use would lead to the second, which is not the one that says "on".
    for (const double talk : {0.0, 1.0}) {
        lamp.Prepare();
        RunSeconds(talk);
        lamp.Start(lamp.Interact());
        RunSeconds(1.5);
    }
    EXPECT_EQ(Thing("lamp").Get<RoomPiece>()->CurrentState(), "on");
}

TEST_F(HotspotTest, ABattleTriggerAsksFirstAndSendsTheCharacterBackAfterANo) {
    Write("hole-level.json", R"({"class": "BattleLevel", "identifier": "Hole-1"})");
    Write("hole.json", R"({"class": "BattleChapter", "identifier": "Hole", "levels": ["hole-level.json"]})");
    Write("way-down.json", R"([{"name": "Back", "position": [-18, -6]},
        {"name": "Hole", "position": [-16, -6], "components": [{"class": "BoxCollider", "isTrigger": true},
            {"class": "BattleTrigger", "chapter": "hole.json", "returnTo": "Back",
             "dialogue": {"project": "dialogues.json", "nodeName": "Down"}}]}])");
    SaveKeeper::Current().Reset();
    SaveKeeper::Current().Save()->UnlockChapter("Hole");
    world.scenes.Load("way-down.json");
    RunFrames(2);
    // Forgets whatever was said while the scene was loading, so that only the trigger's question
    // is compared.
    teller.Take();
    Put(Walker(), {-16, -6});
    RunSeconds(0.5);
    EXPECT_EQ(teller.Take(), "Down? ");
    // Leaves time for the rest of the question and for the walk of two units back to "Back".
    RunSeconds(5);
    EXPECT_EQ(teller.Take(), "Down! ");
    EXPECT_LT(glm::distance(PlaceOf(Walker()), {-18, -6}), 0.2f);
}

TEST_F(HotspotTest, TwoThingsAtOnePlaceShareTheButtonsOfAGamepad) {
    AdventureHotspot &table = Spot(Thing("table")), &lamp = Spot(Thing("lamp"));
    // Table and lamp have the same walkTo, (200, 320), in the plan, which makes the lamp the
    // second thing at the table.
    EXPECT_EQ(table.SecondaryHotspot(), &lamp);
    const RoomPiece& light = *lamp.Get<RoomPiece>();
    // The argument asks for the second thing, so the table passes the use on to the lamp. The
    // character is still at the start of the room: unlike a tap, this needs no walk.
    table.OnInteract(true);
    RunFrames(2);
    EXPECT_EQ(light.CurrentState(), "on");
    lamp.OnInteract(true);
    RunFrames(2);
    EXPECT_EQ(light.CurrentState(), "on") << "it has no second one of its own";
}

TEST_F(HotspotTest, AThingSelectedAgainAtOnceIsOutlined) {
    AdventureHotspot& chest = Spot(Thing("chest"));
    Input().SetSelected(&chest);
    // No frame passes between the three calls. Whatever the deselection sets going must not switch
    // the outline off after the newer selection has asked for it.
    Input().SetSelected(nullptr);
    Input().SetSelected(&chest);
    RunSeconds(0.5);
    EXPECT_TRUE(chest.Outline()->IsEnabled());
}

TEST_F(HotspotTest, AThingWithoutAPlaceToUseItFromIsUsedAtItsOwnCollider) {
    Write("bell.json", R"({"name": "Doorbell", "position": [-16, -6], "components": [{"class": "Bell"},
        {"class": "CircleCollider", "radius": 0.4, "isTrigger": true}, {"class": "AdventureHotspot", "collisionActivation": true}],
        "children": [{"name": "Label", "components": [{"class": "UIInputLabel"}]}]})");
    world.scenes.Load("bell.json");
    RunFrames(2);
    EXPECT_FALSE(Find("Doorbell").Find("Label")->IsActive()) << "its label waits until it is selected";
    // Nothing is tapped or pressed here: with collisionActivation, standing in the collider is
    // enough. The bell must ring once and not again in the second frame.
    Put(Walker(), {-16, -6});
    RunFrames(2);
    EXPECT_EQ(Find("Doorbell").Get<Bell>()->rings, 1);
}

TEST_F(HotspotTest, AStoryAtASpawnPointHasThePlayerAndTheCamera) {
    Write("story.json", R"({"name": "Story", "position": [-14, -3], "components": [
        {"class": "SpawnPoint", "identifier": "story", "dialogue": {"project": "dialogues.json", "nodeName": "Hello"},
         "cameraMarker": "Story/Marker", "deactivate": ["Story/Curtain"], "activate": ["Story/Stage"]}],
        "children": [{"name": "Marker", "position": [0, -1], "components": [{"class": "AdventureCameraMarker", "markerId": "1"}]},
                     {"name": "Curtain"}, {"name": "Stage", "active": false}]})");
    world.scenes.Load("story.json");
    RunFrames(1);
    // The spawn point is looked for in the room that is started, so the story has to belong to the
    // attic first. Keeping its place in the world leaves it at (-14, -3).
    Find("Story").SetParent(&Find("Attic"), KeepPlace::InWorld);
    Player().StartRoom(*Player().CurrentRoomInstance(), "story");
    EXPECT_TRUE(Input().LockAdventureInput());
    EXPECT_EQ(RoomCamera().OverrideTarget(), Find("Marker").Get<AdventureCameraMarker>());
    EXPECT_FALSE(Find("Story").Find("Curtain")->IsActive());
    EXPECT_TRUE(Find("Story").Find("Stage")->IsActive());
    EXPECT_EQ(teller.Take(), "Hello? ");
    RunSeconds(1.1);
    EXPECT_EQ(teller.Take(), "Hello! ");
    EXPECT_FALSE(Input().LockAdventureInput());
    EXPECT_FALSE(RoomCamera().OverrideTarget());

    Player().StartRoom(*Player().CurrentRoomInstance(), "story");
    // As a child of the story it would be switched off too, and its absence alone could explain an
    // empty camera target. Moved out, it shows that the story itself lets go of the camera.
    Find("Marker").SetParent(&Find("Attic"), KeepPlace::InWorld);  // the marker outlives the story
    Find("Story").SetActive(false);
    RunFrames(2);
    EXPECT_FALSE(Input().LockAdventureInput()) << "however it ends";
    EXPECT_FALSE(RoomCamera().OverrideTarget());
}

TEST_F(HotspotTest, AfterABattleThereCanBeAComicBeforeAnybodySpeaks) {
    Write("won.json", R"({"name": "Won", "position": [-14, -3], "components": [
        {"class": "BattleSpawnPoint", "identifier": "won", "comic": "Won/Comic", "delayComicFadeToDialog": 2,
         "dialogue": {"project": "dialogues.json", "nodeName": "Hello"}}], "children": [{"name": "Comic"}]})");
    const auto& gallery = Make<Gallery>("gallery");
    world.scenes.Load("won.json");
    RunFrames(1);
    Find("Won").SetParent(&Find("Attic"), KeepPlace::InWorld);
    Player().StartRoom(*Player().CurrentRoomInstance(), "won");
    // The comic takes 1 second and the delay 2, so the talk is due at 3: nothing is said at 2.8,
    // and "Hello? " is there at 3.2. The input stays locked throughout and is free again at 4.2,
    // after the talk.
    RunSeconds(2.8);
    EXPECT_EQ(gallery.shown, 1);
    EXPECT_EQ(teller.Take(), "");
    EXPECT_TRUE(Input().LockAdventureInput());
    RunSeconds(0.4);
    EXPECT_EQ(teller.Take(), "Hello? ");
    RunSeconds(1);
    EXPECT_FALSE(Input().LockAdventureInput());
}

TEST_F(HotspotTest, ADialogueCanTurnTheCameraUntilItsNodeEnds) {
    auto& marker = Object::Create("marker").Add<AdventureCameraMarker>();
    EXPECT_EQ(TakeErrors(), "MarkerElement: Marker marker has no id set\n");
    marker.Start(marker.MarkerCoroutine());
    EXPECT_EQ(RoomCamera().OverrideTarget(), &marker);
    // The marker must be waiting before the talk begins, as it lets go when a node is completed.
    // The project may be null because Teller reads nothing but the name of the node.
    teller.Start(teller.StartDialogueAndWait({nullptr, "Look"}, DialoguePlayer::Skip::Allowed, false));
    RunSeconds(0.5);
    EXPECT_EQ(RoomCamera().OverrideTarget(), &marker);
    RunSeconds(0.6);
    EXPECT_FALSE(RoomCamera().OverrideTarget());
}

TEST_F(HotspotTest, AThingThatIsSpokenOfIsAsLargeAsBeforeHoweverSoonTheDialogueEnds) {
    auto& marker = Object::Create("sticker").Add<AdventureAttentionMarker>();
    TakeErrors();  // it has no id
    marker.Start(marker.MarkerCoroutine());
    RunFrames(3);
    EXPECT_GT(marker.Owner().transform.LocalScale().x, 1) << "it jumps";
    // Reports the end by hand, without a talk, to catch the sticker in the middle of its jump
    // after three frames. The comparison below is exact, so it must be set back to 1 and not just
    // come near it.
    teller.OnNodeComplete()("Look");
    RunSeconds(1);
    EXPECT_EQ(marker.Owner().transform.LocalScale(), glm::vec3(1));
}

}  // namespace
}  // namespace quib
