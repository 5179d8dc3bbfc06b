#pragma once

#include <fstream>
#include <optional>

#include "app/CommandLine.h"
#include "engine/drawing/Window.h"
#include "engine/frame/World.h"
#include "engine/input/SdlDevices.h"
#include "engine/input/Tape.h"
#include "engine/input/TapeRecorder.h"

namespace quib {

/// The running game: its world, its window and the main loop.
class App {
public:
    explicit App(const CommandLine& line);

    static void PrintVersion();

    /// Called when the game starts. For layers that only some programs are linked with.
    using StartupHook = void (*)(const CommandLine& line);
    static bool AddStartupHook(StartupHook hook);

    /// Runs the game until it ends. Returns false if something requested on the command line has failed.
    bool Run();

    /// The last frame.
    engine::Pixels TakePicture() const { return window.TakePicture(); }

private:
    void PlaceWindow();
    void StartClocks();
    bool StartNextTape();
    bool ReadTape();
    bool StartRecording(uint64_t seed);
    double NextFrame();
    bool IsOver() const;
    void SelectLanguage();
    void LoadFirstScene();
    bool IsScreenshotFrame(int frame) const;
    bool SaveScreenshot() const;

    const CommandLine line;
    engine::World world;
    engine::Window window;
    std::optional<engine::SdlDevices> devices;  // null while a tape plays instead
    std::optional<engine::Tape> tape;
    std::ofstream recorded;
    std::optional<engine::TapeRecorder> recorder;
    int frames = 0;
};

}  // namespace quib
