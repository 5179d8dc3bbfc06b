/*
 * Writes the game's input as lines that Tape can read. The constructor writes the version, the
 * seed and the devices already there; then Record adds the events each time Devices has read its
 * input, and the destructor writes the end. Screen, focus, pause and frame length are written only
 * when they change.
 */
#include "engine/input/TapeRecorder.h"

#include <fmt/format.h>

#include <ostream>

#include "engine/basics/Time.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Application.h"
#include "engine/frame/World.h"
#include "engine/input/Devices.h"
#include "engine/input/TapeText.h"

namespace engine {

TapeRecorder::TapeRecorder(std::ostream& out, uint64_t seed) : out(out) {
    auto& devices = World::Current().Part<Devices>();
    devices.OnRead.Subscribe(this, &TapeRecorder::Record);
    out << "tape 1\nseed " << seed << "\n";
    // These were connected before the recording, so no event will tell of them.
    for (const auto& device : devices.Connected())
        out << fmt::format("frame 1 {}\n", WriteDeviceEvent({DeviceEvent::Type::Connected,
                                                             Control(device->Kind(), 0),
                                                             device->Number(),
                                                             {},
                                                             device->Layout()}));
}

TapeRecorder::~TapeRecorder() {
    out << fmt::format("frame {} end\n", frame) << std::flush;
}

void TapeRecorder::Record() {
    World& world = World::Current();
    // Counted before anything is written, so the first frame is 1, as in StartFrame.
    ++frame;
    // `seconds` and `screen` start empty, so the first frame writes both.
    Note(seconds, fmt::format("seconds {}", world.time.ExactDelta(Clock::Unscaled)));
    const auto& now = world.Part<Screen>();
    Note(screen,
         fmt::format("screen {} {} {} {}", now.Pixels().x, now.Pixels().y, now.Density(), now.DotsPerInch()));
    const auto& application = world.Part<Application>();
    Note(focus, application.HasFocus() ? "focus yes" : "focus no");
    Note(paused, application.IsPaused() ? "paused yes" : "paused no");
    for (const DeviceEvent& event : world.Part<Devices>().CurrentEvents())
        out << fmt::format("frame {} {}\n", frame, WriteDeviceEvent(event));
    out << std::flush;
}

void TapeRecorder::Note(std::string& last, std::string now) {
    if (now == last) return;
    last = std::move(now);
    out << fmt::format("frame {} {}\n", frame, last);
}

}  // namespace engine
