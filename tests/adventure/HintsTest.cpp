/*
 * Tests hints and triggers that are meant to appear once. The fixture clears the saved state and
 * loads a scene with one of each; the tests use them up and then load the scene again, without
 * clearing, to see that they stay away.
 */
#include "adventure/AdventureTest.h"
#include "engine/ui/CanvasGroup.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

class HintsTest : public AdventureTest {
protected:
    HintsTest() {
        Write("hints.json", R"([
            {"name": "Hint", "components": [{"class": "CanvasGroup"},
                {"class": "AdventureTutorialText", "action": "Run", "identifier": "Run", "showForInputs": "Gamepad",
                 "minimumTime": 1, "fadeOutTime": 0.5}]},
            {"name": "Step", "position": [2, 0], "components": [{"class": "CircleCollider", "radius": 0.3, "isTrigger": true},
                {"class": "AdventureDialogTrigger", "triggerOnceIdentifier": "step", "faceDirection": "Up", "returnTo": "Back"}]},
            {"name": "Back", "position": [1, 0]}])");
        Write("hands.json",
              R"({"name": "Hands", "components": [{"class": "InputManager", "controls": "actions.json"}]})");
        world.scenes.Load("hands.json");
        RunFrames(1);
        TakeErrors();  // these controls have no keys for menus
        // Has to happen before Load, or a hint or trigger done earlier could be missing from the
        // start.
        SaveKeeper::Current().Reset();
        Load();
    }
    void Load() {
        world.scenes.Load("hints.json");
        // Gives things that were already done the time to remove themselves.
        RunFrames(2);
    }
    void Run(double seconds) {
        devices.Press(GamepadControl::RightShoulder);
        devices.Set(GamepadControl::LeftStick, {-1, 0});
        RunSeconds(seconds);
        devices.Set(GamepadControl::LeftStick, {0, 0});
        devices.Release(GamepadControl::RightShoulder);
        // Longer than the hint's fadeOutTime of 0.5, so a hint that was followed is gone when this
        // returns.
        RunSeconds(0.7);
    }
    bool IsThere(const std::string& name) { return world.scenes.FindObject(name); }
};

TEST_F(HintsTest, AHintDisappearsForGoodOnceThePlayerHasFollowedIt) {
    const CanvasGroup& look = *Find("Hint").Get<CanvasGroup>();
    EXPECT_EQ(look.Alpha(), 0) << "it is about a gamepad";
    Run(0.5);
    EXPECT_EQ(look.Alpha(), 1);
    // Together both runs last 1.1 seconds, more than the minimumTime of 1, but neither does alone.
    Run(0.6);
    EXPECT_TRUE(IsThere("Hint")) << "each run counts for itself";
    Run(1.2);
    EXPECT_FALSE(IsThere("Hint"));
    Load();
    EXPECT_FALSE(IsThere("Hint"));
}

TEST_F(HintsTest, ATriggerSendsTheCharacterBackOnlyOnce) {
    Put(Walker(), {2, 0});
    RunFrames(2);
    EXPECT_TRUE(Input().LockAdventureInput());
    // The way back from x = 2 to 1 takes one second, during which the input stays locked.
    RunSeconds(1.5);
    EXPECT_EQ(PlaceOf(Walker()), glm::vec2(1, 0));
    EXPECT_FALSE(Input().LockAdventureInput());
    EXPECT_FALSE(IsThere("Step"));
    // He now stands a unit away, outside the trigger's radius of 0.3, so it is missing because it
    // is remembered, not because he set it off again.
    Load();
    EXPECT_FALSE(IsThere("Step"));
}

}  // namespace
}  // namespace quib
