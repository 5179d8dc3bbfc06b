/*
 * Signals elements on a small battlefield and checks what changes: doors, lamps, hitpoints, hero
 * locks, the camera, or the text of a SignalLog. A test either hands a signal to an element
 * itself, mostly through Tell, or links two elements with ConnectSignal and lets the signal
 * travel. Reactions take game time, so the checks follow RunSeconds, RunFrames or EndTurn, and the
 * length of these waits is part of what is tested. Narrator takes the place of the dialogue player
 * and keeps what it was told. BringCamera has to run before a test asks for
 * PlayerTurnCamera::Main().
 */
#include <glm/geometric.hpp>

#include "battle/elements/SignalLog.h"
#include "battle/elements/hazards/TrapElement.h"
#include "battle/elements/logic/DelaySignalTransmitter.h"
#include "battle/elements/logic/SignalGroupElement.h"
#include "battle/elements/markers/CrystalElement.h"
#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveFinalElement.h"
#include "battle/elements/props/DoorElement.h"
#include "battle/elements/props/LightElement.h"
#include "battle/elements/triggers/DialogueTriggerMethodElement.h"
#include "battle/elements/triggers/InvisibleDialogueTrigger.h"
#include "battle/elements/triggers/LevelFailedReceiverElement.h"
#include "battle/elements/tutorials/TobbrinTutorialElement.h"
#include "battle/elements/tutorials/TutorialReceiverElement.h"
#include "battle/elements/tutorials/TutorialTriggerElement.h"
#include "battle/enemies/EnemyTest.h"
#include "battle/flow/camera/PlayerTurnCamera.h"
#include "battle/grid/lighting/LightModule.h"
#include "engine/drawing/Camera.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/save/SaveKeeper.h"
#include "input/camera/CameraManager.h"

namespace quib {
namespace {

/// Logs the commands it receives.
class Narrator : public Component, public DialoguePlayer {
public:
    // Node names are joined without a separator, so "aba" means three dialogues in that order. The
    // empty routine gives the caller nothing to wait for.
    Routine StartDialogueAndWait(DialogueReference dialogue, Skip, bool) override {
        played += dialogue.nodeName;
        return {};
    }
    void Do(PlayerAction deed) override { deeds.push_back(deed); }
    std::optional<bool> DialogReturnValue() const override { return {}; }
    Multicast<std::string>& OnNodeComplete() override { return ends; }

