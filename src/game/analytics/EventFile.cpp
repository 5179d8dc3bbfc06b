#include "game/analytics/EventFile.h"

#include <filesystem>
#include <fstream>
#include <mutex>

#include "engine/basics/Time.h"
#include "engine/frame/Tasks.h"
#include "engine/frame/World.h"

namespace quib {

static constexpr uintmax_t mostBytes = 4 << 20;

/// Shared by the game's thread and tasks. When the game ends, tasks that haven't begun are dropped, so their
/// lines wait here and not in the task.
struct EventFile::Disk {
    const std::string path;
    std::mutex mutex;
    std::string lines;

    void Write() {
        if (World::Current().IsRehearsal()) return;
        std::lock_guard lock(mutex);
        std::error_code none;
        const uintmax_t size = std::filesystem::file_size(path, none);
        if (!lines.empty() && (none || size + lines.size() <= mostBytes))
            std::ofstream(path, std::ios::app | std::ios::binary) << lines;
        lines.clear();
    }
};

EventFile::EventFile(std::string path, int flushAt, double flushInterval)
    : flushAt(flushAt), flushInterval(flushInterval), disk(new Disk{std::move(path), {}, {}}) {}

void EventFile::Add(const std::string& line) {
    if (lineCount++ == 0) firstAddedAt = World::Current().time.Exact(Clock::Unscaled);
    lines += line + "\n";
}

void EventFile::Update() {
    const double waited = World::Current().time.Exact(Clock::Unscaled) - firstAddedAt;
    if (lineCount == 0 || (lineCount < flushAt && waited < flushInterval)) return;
    std::unique_lock lock(disk->mutex, std::try_to_lock);
    if (!lock) return;  // still writing; try again in the next frame
    disk->lines += std::exchange(lines, "");
    lineCount = 0;
    World::Current().tasks.Run([disk = disk] { disk->Write(); });
}

void EventFile::Flush() {
    if (World::Current().IsRehearsal()) return;  // another thread may have held the lock when it was copied
    {
        std::lock_guard lock(disk->mutex);
        disk->lines += std::exchange(lines, "");
    }
    lineCount = 0;
    disk->Write();
}

}  // namespace quib
