/*
 * Opens an SDL window with an OpenGL ES 3 context, visible or offscreen, and connects it to the
 * world. ReadEvents passes size, focus, pausing and quitting on to the world's parts, and
 * WaitForNextFrame keeps the pace and measures the time passed. Draw, subscribed to OnDraw, has
 * the stage fill one shared DrawList for each camera and then for the screen, and hands it to
 * Graphics each time. Pictures are read back from the frame that Graphics holds. Graphics needs
 * the context, and the context needs the window, so they are created in that order and released in
 * reverse.
 */
#include "engine/drawing/Window.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <png.h>

#include <chrono>
#include <cmath>
#include <cstdlib>
#include <stdexcept>
#include <thread>

#include "engine/basics/WholeFile.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/RenderSettings.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Stage.h"
#include "engine/drawing/WindowEvents.h"
#include "engine/frame/Application.h"
#include "engine/frame/Raise.h"
#include "engine/log/Log.h"

namespace engine {

static bool HasDisplay() {
    auto isSet = [](const char* name) {
        const char* value = std::getenv(name);
        return value && *value;
    };
#ifdef __linux__
    // These only promise a display. Whether SDL could use it shows in the constructor, which asks
    // for the driver afterwards. A variable that is set but empty doesn't count.
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY") || isSet("SDL_VIDEODRIVER");
#else
    return true;
#endif
}

Window::Window(const WindowOptions& options) {
    isOffscreen = options.isOffscreen || !HasDisplay();
    // SDL would look for a display first, and choose differently from version to version.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, isOffscreen ? "offscreen" : nullptr);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(std::string("There is no video: ") + SDL_GetError());
    // SDL's own last resort, if there is a display only by name.
    isOffscreen = SDL_GetCurrentVideoDriver() == std::string_view("offscreen");
    if (isOffscreen && !options.isOffscreen) LogInfo("There is no display");
    try {
        Open(options);
    } catch (...) {
        // The destructor doesn't run when the constructor throws, so whatever Open got done is
        // undone here.
        SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw;
    }
}

void Window::Open(const WindowOptions& options) {
    // SDL reads these attributes when it creates the window and the context, so they have to be
    // set before both.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (options.isFullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              options.size.x, options.size.y, flags);
    // Without a window the context stays null, so the next check covers both failures.
    if (window) context = SDL_GL_CreateContext(window);
    if (!context) throw std::runtime_error(std::string("There is no OpenGL ES 3: ") + SDL_GetError());
    isPacedByDisplay = !isOffscreen && SDL_GL_SetSwapInterval(1) == 0;
    // Creating the context also made it current, which Graphics and the glGetString calls below
    // depend on.
    graphics = std::make_unique<Graphics>();
    auto& settings = World::Current().Part<RenderSettings>();
    settings.deviceName = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    settings.interfaceVersion = reinterpret_cast<const char*>(glGetString(GL_VERSION));
    glm::ivec2 points;
    SDL_GetWindowSize(window, &points.x, &points.y);
    // Otherwise only a size event leads to Measure, and the first frame could come before one.
    Measure(points);
    World::Current().OnDraw.Subscribe(this, &Window::Draw);
    // An offscreen window still draws, but it leaves web pages, the clipboard and the Desktop part
    // alone.
    if (isOffscreen) return;
    if (!options.icon.empty()) ShowIcon(options.icon);
    World::Current().Part<Application>().OnWebPageRequested.Subscribe(this, &Window::OpenWebPage);
    World::Current().Part<Application>().OnTextCopied.Subscribe(this, &Window::CopyText);
    World::Current().Part<Desktop>().window = this;
}

void Window::ShowIcon(const std::string& file) {
    constexpr int side = 128;
    Pixels pixels = ReadSvg(file, ReadWholeFile(file).value_or(""))->Draw({side, side});
    // The surface borrows the pixels instead of copying them, so they have to outlive it. A row
    // has 128 * 4 = 512 bytes.
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), side, side, 32, side * 4,
                                                           SDL_PIXELFORMAT_RGBA32);
    if (!icon) return LogWarning("The window has no icon: {0}", SDL_GetError());
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

Window::~Window() {
    World::Current().OnDraw.Unsubscribe(this, &Window::Draw);
    // As a member, it would be destroyed only after this body, when its context is already gone.
    graphics = nullptr;
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// Takes the new size in points and derives the pixels from the window's density: if SDL reports
// 1280 points and 2560 pixels, the density is 2, and 800 points become 1600 pixels. A width of 0
// gives a density of 1, which avoids a division by zero. If the dots per inch can't be found, the
// screen is told 0.
void Window::Measure(glm::ivec2 points) {
    glm::ivec2 whole, pixels;
    SDL_GetWindowSize(window, &whole.x, &whole.y);
    SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
    float density = whole.x > 0 && pixels.x > 0 ? float(pixels.x) / float(whole.x) : 1;
    float dotsPerInch = 0;
    if (SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(window)), &dotsPerInch, nullptr, nullptr) !=
        0)
        dotsPerInch = 0;
    Screen& screen = World::Current().Part<Screen>();
    screen.SetDensity(density);
    screen.SetDotsPerInch(dotsPerInch);
    screen.SetPixels(glm::vec2(points) * density + 0.5f);
}