    std::vector<PlayerAction> deeds;
    std::string played;

private:
    Multicast<std::string> ends;
    BOOST_DESCRIBE_CLASS(Narrator, (Component), (), (), ())
};
REGISTER_COMPONENT(Narrator)

/// Everything that levels switch by signals, here signalled directly.
class SignalReceiversTest : public EnemyTest {
protected:
    // The signal type comes first and has a default, so a call can name the signal alone and leave
    // the element type to deduction. The value is set if the signal has such a member; for other
    // signals the argument has no effect.
    template <class Signal = TriggerSignal, class Element>
    void Tell(Element& element, bool value = true) {
        Signal signal;
        if constexpr (requires { signal.value; }) signal.value = value;
        // An element can receive several kinds of signals. The cast to the interface of this one
        // picks the right Receive without ambiguity.
        static_cast<ISignalRecipient<Signal>&>(element).Receive(signal);
        // Gives the reaction time to play out. Tests with delays have to count this second:
        // ADelayPassesSignalsOnLater uses up half of its two seconds here.
        RunSeconds(1);
    }
    // Builds two objects, one for the camera and its manager, and a rig that carries the movement
    // and the player's controls. The movement manager is returned because tests read the place and
    // size of the view from it.
    CameraMovementManagerXZ& BringCamera() {
        Make<CameraManager>("Camera").Owner().Add<Camera>();
        Object& rig = Object::Create("Rig");
        rig.Add<CameraRig>();
        auto& camera = rig.Add<CameraMovementManagerXZ>();
        rig.Add<PlayerTurnCamera>();
        return camera;
    }
};

TEST_F(SignalReceiversTest, ADeathSwitchesDoorsAndLamps) {
    auto& door = Place<DoorElement>({4, 4});
    auto& lamp = Object::Create("lamp", &grid->Owner()).Add<LightElement>([](LightElement& lamp) {
        lamp.Owner().Add<LightModule>();
    });
    At({5, 5}).AddElement(lamp);
    // The states are compared with those from before the signal, so the test holds whether the
    // door and the lamp begin switched on or off.
    const bool wasOpen = door.IsOpen(), wasLit = lamp.IsLit();
    Tell<DeathSignal>(door);
    Tell<DeathSignal>(lamp);
    EXPECT_NE(door.IsOpen(), wasOpen);
    EXPECT_NE(lamp.IsLit(), wasLit);
}

TEST_F(SignalReceiversTest, ADelayPassesSignalsOnLater) {
    auto& delay = Place<DelaySignalTransmitter>({4, 4});
    auto& log = Place<SignalLog>({5, 5});
    delay.delayBeforeSend = 2;
    Signals::ConnectSignal<TriggerSignal>(delay, log);
    // Tell lets one of the two seconds pass, so nothing may be heard yet. Another 1.1 seconds make
    // 2.1, just past the delay.
    Tell(delay);
    EXPECT_EQ(log.heard, "");
    RunSeconds(1.1);
    EXPECT_EQ(log.heard, "+");
}

TEST_F(SignalReceiversTest, AGroupDoesntWaitForAMonsterThatHasVanished) {
    auto& group = Place<SignalGroupElement>({6, 6});
    auto& log = Place<SignalLog>({6, 5});
    Signals::ConnectSignal<DeathSignal>(group, log);
    EnemyElement& victim = PlaceMonster({6, 1});
    EnemyElement& bomb = PlaceMonster({6, 2});
    // The group hears of both monsters, so after the first death it still has one to wait for.
    for (EnemyElement* monster : {&victim, &bomb})
        Signals::ConnectSignal<DeathSignal>(*monster, group);
    victim.ReceiveAttack({.damage = 100});
    // Destroying the object removes the monster without any attack, unlike the victim above. The
    // group has to notice at the end of the turn that there is nobody left to wait for.
    bomb.Owner().Destroy();
    EXPECT_EQ(log.heard, "");
    EndTurn();
    EXPECT_EQ(log.heard, "x");
}

TEST_F(SignalReceiversTest, ATrapStrikesOnASignalToo) {
    auto& trap = Object::Create("trap", &grid->Owner()).Add<TrapElement>([](TrapElement& trap) {
        // The pattern holds offsets from the trap's own cell, so {0, 0} strikes the monster that
        // shares the cell with it.
        trap.attackPattern = {{0, 0}};
        trap.damage = 7;
    });
    At({5, 5}).AddElement(trap);
    auto& monster = PlaceMonster({5, 5});
    // A signal that switches off does no harm. As the total after the second signal is exactly 7,
    // the trap has struck once.
    Tell(trap, false);
    EXPECT_EQ(HitpointsLost(monster), 0);
    Tell(trap);
    EXPECT_EQ(HitpointsLost(monster), 7);
}

TEST_F(SignalReceiversTest, ABreakingCrystalTakesTheMonstersWithIt) {
    auto& crystal =
        Object::Create("crystal", &grid->Owner()).Add<CrystalElement>([](CrystalElement& crystal) {
            crystal.markerId = "crystal";
            crystal.killRemainingEnemies = true;
        });
    At({5, 5}).AddElement(crystal);
    // A Ref becomes empty when its monster is gone, so it can be tested after the destruction,
    // when a plain reference would dangle.
    const Ref<EnemyElement> monster = &PlaceMonster({1, 1});
    // The routine of the marker is started directly, without a dialogue that reaches the marker.
    crystal.Start(crystal.MarkerCoroutine());
    RunSeconds(2);
    EXPECT_FALSE(monster);
    EXPECT_EQ(HitpointsLost(*quib), 0);
}

TEST_F(SignalReceiversTest, AReachedObjectiveCanTakeTheMonstersWithIt) {
    auto& objective = Place<ObjectiveElement>({5, 5});
    objective.killRemainingEnemies = true;
    // The objective is linked to a final one before the level starts, so that the two form a
    // complete chain.
    Signals::ConnectSignal<ObjectiveSignal>(objective, Place<ObjectiveFinalElement>({7, 0}));
    const Ref<EnemyElement> monster = &PlaceMonster({1, 1});
    battle.StartLevel(*grid);
    RunFrames(2);
    // The monster outlives the start of the level, which shows that its later end comes from
    // reaching the objective.
    EXPECT_TRUE(monster);
    objective.allConnectedTriggers = false;
    // The inner braces hold the sender, here Quib, and the true is the value of the signal. This
    // one signal is enough to reach the objective.
    TriggerSignal signal{{.sender = quib}, true};
    objective.Receive(signal);
    RunSeconds(2);
    EXPECT_FALSE(monster);
    EXPECT_EQ(HitpointsLost(*quib), 0);
}

TEST_F(SignalReceiversTest, ASignalCarriesATalkOnOnce) {
    auto& narrator = Make<Narrator>("Narrator");
    auto& element = Place<DialogueTriggerMethodElement>({5, 5});
    // The element removes itself after passing on its call, so "element" must not be used after
    // Tell. This Ref tells whether it is gone.
    const Ref<DialogueTriggerMethodElement> there = &element;
    element.dialogMethodToCall = DialoguePlayer::PlayerAction::StopDialog;
    Tell(element);
    EXPECT_EQ(narrator.deeds, std::vector{DialoguePlayer::PlayerAction::StopDialog});
    EXPECT_FALSE(there);
}

TEST_F(SignalReceiversTest, ADialogueCanBeSkippedIfItWasPlayedBefore) {
    const auto& narrator = Make<Narrator>("Narrator");
    // The save is shared through Current(), so it is emptied before the test depends on what was
    // played.
    SaveKeeper::Current().Reset();
    DialogueProject project;
    GameSettings settings;
    settings.dialogueProjectIDs["Test"] = &project;
    Catalog::Current().Open(&settings, GameMode::Retail);
    // Four rounds: while nothing is known, "a" and "b" are both played. Once all is known, "a" is
    // played again because it may not be skipped, and "b" is left out. Together that makes "aba".
    for (const bool isKnown : {false, true}) {
        SaveKeeper::Current().Save()->MarkAllDialogsAsPlayed(isKnown);
        for (const bool isPatient : {false, true}) {
            auto& speaker = Place<InvisibleDialogueTrigger>({5, 5});
            speaker.dialogue.dialogue = {&project, isPatient ? "b" : "a"};
            speaker.skipIfAlreadyPlayed = isPatient;
            Tell(speaker);
        }
    }
    EXPECT_EQ(narrator.played, "aba");
}

TEST_F(SignalReceiversTest, ALevelOnlyFailsWhileTheElementIsActive) {
    auto& failure = Place<LevelFailedReceiverElement>({5, 5});
    // While inactive, the element ignores the death, and no error is logged. The active one tries
    // to reload the level, and since this level has no file, the logged error is the proof that it
    // tried.
    Tell<DeathSignal>(failure);
    EXPECT_EQ(TakeErrors(), "");
    failure.active = true;
    Tell<DeathSignal>(failure);
    EXPECT_EQ(TakeErrors(), "Cannot reload level, Battleground.Main.Level not set.\n")
        << "this one has no file";
}

TEST_F(SignalReceiversTest, ALessonCanLockEitherHeroOrBoth) {
    using Effect = TutorialReceiverElement::Effect;
    // The first entry names std::tuple because the type of the list is deduced from it; the bare
    // braces after it could not supply one.
    for (const auto& [effect, locksQuib, locksGuest] : {std::tuple{Effect::LockQuib, true, false},
                                                        {Effect::LockZendri, false, true},
                                                        {Effect::LockAllPlayers, true, true}}) {
        auto& lesson = Place<TutorialReceiverElement>({7, 7});
        lesson.effect = effect;
        lesson.locking = PlayerLocking::Movement;
        // Both heroes have to match, so a lesson that locks the wrong one or too many fails as
        // well.
        const auto areLocked = [&](bool first, bool second) {
            return (quib->Lock() == PlayerLocking::Movement) == first &&
                   (guest->Lock() == PlayerLocking::Movement) == second;
        };
        Tell(lesson);
        EXPECT_TRUE(areLocked(locksQuib, locksGuest)) << int(effect);
        Tell(lesson, false);
        EXPECT_TRUE(areLocked(false, false)) << int(effect);
        // Locks the heroes once more, so that the lesson is removed while its lock is in force.
        // Removal has to release it without a signal.
        Tell(lesson);
        At({7, 7}).RemoveElement(lesson);
        EXPECT_TRUE(areLocked(false, false)) << "nobody stays locked when a lesson goes";
    }
}

TEST_F(SignalReceiversTest, ALessonLocksTheCamera) {
    const CameraMovementManagerXZ& camera = BringCamera();
    PlayerTurnCamera& controls = *PlayerTurnCamera::Main();
    // Tries to pan by one towards x = 0 and tells whether the camera moved. From x = 2 repeated
    // calls ask for 1, 0 and 1 again, so they don't drift away in one direction.
    const auto pans = [&] {
        const glm::vec2 before = camera.Place();
        controls.DirectPan({before.x > 0 ? -1 : 1, 0});
        return camera.Place() != before;
    };
    // Works like pans, but around a size of 12: above it the step is -0.1, otherwise 0.1.
    const auto zooms = [&] {
        const float before = camera.Size();
        controls.DirectZoom(before > 12 ? -0.1f : 0.1f);
        return camera.Size() != before;
    };
    using Effect = TutorialReceiverElement::Effect;
    for (const auto& [effect, mayPan, mayZoom] : {std::tuple{Effect::LockCamera, false, false},
                                                  {Effect::LockCameraPan, false, true},
                                                  {Effect::LockCameraZoom, true, false}}) {
        SCOPED_TRACE(int(effect));
        auto& lesson = Place<TutorialReceiverElement>({7, 7});
        lesson.effect = effect;
        Tell(lesson);
        EXPECT_EQ(pans(), mayPan);
        EXPECT_EQ(zooms(), mayZoom);
        Tell(lesson, false);
        // The lesson stays in its cell for the following rounds, so the signal that switches it
        // off has to free both controls, or a later round would find them locked.
        EXPECT_TRUE(pans() && zooms());
    }
}

TEST_F(SignalReceiversTest, ALessonWaitsUntilThePlayerMovesTheCamera) {
    const CameraMovementManagerXZ& camera = BringCamera();
    PlayerTurnCamera& controls = *PlayerTurnCamera::Main();
    const glm::vec3 hero = quib->Owner().transform.WorldPosition();
    // Puts the camera right above Quib, so its distance to him starts at zero and the lesson about
    // moving has no reason to fire yet.
    controls.DirectPan(glm::vec2(hero.x, hero.z) - camera.Place());
    const auto listen = [&](TutorialTriggerElement::Trigger trigger) -> SignalLog& {
        auto& lesson = Place<TutorialTriggerElement>({0, 7});
        lesson.trigger = trigger;
        // The target is taken from the size at this moment: a camera of size 8 would have to reach
        // 12. Zooming before listen is called would shift the target.
        lesson.zoomOutTarget = camera.Size() * 1.5f;
        lesson.distanceToPlayer = 3;
        auto& log = Place<SignalLog>({0, 7});
        Signals::ConnectSignal<TriggerSignal>(lesson, log);
        return log;
    };
    const SignalLog& zoom = listen(TutorialTriggerElement::Trigger::PlayerZoomedOut);
    const SignalLog& pan = listen(TutorialTriggerElement::Trigger::PlayerMovedCamera);
    RunFrames(2);
    EXPECT_EQ(zoom.heard + pan.heard, "");
    // One zoom step has to satisfy the first lesson and leave the second silent, since the camera
    // stays above the hero.
    controls.DirectZoom(1);
    RunFrames(1);
    EXPECT_EQ(zoom.heard, "+");
    EXPECT_EQ(pan.heard, "");
    // Four units away from the hero is beyond the distance of 3 that the lesson waits for.
    controls.DirectPan({4, 0});
    RunFrames(1);
    EXPECT_EQ(pan.heard, "+");
}

TEST_F(SignalReceiversTest, AGuestIsFoundOnceAlthoughTheLessonRepeatsItsTrigger) {
    BringCamera();
    auto& lost = Place<TobbrinTutorialElement>({4, 4});
    lost.detectionDelay = 0.5f;
    auto& log = Place<SignalLog>({5, 5});
    Signals::ConnectSignal<TriggerSignal>(lost, log);
    auto& lesson = Place<TutorialTriggerElement>({7, 7});
    lesson.trigger = TutorialTriggerElement::Trigger::PlayerZoomedOut;
    Signals::ConnectSignal<TriggerSignal>(lesson, lost);
    // Two seconds leave room for several delays of half a second, so a second finding would show
    // up as another "+".
    RunSeconds(2);
    EXPECT_EQ(log.heard, "+");
}

TEST_F(SignalReceiversTest, AReachedObjectiveMovesTheCamera) {
    CameraMovementManagerXZ& camera = BringCamera();
    camera.zoomSizeMin = 1;  // the field is small
    // The camera's place is flat: it takes x and z of the world point and leaves out the height.
    const auto placeOf = [&](glm::ivec2 coords) {
        const glm::vec3 place = grid->WorldPointForCell(coords);
        return glm::vec2(place.x, place.z);
    };
    // Focus, zoom and the place expected afterwards. ObjectiveTrigger looks at the sender of the
    // signal, Quib at (2, 2). CurrentPosition must keep the place and change the zoom alone, so it
    // expects (7, 0) from the wish before it, and the order of the entries matters.
    const std::tuple<CameraFocus, float, glm::vec2> wishes[] = {
        {CameraFocus::Player, 6, placeOf({4, 4})},
        {CameraFocus::ObjectiveTrigger, 3, placeOf({2, 2})},
        {CameraFocus::GridCoords, 4, placeOf({7, 0})},
        {CameraFocus::CurrentPosition, 5, placeOf({7, 0})},
    };
    std::vector<ObjectiveElement*> objectives{&Place<ObjectiveElement>({0, 7})};
    for (const auto& [focus, zoom, place] : wishes) {
        // This refers to the element and not to the slot in the vector, so it stays valid when
        // push_back below moves the slots.
        ObjectiveElement& objective = *objectives.back();
        objective.allConnectedTriggers = false;
        objective.reachedCameraFocus = focus;
        objective.reachedCameraZoom = zoom;
        objective.reachedCameraCoords = {7, 0};
        // Each objective leads to a new one, so four wishes make five objectives. The fifth has no
        // wish of its own and links the chain to the final one.
        objectives.push_back(&Place<ObjectiveElement>({0, 7}));
        Signals::ConnectSignal<ObjectiveSignal>(objective, *objectives.back());
    }
    Signals::ConnectSignal<ObjectiveSignal>(*objectives.back(), Place<ObjectiveFinalElement>({7, 0}));
    battle.StartLevel(*grid);
    RunFrames(2);
    // The objectives are reached in the order of their links, and each camera move gets two
    // seconds to finish before the next begins.
    for (size_t i = 0; i < std::size(wishes); ++i) {
        const auto& [focus, zoom, place] = wishes[i];
        TriggerSignal signal{{.sender = quib}, true};
        objectives[i]->Receive(signal);
        RunSeconds(2);
        EXPECT_NEAR(camera.Size(), zoom, 0.1f) << int(focus);
        EXPECT_LT(glm::distance(camera.Place(), place), 1.5f) << int(focus);
    }
}

}  // namespace
}  // namespace quib
