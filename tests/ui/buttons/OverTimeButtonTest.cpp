/*
 * Tests a button that counts only when it is held long enough, with a scene read from JSON, an
 * InputManager that reports how each hold ended, and a CanvasGroup whose alpha shows the progress.
 * One listener writes both kinds of events into one string, so their order is checked too. SetUp
 * makes the InputManager before it loads the scene, and runs a frame before it looks for the
 * button.
 */
#include "ui/buttons/OverTimeButton.h"

#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/CanvasGroup.h"
#include "input/InputManager.h"

namespace quib {
namespace {

class OverTimeButtonTest : public FileTest {
protected:
    void SetUp() override {
        Write("scene.json", R"([
            {"name": "Dim", "components": [{"class": "CanvasGroup"}]},
            {"name": "Button", "components": [{"class": "OverTimeButton", "screenCenterIndication": "Dim"}]}
        ])");
        InputManager& input = Make<InputManager>("Input");
        TakeErrors();  // it has no keys here
        input.OnSkipHoldEnd.Subscribe(&heard, &Heard::End);
        world.scenes.Load("scene.json");
        RunFrames(1);
        button = world.scenes.FindFirst<OverTimeButton>();
        button->onPressedOverSeconds.Subscribe(&heard, &Heard::Press);
    }
    float Dimming() { return world.scenes.FindObject("Dim")->Get<CanvasGroup>()->Alpha(); }

    struct Heard : Tracked {
        void End(bool success) { all += success ? "succeeds " : "fails "; }
        void Press() { all += "skips "; }
        std::string all;
    } heard;
    Ref<OverTimeButton> button;
};

TEST_F(OverTimeButtonTest, OnlyALongPressCounts) {
    EXPECT_EQ(Dimming(), 0);
    button->OnPointerDown({});
    RunSeconds(0.5);
    EXPECT_GT(Dimming(), 0.05f);
    button->OnPointerUp({});
    EXPECT_EQ(Dimming(), 0);
    button->OnPointerDown({});
    // The hold succeeds by itself, without a release, somewhere between 0.5 and 1.5 seconds, and
    // its success is reported before the press.
    RunSeconds(1.5);
    EXPECT_EQ(Dimming(), 0);
    EXPECT_EQ(heard.all, "fails succeeds skips ");
}

TEST_F(OverTimeButtonTest, OnlyWhoHoldsItCanLetGo) {
    PointerEvent finger;
    finger.pointer = 0;
    button->OnPointerDown(finger);
    button->OnPointerExit({});  // the mouse
    RunSeconds(0.5);
    button->OnPointerExit(finger);
    EXPECT_EQ(heard.all, "fails ");
    button->OnPointerDown(finger);
    // The mouse's exit must not interrupt the finger's hold, which therefore runs to its end.
    button->OnPointerExit({});
    RunSeconds(1.5);
    EXPECT_EQ(heard.all, "fails succeeds skips ");
}

}  // namespace
}  // namespace quib
