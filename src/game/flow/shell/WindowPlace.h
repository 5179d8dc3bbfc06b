#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/Engine.h"
#include "engine/drawing/DesktopWindow.h"

/// The position and size of the window, and where the player last had it. In whole points.
namespace quib::WindowPlace {

void Remember(const DesktopArea& area);
/// Null if it no longer fits on a display.
std::optional<DesktopArea> Remembered(const DesktopWindow& window);
/// The default for players who haven't moved the window yet.
DesktopArea DefaultArea(const DesktopArea& workArea, float aspect = 1.6f, float shareOfDisplay = 0.8f);
void RememberFullScreen(bool value);
bool WasFullScreen();

/// Such as "1382x864@269,108".
std::string ToText(const DesktopArea& area);
std::optional<DesktopArea> FromText(std::string_view text);

/// Whether the area isn't empty and ends within the work area.
bool Fits(const DesktopArea& area, const DesktopArea& workArea);

// Both keep the centre.
DesktopArea ConstrainToAspect(const DesktopArea& area, float aspect);
DesktopArea ScaleRect(const DesktopArea& area, float scale);

}  // namespace quib::WindowPlace
