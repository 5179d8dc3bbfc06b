#pragma once

#include <memory>
#include <string>

#include "engine/drawing/DesktopWindow.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/FramePace.h"
#include "engine/drawing/Picture.h"
#include "engine/frame/World.h"

struct SDL_Window;
union SDL_Event;

namespace engine {

class Camera;
class Graphics;

struct WindowOptions {
    std::string title;
    std::string icon{};          // an SVG file; may be empty
    glm::ivec2 size{1280, 720};  // in points, which on dense screens are several pixels
    bool isFullScreen = false;
    bool isOffscreen = false;  // shows no window, and needs no display
};

/// Shows what the cameras see, at the end of each frame. The app creates one and runs the frames:
///
///     while (!application.IsQuitting()) {
///         window.ReadEvents();
///         world.RunFrame(window.WaitForNextFrame());
///     }
///
/// Throws if there is no OpenGL ES 3.
class Window : public Tracked, public DesktopWindow {
public:
    explicit Window(const WindowOptions& options = {});
    ~Window() override;

    /// Tells the screen, the application and WindowEvents what has happened since the last call.
    void ReadEvents();
    /// Sets the pace where the display doesn't. Returns the seconds since the last call.
    double WaitForNextFrame();

    /// The player toggles it with F11.
    bool IsFullScreen() const override;
    void SetFullScreen(bool value);
    DesktopArea Area() const override;
    void SetArea(const DesktopArea& value) override;
    DesktopArea WorkArea() const override;
    DesktopArea WorkAreaAt(glm::ivec2 point) const override;

    /// Offscreen only: whether the next frames are needed as pictures. Drawing takes most of their time.
    void SetDrawsOffscreen(bool value) { drawsOffscreen = value; }

    /// The last frame drawn.
    Pixels TakePicture() const;
    /// What one camera sees right now, as a picture of any size. Opaque unless `alpha` is set, which keeps a
    /// transparent background.
    Pixels TakeScreenshot(Camera& camera, glm::ivec2 size, bool alpha = false);
    /// Saves it as a PNG file. False, and a logged error, if it can't be written.
    bool SavePicture(const std::string& path) const;

private:
    void Open(const WindowOptions& options);
    void ShowIcon(const std::string& file);
    void AwaitFrame() const;
    void Draw();
    void OpenWebPage(const std::string& address);
    void CopyText(const std::string& text);
    void FollowTarget();
    void HandleEvent(const SDL_Event& event);
    void Measure(glm::ivec2 points);
    bool IsMinimized() const;
    double DisplaySeconds() const;

    SDL_Window* window = nullptr;
    void* context = nullptr;
    std::unique_ptr<Graphics> graphics;
    DrawList list;
    bool isOffscreen = false;
    bool drawsOffscreen = true;
    bool isPacedByDisplay = false;
    int refreshesPerFrame = 1;       // how many refreshes of the display show the same frame
    int targetFrameRate = -1;        // what the two above were set for
    double frameSeconds = 1.0 / 60;  // where the display doesn't set the pace
    FramePace pace;
    double lastFrame = 0;
};

}  // namespace engine
