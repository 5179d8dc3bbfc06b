/*
 * Checks screen shakes, zooms and slow motion as the player sees them. The fixture looks at the
 * camera and an optional menu while a frame is drawn, because shakes and zooms show only then and
 * the camera's own fields must stay unchanged between frames. Effects are loaded from JSON and
 * triggered at the camera or the menu. The expected values count on frames of 0.02 s.
 */
#include "core/time/TimeManager.h"
#include "engine/FileTest.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/UiRect.h"
#include "presentation/effects/Dovarozuv.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {
namespace {

class SpecialEffectsTest : public FileTest, public Tracked {
protected:
    SpecialEffectsTest() { world.OnDraw.Subscribe(this, &SpecialEffectsTest::Look); }

    /// Records what is visible while a frame is drawn.
    void Look() {
        seenPlace = camera.Owner().transform.LocalPosition();
        seenSize = camera.size;
        // Without a menu, or after it was destroyed, the last menu values stay as they were.
        if (!menu) return;
        menuPlace = menu->transform.LocalPosition();
        menuScale = menu->transform.LocalScale();
    }
    SpecialEffect& Load(const std::string& text) {
        // Each text gets a file name of its own, so that loading the same text twice gives two
        // separate effects.
        const std::string name = "effect" + std::to_string(++count) + ".json";
        Write(name, text);
        return *Assets::Get<SpecialEffect>(name);
    }
    void Trigger(SpecialEffect& effect, Component* target = nullptr) {
        effect.Trigger(EffectTarget::From(target ? *target : camera));
    }
    Component& MakeMenu() {
        auto& rect = Make<UiRect>("menu");
        menu = &rect.Owner();
        menu->transform.SetLocalPosition({30, 40, 0});
        return rect;
    }

    Camera& camera = Make<Camera>("camera");
    Ref<Object> menu;
    glm::vec3 seenPlace{0}, menuPlace{0}, menuScale{1};
    float seenSize = 0;
    int count = 0;

    const std::string shake = R"({"class": "ScreenShake", "shakes": [
        {"strength": {"duration": 0.4, "strength": 1, "sustainLevel": 1}, "speed": 17}]})";
};

TEST_F(SpecialEffectsTest, AShakeIsOnlySeen) {
    camera.Owner().transform.SetLocalPosition({2, 3, 4});
    Trigger(Load(shake));
    Trigger(Load(shake));
    float farthest = 0;
    // The shake lasts 0.4 s, which is 20 frames. The three frames after the loop must find the
    // camera at rest.
    for (int i = 0; i < 20; ++i) {
        RunFrames(1);
        farthest = std::max(farthest, std::abs(seenPlace.x - 2) + std::abs(seenPlace.y - 3));
        EXPECT_EQ(seenPlace.z, 4);
        EXPECT_EQ(camera.Owner().transform.LocalPosition(), glm::vec3(2, 3, 4)) << "the camera itself stays";
    }
    EXPECT_GT(farthest, 0.2f);
    RunFrames(3);
    EXPECT_EQ(seenPlace, glm::vec3(2, 3, 4));
}

TEST_F(SpecialEffectsTest, AMenuShakesByItselfUntilItIsClosed) {
    Component& rect = MakeMenu();
    Trigger(Load(shake), &rect);
    RunFrames(3);
    EXPECT_NE(menuPlace, glm::vec3(30, 40, 0));
    EXPECT_EQ(seenPlace, glm::vec3(0));
    // The shake is not over yet, after 0.06 of 0.4 s. Losing its target must not make it fall back
    // on the camera.
    menu->Destroy();
    RunFrames(3);
    EXPECT_EQ(seenPlace, glm::vec3(0)) << "the camera shakes in its place";
}

