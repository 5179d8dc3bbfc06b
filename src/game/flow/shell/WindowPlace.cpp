/*
 * Keeps the window's area and mode as text in the preferences, and computes default areas from the
 * display's work area. A stored area passes two checks before it is used again: FromText rejects
 * malformed text, and Fits rejects an area that has no size or ends beyond the work area.
 */
#include "game/flow/shell/WindowPlace.h"

#include <algorithm>
#include <cmath>

#include "engine/basics/ReadNumber.h"
#include "engine/data/Preferences.h"

namespace quib::WindowPlace {

static const std::string key = "WindowRect";
static const std::string fullScreenKey = "FullScreen";
static constexpr int farthest = 1'000'000;  // larger than any desktop

void Remember(const DesktopArea& area) {
    World::Current().Part<Preferences>().Set(key, ToText(area));
}

std::optional<DesktopArea> Remembered(const DesktopWindow& window) {
    const std::optional<DesktopArea> area = FromText(World::Current().Part<Preferences>().Get(key));
    if (!area) return std::nullopt;
    // The window's middle picks the work area: a corner at 100 and a width of 1280 give x = 740.
    const DesktopArea workArea = window.WorkAreaAt(area->corner + area->size / 2);
    return Fits(*area, workArea) ? area : std::nullopt;
}

// With a work area of 1920x1040 at 0,0, an aspect of 1.6 and a share of 0.8, the first step gives
// 1664x1040 at 128,0 and the second 1331x832 at 294,104.
DesktopArea DefaultArea(const DesktopArea& workArea, float aspect, float shareOfDisplay) {
    return ScaleRect(ConstrainToAspect(workArea, aspect), shareOfDisplay);
}

void RememberFullScreen(bool value) {
    World::Current().Part<Preferences>().Set(fullScreenKey, value ? "yes" : "no");
}

bool WasFullScreen() {
    return World::Current().Part<Preferences>().Get(fullScreenKey) == "yes";
}

// A size of 1280x800 at -8,50 becomes "1280x800@0,50". Negative corners are raised to 0, because
// FromText refuses negative numbers.
std::string ToText(const DesktopArea& area) {
    const glm::ivec2 corner = {std::max(0, area.corner.x), std::max(0, area.corner.y)};
    return std::to_string(area.size.x) + "x" + std::to_string(area.size.y) + "@" + std::to_string(corner.x) +
           "," + std::to_string(corner.y);
}

std::optional<DesktopArea> FromText(std::string_view text) {
    int numbers[4];
    for (int i = 0; i < 4; ++i) {
        const size_t end = i < 3 ? text.find("x@,"[i]) : text.size();
        const std::optional<int> number = ReadNumber<int>(text.substr(0, end));
        // The limit also keeps the sums in Fits far from overflow, at 2,000,000 or less.
        if (end == text.npos || !number || *number < 0 || *number > farthest) return std::nullopt;
        numbers[i] = *number;
        // After the last number, end + 1 lies past the end of the text, so the step is capped.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return DesktopArea{{numbers[2], numbers[3]}, {numbers[0], numbers[1]}};
}

bool Fits(const DesktopArea& area, const DesktopArea& workArea) {
    if (area.size.x <= 0 || area.size.y <= 0) return false;
    const glm::ivec2 end = area.corner + area.size;
    const glm::ivec2 workEnd = workArea.corner + workArea.size;
    return end.x <= workEnd.x && end.y <= workEnd.y;
}

// Keeps the middle in place. Half of an odd difference is cut off, so 333 spare pixels move the
// corner by 166.
static DesktopArea Resize(const DesktopArea& area, glm::ivec2 size) {
    return {area.corner + (area.size - size) / 2, size};
}

DesktopArea ConstrainToAspect(const DesktopArea& area, float aspect) {
    const bool isTooWide = float(area.size.x) / float(area.size.y) > aspect;
    if (isTooWide) return Resize(area, {std::nearbyint(float(area.size.y) * aspect), area.size.y});
    return Resize(area, {area.size.x, std::nearbyint(float(area.size.x) / aspect)});
}

DesktopArea ScaleRect(const DesktopArea& area, float scale) {
    return Resize(area,
                  {std::nearbyint(float(area.size.x) * scale), std::nearbyint(float(area.size.y) * scale)});
}

}  // namespace quib::WindowPlace
