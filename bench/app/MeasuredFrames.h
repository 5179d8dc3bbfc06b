#pragma once

#include <sys/resource.h>

#include <algorithm>
#include <ctime>
#include <optional>

#include "engine/drawing/Window.h"
#include "engine/frame/World.h"

namespace engine {

/// Work done by the calling thread only, so that other programs don't matter.
struct Work {
    static Work SoFar() {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        rusage usage;
        getrusage(RUSAGE_THREAD, &usage);
        return {1e3 * double(time.tv_sec) + 1e-6 * double(time.tv_nsec), double(usage.ru_minflt)};
    }
    Work operator-(const Work& other) const {
        return {milliseconds - other.milliseconds, pages - other.pages};
    }

    double milliseconds = 0;
    double pages = 0;  // new or copied memory pages
};

/// Runs frames with a hidden window, or with none. Without a graphics card most of a frame is the driver's
/// work, so drawing is measured separately.
class MeasuredFrames : public Tracked {
public:
    explicit MeasuredFrames(bool areDrawn = true) {
        world.OnDraw.Subscribe(this, &MeasuredFrames::StartDrawing);
        if (areDrawn) window.emplace(WindowOptions{.title = "", .isOffscreen = true});
        world.OnDraw.Subscribe(this, &MeasuredFrames::EndDrawing);
    }
    ~MeasuredFrames() {
        world.OnDraw.Unsubscribe(this, &MeasuredFrames::StartDrawing);
        world.OnDraw.Unsubscribe(this, &MeasuredFrames::EndDrawing);
    }

    /// In real time. Needs the window.
    void RunFrame() { RunFrame(window->WaitForNextFrame()); }
    void RunFrame(double seconds) {
        const Work start = Work::SoFar();
        world.RunFrame(seconds);
        logic = Work::SoFar() - start - drawing;
    }

    // The work of the last frame.
    Work logic, drawing;

private:
    void StartDrawing() { drawingStart = Work::SoFar(); }
    void EndDrawing() { drawing = Work::SoFar() - drawingStart; }

    World& world = World::Current();
    std::optional<Window> window;
    Work drawingStart;
};

}  // namespace engine