TEST_F(SpecialEffectsTest, AZoomGoesThereAndBackAndTheLatestWins) {
    SpecialEffect& zoom = Load(R"({"class": "ScreenZoom", "zooms": [
        {"zoomDifference": 2, "zoomDuration": 0.2, "backToOriginalDuration": 0.4}]})");
    Trigger(zoom);
    RunFrames(5);
    // Half of the 0.2 s has passed, so half of the difference is added: 5 + 1 = 6. The tolerance
    // is one frame's step, 2 / 10 = 0.2, and a little more.
    EXPECT_NEAR(seenSize, 6, 0.21);
    Trigger(zoom);
    RunFrames(5);
    // The second zoom starts from the original size and replaces the first; their differences are
    // not added.
    EXPECT_NEAR(seenSize, 6, 0.21) << "the first one would be at 7";
    EXPECT_EQ(camera.size, 5);
    RunSeconds(0.6);
    EXPECT_EQ(seenSize, 5);
}

TEST_F(SpecialEffectsTest, AZoomMayStay) {
    const char* text = R"({"class": "ScreenZoom", "zooms": [
        {"zoomDifference": 0.5, "zoomDuration": 0.1, "backToOriginalDuration": -1}]})";
    Trigger(Load(text));
    Trigger(Load(text), &MakeMenu());
    RunSeconds(1);
    EXPECT_EQ(seenSize, 5.5f);
    // For the camera the difference is added to the size, 5 + 0.5; for a menu it is added to the
    // scale in x and y, 1 + 0.5.
    EXPECT_EQ(menuScale, glm::vec3(1.5f, 1.5f, 1));
}

TEST_F(SpecialEffectsTest, AZoomMayStayUntilALaterOneEndsIt) {
    Trigger(Load(R"({"class": "ScreenZoom", "zooms": [
        {"zoomDifference": 2, "zoomDuration": 0.1, "backToOriginalDuration": -1},
        {"zoomDifference": 2, "backToOriginalDuration": 0.1}]})"));
    RunSeconds(0.1);
    // At this moment the zoom is at its peak or one frame past it. The way back takes five frames
    // of 0.4 each, which is what the tolerance allows for.
    EXPECT_NEAR(seenSize, 7, 0.41);
    RunSeconds(0.2);
    EXPECT_EQ(seenSize, 5);
}

TEST_F(SpecialEffectsTest, SlowMotionLastsThePlayersSecondsAlsoUnderAMenu) {
    Trigger(Load(R"({"class": "SlowMotionEffect", "timeScale": 0.2, "unscaledDuration": 0.5,
                     "unscaledFadeIn": 0.2, "unscaledFadeOut": 0.2})"));
    RunSeconds(0.1);
    // Halfway through the fade from 1 to 0.2, the scale should be near 0.6.
    EXPECT_GT(world.time.Scale(), 0.2);
    EXPECT_LT(world.time.Scale(), 0.8);
    RunSeconds(0.2);
    EXPECT_FLOAT_EQ(world.time.Scale(), 0.2f);
    // Stops the game as a menu would, for 0.3 s of the player's time, during which the slow motion
    // must go on counting.
    TimeManager::SetTimeScale(camera, 0, 100);
    RunSeconds(0.3);
    TimeManager::ResetTimeScale(camera);
    EXPECT_FLOAT_EQ(world.time.Scale(), 0.2f);
    RunSeconds(0.4);
    // The fades come on top of the duration: 0.2 + 0.5 + 0.2 = 0.9 s, and 1 s has passed. Had the
    // count stood still under the menu, only 0.7 s would be over.
    EXPECT_EQ(world.time.Scale(), 1);
}

TEST_F(SpecialEffectsTest, SlowMotionEndsWithItsScene) {
    SpecialEffect& slow = Load(R"({"class": "SlowMotionEffect", "unscaledDuration": 100})");
    Trigger(slow);
    Trigger(slow);
    // Without a timeScale in the JSON it is 0.5. Two at once don't multiply to 0.25.
    EXPECT_EQ(world.time.Scale(), 0.5);
    Dovarozuv::Instance()->Owner().Destroy();
    RunFrames(2);
    EXPECT_EQ(world.time.Scale(), 1);
}

}  // namespace
}  // namespace quib