void Window::ReadEvents() {
    const WindowEvents& events = World::Current().Part<WindowEvents>();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        // The window comes first, so that listeners already find the screen and the application up
        // to date.
        HandleEvent(event);
        Raise(events.OnEvent, "OnEvent", event);
    }
}

void Window::OpenWebPage(const std::string& address) {
    if (SDL_OpenURL(address.c_str()) != 0) LogWarning("{0} can't be opened: {1}", address, SDL_GetError());
}

void Window::CopyText(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0) LogWarning("The text can't be copied: {0}", SDL_GetError());
}

void Window::HandleEvent(const SDL_Event& event) {
    Application& application = World::Current().Part<Application>();
    switch (event.type) {
        case SDL_QUIT: return application.Quit();
        case SDL_APP_DIDENTERBACKGROUND: return application.SetPaused(true);
        case SDL_APP_WILLENTERFOREGROUND: return application.SetPaused(false);
        case SDL_KEYDOWN:
            // A key held down sends repeated events, which would switch back and forth.
            if (event.key.keysym.sym == SDLK_F11 && !event.key.repeat) SetFullScreen(!IsFullScreen());
            return;
        case SDL_WINDOWEVENT: break;
        default: return;
    }
    switch (event.window.event) {
        // This event also comes when the program itself changes the size, as SetArea does, not
        // just when the player does.
        case SDL_WINDOWEVENT_SIZE_CHANGED: return Measure({event.window.data1, event.window.data2});
        case SDL_WINDOWEVENT_FOCUS_GAINED: return application.SetFocus(true);
        case SDL_WINDOWEVENT_FOCUS_LOST: return application.SetFocus(false);
    }
}

/// If the display can set the pace, it does, so that no picture is torn: 30 frames are then every second of
/// its 60 refreshes.
void Window::FollowTarget() {
    // Does its work only when the target has changed. At 60 refreshes, a target of 30 gives
    // round(60 / 30) = 2 refreshes per frame. A target of 144 rounds to 0, which is raised to 1,
    // but it is also above 1.5 * 60 = 90, so the display doesn't set the pace then. Without a
    // positive target, each refresh gets a frame. An initial target of -1 returns at once, and the
    // interval from Open and the fields' defaults stand.
    const int target = World::Current().Part<RenderSettings>().targetFrameRate;
    if (target == targetFrameRate) return;
    targetFrameRate = target;
    const double displayRate = 1 / DisplaySeconds();
    refreshesPerFrame = target > 0 ? std::max(1, int(std::lround(displayRate / target))) : 1;
    const bool isTooFast = target > 1.5 * displayRate;
    isPacedByDisplay = !isOffscreen && !isTooFast && SDL_GL_SetSwapInterval(refreshesPerFrame) == 0;
    // Otherwise swapping could wait for the display in addition to the sleep in WaitForNextFrame.
    if (!isPacedByDisplay && !isOffscreen) SDL_GL_SetSwapInterval(0);
    frameSeconds = 1.0 / (target > 0 ? target : 60);
}

static double SecondsNow() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

bool Window::IsMinimized() const {
    return SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED;
}

/// Between two refreshes.
double Window::DisplaySeconds() const {
    // Stays zero if SDL can't tell the mode, and 60 refreshes are assumed then. A negative display
    // index, SDL's sign of failure, becomes the first display.
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(std::max(0, SDL_GetWindowDisplayIndex(window)), &mode);
    return 1.0 / (mode.refresh_rate > 0 ? mode.refresh_rate : 60);
}

// Sleeps until the next frame is due. With the display in charge, the limit is only 0.8 of the
// expected time: for two refreshes at 60 per second, about 27 of 33 milliseconds. A minimized
// window is paced by frameSeconds instead, because Draw returns before the swap that would wait
// for the display.
double Window::WaitForNextFrame() {
    FollowTarget();
    World::Current().Part<RenderSettings>().isRealTime = true;
    double now = SecondsNow();
    // Some drivers say that the display sets the pace when nothing does. A display that really does is never
    // held up by this.
    const double wait = isPacedByDisplay && !IsMinimized()
                            ? pace.SecondsUntilNext(now, 0.8 * refreshesPerFrame * DisplaySeconds(), 0.1)
                            : pace.SecondsUntilNext(now, frameSeconds);
    if (wait > 0) {
        std::this_thread::sleep_for(std::chrono::duration<double>(wait));
        // A sleep can last longer than asked. Reading the clock again counts the excess as time
        // passed.
        now = SecondsNow();
    }
    // The first call has no earlier frame to measure from, so it reports one frame's usual length.
    double passed = lastFrame == 0 ? frameSeconds : now - lastFrame;
    lastFrame = now;
    return passed;
}

bool Window::IsFullScreen() const {
    // This constant includes the bit of SDL's other full screen mode, so either mode counts.
    return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
}

