#pragma once

#include "engine/FileTest.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Window.h"

namespace engine {

/// Draws real frames, offscreen. The camera looks at the middle of the world, and one unit is 100 pixels:
/// what stands at (1, 0.5) is drawn 100 pixels right of the middle and 50 above it.
class DrawingTest : public FileTest {
protected:
    DrawingTest() { Resize({400, 200}); }

    void Resize(glm::ivec2 pixels) {
        world.Part<Screen>().SetPixels(pixels);
        camera.size = float(pixels.y) / 200;
    }

    /// A square of one unit in a colour like "#ff0000".
    SpriteRenderer& Place(const std::string& color, glm::vec2 place, int order = 0) {
        std::string path = color.substr(1) + ".svg";
        Write(path, R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" fill=")" + color +
                        R"("><rect width="100" height="100"/></svg>)");
        auto& renderer = Make<SpriteRenderer>();
        renderer.sprite = Assets::Get<Sprite>(path);
        renderer.sortingOrder = order;
        renderer.Owner().transform.SetLocalPosition({place, 0});
        return renderer;
    }

    /// Two frames, so that all pictures have their final sharpness.
    void DrawFrame() { RunFrames(2); }

    /// The colour at a place in the world in the last frame, such as "#ffc65c".
    std::string ColorAt(glm::vec2 place) {
        return PixelAt(glm::ivec2(camera.WorldToScreen({place, 0}))).Hex();
    }
    /// Pixels count from the lower left corner.
    Color PixelAt(glm::ivec2 place) {
        Pixels picture = window.TakePicture();
        if (place.x < 0 || place.y < 0 || place.x >= picture.size.x || place.y >= picture.size.y)
            throw std::out_of_range("this pixel is not in the picture");
        uint32_t pixel = picture.data[size_t(picture.size.y - 1 - place.y) * picture.size.x + place.x];
        auto part = [&](int shift) { return float(pixel >> shift & 255) / 255; };
        return {part(0), part(8), part(16), part(24)};
    }

    /// For debugging a failed test.
    void SavePicture(const std::string& path) { window.SavePicture(path); }

    Window window{{.title = "test", .size = {400, 200}, .isOffscreen = true}};
    Camera& camera = Make<Camera>("camera");
};

}  // namespace engine
