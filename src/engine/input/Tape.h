#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/input/DeviceEvent.h"

namespace engine {

class Application;

/// A recorded run of the game: what its devices were told in which frame. It is a text, and can also be
/// written by hand:
///
///     tape 1
///     seed 42
///     frame 1 screen 1280 720             # then pixels per point, and dots per inch
///     frame 1 seconds 0.02                # how long this frame and those after it take
///     frame 9 focus no                    # the player looks elsewhere; "paused yes" puts a phone aside
///     frame 30 tap 640 360                # with a finger, y from below; "click 640 360" is the mouse
///     frame 45 press Keyboard/escape      # TapeText.h knows the other words
///     frame 47 release Keyboard/escape
///     frame 90 end
///
/// The run repeats exactly if it starts in the same way, without threads and without a real clock. The window
/// must not pass on any input meanwhile.
class Tape {
public:
    /// Nullopt if it has mistakes, which are logged with their lines.
    static std::optional<Tape> Read(std::string_view text, std::string_view name);

    uint64_t Seed() const { return seed; }

    /// Tells the devices the next frame's events, and returns how long that frame takes:
    ///
    ///     while (!tape.IsOver())
    ///         world.RunFrame(tape.StartFrame());
    double StartFrame();
    bool IsOver() const { return frame >= lastFrame; }

private:
    friend class TapeReader;

    struct Entry {
        int frame;
        DeviceEvent event;
    };
    struct FrameLength {
        int frame;
        double seconds;
    };
    struct ScreenSize {
        int frame;
        glm::ivec2 pixels;
        float density;
        float dotsPerInch;
    };
    struct AppStateChange {
        int frame;
        void (Application::*set)(bool);
        bool value;
    };

    uint64_t seed = 0;
    std::vector<Entry> entries;
    std::vector<FrameLength> lengths;
    std::vector<ScreenSize> screens;
    std::vector<AppStateChange> appStateChanges;
    int lastFrame = 0;

    int frame = 0;
    size_t nextEntry = 0;
    size_t nextLength = 0;
    size_t nextScreen = 0;
    size_t nextAppStateChange = 0;
    double seconds = 1.0 / 60;
};

}  // namespace engine
