/*
 * Tests the window from both ends: the events that go in and the pixels that come out. Push sends
 * an SDL event and has it read at once, so its effects on the screen, the application or listeners
 * can be checked in the next line. The drawing tests place sprites, set up cameras and look at
 * pixels on both sides of an expected edge. The window is 400 by 200 pixels unless a test changes
 * it.
 */
#include "engine/drawing/Window.h"

#include <SDL.h>

#include "engine/TestListener.h"
#include "engine/drawing/DrawingTest.h"
#include "engine/drawing/WindowEvents.h"
#include "engine/frame/Application.h"

namespace engine {
namespace {

class WindowTest : public DrawingTest {
protected:
    // SDL_Event is a union, so keys and quitting get zeros through the window's fields, which are
    // zero already.
    void Push(uint32_t type, uint8_t windowEvent = 0, glm::ivec2 data = {0, 0}) {
        SDL_Event event{};
        event.type = type;
        event.window.event = windowEvent;
        event.window.data1 = data.x;
        event.window.data2 = data.y;
        SDL_PushEvent(&event);
        window.ReadEvents();
    }
};

TEST_F(WindowTest, EachCameraKeepsToItsViewportAndTheRestIsBlack) {
    Place("#ff0000", {0, 0}).Owner().transform.SetLocalScale({9, 9, 9});
    // From a quarter to three quarters of 400 pixels: columns 100 to 299.
    camera.viewport = {{0.25f, 0}, {0.5f, 1}};
    camera.background = {0, 0, 1, 1};
    DrawFrame();
    EXPECT_EQ(PixelAt({99, 100}).Hex(), "#000000");
    EXPECT_EQ(PixelAt({101, 100}).Hex(), "#ff0000");
    EXPECT_EQ(PixelAt({299, 199}).Hex(), "#ff0000");
    EXPECT_EQ(PixelAt({301, 0}).Hex(), "#000000");
    // With no layer to see, the camera still fills its viewport with the background.
    camera.cullingMask = 0;
    DrawFrame();
    EXPECT_EQ(PixelAt({200, 100}).Hex(), "#0000ff");
}

TEST_F(WindowTest, AnOverlayShowsItsLayersAboveTheOthers) {
    Place("#ff0000", {0, 0}, 100);
    SpriteRenderer& button = Place("#00ff00", {50, 0});
    button.Owner().SetLayer(5);
    camera.cullingMask = ~(1 << 5);
    Camera& overlay = Make<Camera>("ui");
    overlay.isOverlay = true;
    overlay.depth = -10;
    overlay.cullingMask = 1 << 5;
    overlay.size = 1;
    // The button ends at 50.5, which is the middle of the overlay's view. So pixel 199 shows the
    // button and 201 the red square below, as an overlay doesn't paint a background. It lies on
    // top despite its lower depth.
    overlay.Owner().transform.SetLocalPosition({50.5f, 0, 0});
    DrawFrame();
    EXPECT_EQ(PixelAt({199, 100}).Hex(), "#00ff00");
    EXPECT_EQ(PixelAt({201, 100}).Hex(), "#ff0000");
}

/// Fills the whole screen, but is clipped to a part of it.
class ClippedRenderer : public Renderer {
public:
    void Draw(DrawList& list) override {
        Color red{1, 0, 0, 1};
        list.AddQuad({.clip = &clip}, {{{-9, -9, 0}, {0, 0}, red.Premultiplied()},
                                       {{9, -9, 0}, {0, 0}, red.Premultiplied()},
                                       {{9, 9, 0}, {0, 0}, red.Premultiplied()},
                                       {{-9, 9, 0}, {0, 0}, red.Premultiplied()}});
    }

    Rect clip;

