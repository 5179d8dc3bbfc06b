#include "game/analytics/EventFile.h"

#include <filesystem>
#include <fstream>

#include "engine/basics/Time.h"
#include "engine/frame/Tasks.h"
#include "engine/frame/World.h"

namespace quib {

static constexpr uintmax_t mostBytes = 4 << 20;

void EventFile::Add(const std::string& line) {
    if (lineCount++ == 0) firstAddedAt = World::Current().time.Exact(Clock::Unscaled);
    lines += line + "\n";
}

void EventFile::Update() {
    const double waited = World::Current().time.Exact(Clock::Unscaled) - firstAddedAt;
    if (lineCount == 0 || (lineCount < flushAt && waited < flushInterval)) return;
    World::Current().tasks.Run([path = path, text = std::exchange(lines, "")] { Append(path, text); });
    lineCount = 0;
}

void EventFile::Flush() {
    if (lineCount > 0) Append(path, std::exchange(lines, ""));
    lineCount = 0;
}

void EventFile::Append(const std::string& path, const std::string& text) {
    if (World::Current().IsRehearsal()) return;
    std::error_code none;
    const uintmax_t size = std::filesystem::file_size(path, none);
    if (none || size + text.size() <= mostBytes)
        std::ofstream(path, std::ios::app | std::ios::binary) << text;
}

}  // namespace quib
