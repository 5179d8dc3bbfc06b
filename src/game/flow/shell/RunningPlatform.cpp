/*
 * Derives the platform once from the system name that SDL reports, and lets later code replace it,
 * which notifies the listeners.
 */
#include "game/flow/shell/RunningPlatform.h"

#include <SDL_platform.h>

#include <bit>

#include "engine/log/Log.h"

namespace quib {

RunningPlatform::RunningPlatform() : platform(Determine(SDL_GetPlatform())) {}

GamePlatform RunningPlatform::Determine(std::string_view system) {
    static constexpr std::pair<std::string_view, GamePlatform> platforms[] = {
        {"Linux", GamePlatform::Standalone},    {"Windows", GamePlatform::Standalone},
        {"Mac OS X", GamePlatform::Standalone}, {"iOS", GamePlatform::iOS},
        {"Android", GamePlatform::Android},     {"Nintendo Switch", GamePlatform::Switch},
        {"Xbox One", GamePlatform::Xbox},       {"Xbox Series X|S", GamePlatform::Xbox}};
    // Names must match exactly, so "linux" would fall through to the warning.
    for (const auto& [name, platform] : platforms)
        if (name == system) return platform;
    LogWarning("GameManager: Could not determine current platform (runtime platform is {0})", system);
    return GamePlatform::None;
}

void RunningPlatform::Set(GamePlatform value) {
    if (value == platform) return;
    // A lone bit is required: 4 passes, while 0 and a combination such as 6 are refused and the
    // old value stays.
    if (!Check(std::has_single_bit(unsigned(value)),
               "CurrentPlatform can only be set to a single GamePlatform flag"))
        return;
    // Stored first, so listeners that call Get already see the new value.
    platform = value;
    OnChanged(value);
}

}  // namespace quib
