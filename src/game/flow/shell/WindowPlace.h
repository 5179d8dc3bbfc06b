#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/Engine.h"
#include "engine/drawing/DesktopWindow.h"

/// Where the window is, and where the player had it last. In whole points.
namespace quib::WindowPlace {

void Remember(const DesktopArea& area);
/// None if no display has room for it there any more.
std::optional<DesktopArea> Remembered(const DesktopWindow& window);
/// The place for a player who hasn't chosen one yet.
DesktopArea Usual(const DesktopArea& workArea, float aspect = 1.6f, float shareOfDisplay = 0.8f);
void RememberFullScreen(bool value);
bool WasFullScreen();

/// "1382x864@269,108"
std::string ToText(const DesktopArea& area);
std::optional<DesktopArea> FromText(std::string_view text);

/// It has a size, and ends on the display.
bool Fits(const DesktopArea& area, const DesktopArea& workArea);

// Around the same middle.
DesktopArea ConstrainToAspect(const DesktopArea& area, float aspect);
DesktopArea ScaleRect(const DesktopArea& area, float scale);

}  // namespace quib::WindowPlace
