/*
 * Fills the lines of the stats with text about speed, memory, graphics and the computer. The lines
 * about graphics and the device are written once, in Start, while the others are rewritten by
 * Update from fresh measurements. Apart from the lowest and highest frame rate nothing is kept
 * between calls. A device name or graphics memory that can't be found out becomes a question mark,
 * not an error.
 */
#include "workshop/stats/StatsModules.h"

#include <SDL.h>
#include <fmt/format.h>
#include <malloc.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>

#include "engine/drawing/RenderSettings.h"
#include "engine/ui/UiText.h"
#include "ui/frames/FPSManager.h"

namespace quib {

std::string FormatSize(int megabytes, std::string_view format) {
    if (megabytes < 0) return "? MB";
    if (megabytes < 1024) return std::to_string(megabytes) + " MB";
    static constexpr const char* SizeNames[] = {"GB", "TB", "PB", "EB", "ZB", "YB"};
    // Counts in gigabytes from here on: 1536 gives 1.5 and "1.50 GB", while 1048576 gives 1024,
    // which the loop turns into "1.00 TB". The loop's bound keeps the unit inside the list.
    double size = megabytes / 1024.0;
    size_t unit = 0;
    for (; size >= 1024 && unit + 1 < std::size(SizeNames); ++unit)
        size /= 1024;
    // fmt checks formats at compile time, but this one is a parameter, so it has to be marked as
    // known only at run time.
    return fmt::format(fmt::runtime(format), size, SizeNames[unit]);
}

void Stats::FPS::Start(UiText& text) {
    text.SetText("_ fps (min: _, max: _)");
}

void Stats::FPS::Update(UiText& text, double seconds, int frames) {
    const double rate = frames / seconds;
    // The old value has to be the first argument: without time and frames the rate is NaN, and
    // both functions then return their first argument. The infinite start lets the first real rate
    // become the minimum.
    minFps = std::min(minFps, rate);
    maxFps = std::max(maxFps, rate);
    auto write = [](double value) {
        return value > 0 && std::isfinite(value) ? fmt::format("{:.0f}", value) : "??";
    };
    text.SetText(fmt::format("{:.0f} fps (min: {}, max: {})", rate, write(minFps), write(maxFps)));
}

void StatsInfo::Update(UiText& text, double, int) {
    const FPSManager* governor = FPSManager::Instance();
    const auto& settings = World::Current().Part<RenderSettings>();
    text.SetText(fmt::format("FPS Level {} (Target FPS = {}, Buffer Scale = {:.2g})",
                             governor ? governor->CurrentLevel() : -1, settings.targetFrameRate,
                             settings.scale));
}

void Stats::Memory::Update(UiText& text, double, int) {
    const auto heap = mallinfo2();
    size_t all = 0, resident = 0;  // in pages
    // If the file can't be read, both stay 0.
    std::ifstream("/proc/self/statm") >> all >> resident;
    auto write = [](size_t one, size_t other) { return fmt::format("{}/{} MB", one >> 20, other >> 20); };
    const auto page = size_t(sysconf(_SC_PAGESIZE));
    // Blocks that malloc maps on their own are not part of the arena, so they are added to the
    // used bytes as well as to the whole.
    text.SetText("Heap: " + write(heap.uordblks + heap.hblkhd, heap.arena + heap.hblkhd) +
                 ", process: " + write(resident * page, all * page));
}

/// In megabytes; -1 if the driver doesn't say.
static int GraphicsMemory() {
    // With an error code a missing folder gives an empty loop instead of an exception, and so -1.
    std::error_code ignored;
    for (const auto& card : std::filesystem::directory_iterator("/sys/class/drm", ignored)) {
        int64_t bytes = 0;
        // Entries without this file fail to open and are passed over. 8589934592 bytes give 8192.
        if (std::ifstream(card.path() / "device/mem_info_vram_total") >> bytes) return int(bytes >> 20);
    }
    return -1;
}

void Stats::GraphicsInfo::Start(UiText& text) {
    const auto& settings = World::Current().Part<RenderSettings>();
    text.SetText(settings.deviceName + " - " + settings.interfaceVersion + " - " +
                 FormatSize(GraphicsMemory()));
}

/// The text after the colon in the first line with this beginning.
static std::string FindLine(const char* path, std::string_view beginning) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(beginning) && line.find(": ") != line.npos)
            return line.substr(line.find(": ") + 2);
    return "?";
}

void Stats::DeviceInfo::Start(UiText& text) {
    std::string model = "?";
    std::ifstream file("/sys/devices/virtual/dmi/id/product_name");
    // A file that can't be opened leaves the "?", but an empty one clears the string, hence the
    // second check below.
    std::getline(file, model);
    utsname system{};
    uname(&system);
    text.SetText(fmt::format("{} - {} {} - {} - {}", model.empty() ? "?" : model, system.sysname,
                             system.release, FindLine("/proc/cpuinfo", "model name"),
                             FormatSize(SDL_GetSystemRAM())));
}

}  // namespace quib
