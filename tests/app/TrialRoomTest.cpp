/*
 * Puts the walking character onto named objects of one room and checks what each spot does to it,
 * to the camera, to other objects or to the loaded scene. The constructor brings the game to the
 * point where a character can walk, and the tests then work through StandAt, which moves the
 * character and lets a few frames pass. Slower effects get further frames in the test itself.
 * Changes of scene go through WaitFor, where a result of zero or more counts as arrived.
 */
#include <set>

#include "adventure/Adventurer.h"
#include "adventure/decor/SpaceShipCharacterManager.h"
#include "app/WholeGameTest.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/input/Devices.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"

namespace quib {
namespace {

/// The room for trying out what rooms can do: each thing must work there.
class TrialRoomTest : public WholeGameTest {
protected:
    TrialRoomTest() {
        run.emplace(home, "scenes/trial-room.json");
        EXPECT_GE(WaitFor("scenes/adventure.json"), 0);
        run->RunFrames(30);
    }
    static AdventureCharacter& Walker() { return *Adventurer::Main()->CurrentCharacter(); }
    static glm::vec2 PlaceOf(const Object& object) { return object.transform.WorldPosition(); }
    Object& Thing(const std::string& name) { return *run->world.scenes.FindObject("Trial room")->Find(name); }
    // Sets the position directly, so nothing on the way there is touched. The thing must exist in
    // the room, because Thing dereferences what it finds.
    void StandAt(const std::string& thing) {
        Walker().Owner().transform.SetWorldPosition(Thing(thing).transform.WorldPosition());
        run->RunFrames(3);
    }
    // No frame runs between press and release, so the button isn't held during the frames that
    // follow.
    void TakeGamepad() {
        run->world.Part<Devices>().Press(GamepadControl::East);
        run->world.Part<Devices>().Release(GamepadControl::East);
    }
};

TEST_F(TrialRoomTest, AtTheBackWallTheCharacterIsSmallerAndTheCameraCloser) {
    const float large = Walker().Owner().transform.LocalScale().x, wide = Camera::Main()->size;
    StandAt("Back wall");
    run->RunFrames(150);
    EXPECT_LT(Walker().Owner().transform.LocalScale().x, large);
    EXPECT_LT(Camera::Main()->size, wide - 0.5f);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialRoomTest, ABoardCreaksUnderTheNextStep) {
    const auto* creak = Assets::Get<SoundDef>("sounds/creak.json");
    // The same step away from the board must stay without a creak. This shows that the sound comes
    // from the spot and not from the character.
    Walker().TriggerStepSound();
    EXPECT_FALSE(Sound::IsPlaying(Walker(), creak));
    StandAt("Board");
    Walker().TriggerStepSound();
    EXPECT_TRUE(Sound::IsPlaying(Walker(), creak));
}

TEST_F(TrialRoomTest, ALedCharacterSlidesDownTheSlope) {
    TakeGamepad();
    StandAt("Slope");
    // Read after StandAt, so whatever happens in its three frames doesn't count towards the 0.3
    // units.
    const float before = PlaceOf(Walker().Owner()).x;
    run->RunFrames(60);
    EXPECT_LT(PlaceOf(Walker().Owner()).x, before - 0.3f);
}

TEST_F(TrialRoomTest, AWordSendsTheCharacterBack) {
    StandAt("Word");
    run->RunFrames(200);
    EXPECT_NEAR(PlaceOf(Walker().Owner()).x, PlaceOf(Thing("Word/Back")).x, 0.1f);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialRoomTest, RunningIntoTheDuckMovesIt) {
    const glm::vec2 before = PlaceOf(Thing("Duck"));
    StandAt("Duck");
    run->RunFrames(100);
    EXPECT_EQ(PlaceOf(Thing("Duck")), PlaceOf(Thing("Where it goes")));
    // Without this, a duck that had been lying at the goal from the start would pass too.
    EXPECT_NE(PlaceOf(Thing("Duck")), before);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialRoomTest, PicturesChangeByThemselves) {
    const auto& television = *Thing("Television").Get<SpriteRenderer>();
    const auto& pages = *Thing("Flip-book").Get<SpriteRenderer>();
    // Sets of pointers count a picture once however often it returns: one that stands still gives
    // 1, and a third picture gives 3.
    std::set<const Sprite*> heads, shown;
    for (int i = 0; i < 100; ++i) {
        heads.insert(television.sprite.Get());
        shown.insert(pages.material->FindPicture("_MainTex")->Get());
        run->RunFrames(1);
    }
    EXPECT_EQ(heads.size(), 2u);
    EXPECT_EQ(shown.size(), 2u);
    EXPECT_EQ(
        run->world.scenes.FindObject("Trial room")->Get<SpaceShipCharacterManager>()->Characters().size(),
        1u);
}

TEST_F(TrialRoomTest, ThePassageLeadsIntoTheGarden) {
    StandAt("Passage");
    EXPECT_GE(WaitFor("scenes/garden.json"), 0);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialRoomTest, AfterAChapterThePlayerIsAskedWhereToGo) {
    for (const auto& [answer, scene] : {std::pair{0, "scenes/garden.json"}, {1, "scenes/bedroom.json"}}) {
        // Set before the room is loaded, since the question is put on the way to the next scene.
        QuickReader::answer = answer;
        const LoadSettings atOnce;
        GameManager::Current().LoadRoom(*Assets::Get<RoomAsset>("game/rooms/trial.json"), "demo", nullptr,
                                        &atOnce);
        EXPECT_GE(WaitFor(scene), 0) << "answer " << answer;
    }
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialRoomTest, ADialogueOnArrivalCanLeadIntoTheNextRoom) {
    const LoadSettings atOnce;
    GameManager::Current().LoadRoom(*Assets::Get<RoomAsset>("game/rooms/trial.json"), "onward", nullptr,
                                    &atOnce);
    EXPECT_GE(WaitFor("scenes/kitchen.json"), 0);
    EXPECT_EQ(run->TakeErrors(), "");
}

}  // namespace
}  // namespace quib