void Window::SetFullScreen(bool value) {
    if (SDL_SetWindowFullscreen(window, value ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
        LogWarning("The window can't change to or from full screen: {0}", SDL_GetError());
}

DesktopArea Window::Area() const {
    DesktopArea area;
    SDL_GetWindowPosition(window, &area.corner.x, &area.corner.y);
    SDL_GetWindowSize(window, &area.size.x, &area.size.y);
    return area;
}

/// The desktop puts a frame around the window a moment after it appears. Until then, the window's position
/// would be taken as the frame's.
void Window::AwaitFrame() const {
    int top = 0;
    for (int waited = 0; waited < 50 && top == 0; ++waited) {  // milliseconds; some windows have no frame
        // The size of the frame arrives by way of the system's events. Pumping takes them in but
        // leaves them queued for ReadEvents.
        SDL_PumpEvents();
        // Where SDL can't tell the borders at all, waiting would be pointless.
        if (SDL_GetWindowBordersSize(window, &top, nullptr, nullptr, nullptr) != 0) return;
        if (top == 0) SDL_Delay(1);
    }
}

void Window::SetArea(const DesktopArea& value) {
    AwaitFrame();
    SDL_SetWindowSize(window, value.size.x, value.size.y);
    SDL_SetWindowPosition(window, value.corner.x, value.corner.y);
}

static DesktopArea WorkAreaOf(int display) {
    // A negative index means that SDL couldn't tell the display, and the first one is taken
    // instead.
    SDL_Rect area{};
    SDL_GetDisplayUsableBounds(std::max(0, display), &area);
    return {{area.x, area.y}, {area.w, area.h}};
}

DesktopArea Window::WorkArea() const {
    return WorkAreaOf(SDL_GetWindowDisplayIndex(window));
}

DesktopArea Window::WorkAreaAt(glm::ivec2 point) const {
    const SDL_Point place{point.x, point.y};
    return WorkAreaOf(SDL_GetPointDisplayIndex(&place));
}

void Window::Draw() {
    World& world = World::Current();
    if (world.IsRehearsal() || IsMinimized()) return;
    Stage& stage = world.Part<Stage>();
    // Even when nothing is to be seen, the stage still fills the list below; only the work of
    // Graphics is left out.
    const bool isSeen = drawsOffscreen || !isOffscreen;
    if (isSeen) graphics->StartFrame(world.Part<Screen>().Pixels(), world.Part<RenderSettings>().scale);
    for (const Camera* camera : stage.Cameras()) {
        stage.Draw(*camera, list);  // also without a visible frame: this requests the pictures
        if (isSeen) graphics->Draw(*camera, list);
    }
    stage.DrawScreen(list);
    if (!isSeen) return;
    graphics->Draw({{0, 0}, world.Part<Screen>().Pixels()}, list);
    // Stays zero offscreen, where there is no window to show the frame in.
    glm::ivec2 size{0};
    if (!isOffscreen) SDL_GL_GetDrawableSize(window, &size.x, &size.y);
    graphics->ShowFrame(size);
    // When the display sets the pace, this is the call that may wait for a refresh.
    if (!isOffscreen) SDL_GL_SwapWindow(window);
}

Pixels Window::TakePicture() const {
    return graphics->Frame().Read();
}

// Draws a frame of its own and reads it back through TakePicture, so TakePicture and SavePicture
// give this picture, too, until another frame is drawn.
Pixels Window::TakeScreenshot(Camera& camera, glm::ivec2 size, bool alpha) {
    World& world = World::Current();
    // Gives the camera as many of the screen's pixels as the picture has.
    const Rect viewport = camera.viewport;
    // The viewport is a share of the screen: on a screen of 1920 x 1080, a picture of 960 x 270
    // gets 0.5 x 0.25.
    camera.viewport = {{0, 0}, glm::vec2(size) / glm::vec2(world.Part<Screen>().Pixels())};
    graphics->StartFrame(size);
    world.Part<Stage>().Draw(camera, list);
    graphics->Draw(camera, list);
    graphics->ShowFrame({0, 0});
    // Only now, because both Draw calls above take the camera with the changed viewport.
    camera.viewport = viewport;
    Pixels pixels = TakePicture();
    // The highest byte is alpha: 0x80112233 becomes 0xFF112233.
    for (uint32_t& pixel : pixels.data)
        if (!alpha) pixel |= 0xFF000000;
    return pixels;
}

bool Window::SavePicture(const std::string& path) const {
    Pixels pixels = TakePicture();
    // libpng requires the fields that aren't set here to be zero.
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = uint32_t(pixels.size.x);
    image.height = uint32_t(pixels.size.y);
    image.format = PNG_FORMAT_RGBA;
    // The first 0 asks for no conversion to 8 bits, the second says that the rows follow each
    // other without gaps.
    int isWritten = png_image_write_to_file(&image, path.c_str(), 0, pixels.data.data(), 0, nullptr);
    return Check(isWritten, "{0}: {1}", path, image.message);
}

}  // namespace engine
