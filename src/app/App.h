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

/// The running game: its world, its window, and the frames one after the other.
class App {
public:
    explicit App(const CommandLine& line);

    static void PrintVersion();

    /// A layer that only some programs are linked with says here what it does when the game starts.
    using Extra = void (*)(const CommandLine& line);
    static bool AddExtra(Extra extra);

    /// To the end of the game. False if something that was asked for could not be done.
    bool Run();

    /// What the last frame showed.
    engine::Pixels TakePicture() const { return window.TakePicture(); }

private:
    void PlaceWindow();
    void StartClocks();
    bool GoesOn();
    bool ReadTape();
    bool StartRecording(uint64_t seed);
    double NextFrame();
    bool IsOver() const;
    void SelectLanguage();
    void LoadFirstScene();
    bool IsShot(int frame) const;
    bool SaveShot() const;

    const CommandLine line;
    engine::World world;
    engine::Window window;
    std::optional<engine::SdlDevices> devices;  // none while a tape plays in their place
    std::optional<engine::Tape> tape;
    std::ofstream recorded;
    std::optional<engine::TapeRecorder> recorder;
    int frames = 0;
};

}  // namespace quib