    BOOST_DESCRIBE_CLASS(ClippedRenderer, (Renderer), (clip), (), ())
};
REGISTER_COMPONENT(ClippedRenderer)

TEST_F(WindowTest, ClipsInTheUnitsOfTheWorld) {
    auto& renderer = Make<ClippedRenderer>();
    renderer.clip = {{0, 0}, {1, 0.5f}};
    // With the camera moved and half the window in use, a clip taken as pixels or as relative to
    // the view would end up elsewhere.
    camera.Owner().transform.SetLocalPosition({0.5f, 0, 0});
    camera.viewport = {{0.5f, 0}, {0.5f, 1}};
    DrawFrame();
    for (glm::vec2 inside : {glm::vec2(0.02f, 0.02f), {0.98f, 0.48f}})
        EXPECT_EQ(ColorAt(inside), "#ff0000") << inside.x;
    for (glm::vec2 outside : {glm::vec2(-0.02f, 0.2f), {1.02f, 0.2f}, {0.5f, -0.02f}, {0.5f, 0.52f}})
        EXPECT_EQ(ColorAt(outside), "#000000") << outside.x << ", " << outside.y;
    // A negative width hides everything and isn't turned around.
    renderer.clip.size = {-1, 0};
    DrawFrame();
    EXPECT_EQ(ColorAt({0.5f, 0.2f}), "#000000");
}

TEST_F(WindowTest, FollowsItsSizeEvenToNothing) {
    Place("#ff0000", {0, 0});
    // A height of 0 becomes 1, so that drawing still has a valid size to work with.
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_SIZE_CHANGED, {300, 0});
    EXPECT_EQ(world.Part<Screen>().Pixels(), glm::ivec2(300, 1));
    DrawFrame();
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_SIZE_CHANGED, {600, 100});
    // Half the height in pixels needs half the view, which keeps 100 pixels to a unit.
    camera.size = 0.5f;
    DrawFrame();
    EXPECT_EQ(window.TakePicture().size, glm::ivec2(600, 100));
    EXPECT_EQ(ColorAt({0, 0}), "#ff0000");
}

TEST_F(WindowTest, PassesEventsToTheApplicationAndToListeners) {
    int keys = 0;
    const TestListener listener(world.Part<WindowEvents>().OnEvent,
                                [&](const SDL_Event& event) { keys += event.type == SDL_KEYDOWN; });
    Push(SDL_KEYDOWN);
    EXPECT_EQ(keys, 1);

    auto& application = world.Part<Application>();
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_FALSE(application.HasFocus());
    Push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_TRUE(application.HasFocus());
    Push(SDL_QUIT);
    EXPECT_TRUE(application.IsQuitting());
}

TEST_F(WindowTest, TakesAPictureOfAnySizeInBetween) {
    Place("#ff8000", {0, 0});
    DrawFrame();
    // The background's transparency must not show in a normal screenshot, where the empty part is
    // opaque black. The last argument asks to keep it.
    camera.background.a = 0;
    const Pixels picture = window.TakeScreenshot(camera, {50, 50});  // the camera sees 2 units
    EXPECT_EQ(picture.size, glm::ivec2(50, 50));
    // 50 pixels for 2 units put the square at columns 12.5 to 37.5, so 14 is inside and 10 is not.
    // The lowest byte is red.
    EXPECT_EQ(picture.data[25 * 50 + 14], 0xFF0080FF);
    EXPECT_EQ(picture.data[25 * 50 + 10], 0xFF000000);
    EXPECT_EQ(window.TakeScreenshot(camera, {50, 50}, true).data[0], 0);
    // The screenshot had its own size, and the window has to return to its old one afterwards.
    DrawFrame();
    EXPECT_EQ(window.TakePicture().size, glm::ivec2(400, 200));
    EXPECT_EQ(ColorAt({-0.45f, 0}), "#ff8000");
}

TEST_F(WindowTest, SavesAPicture) {
    Place("#ff8000", {0, 0});
    DrawFrame();
    ASSERT_TRUE(window.SavePicture(folder + "/shot.png"));
    SpriteRenderer& shown = Make<SpriteRenderer>();
    shown.sprite = Assets::Get<Sprite>("shot.png");
    EXPECT_EQ(shown.sprite->Size(), glm::vec2(4, 2));
    // The saved picture is 4 by 2 units and lies in front, so its square appears around x = 1 and
    // its black part covers the real one at 0.
    shown.Owner().transform.SetLocalPosition({1, 0, -1});
    DrawFrame();
    EXPECT_EQ(ColorAt({1.4f, 0}), "#ff8000");
    EXPECT_EQ(ColorAt({0, 0}), "#000000");
    EXPECT_FALSE(window.SavePicture(folder + "/no/shot.png"));
    EXPECT_NE(TakeErrors(), "");
}

}  // namespace
}  // namespace engine
