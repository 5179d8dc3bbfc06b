#include "game/flow/shell/RunningPlatform.h"

#include <bit>

#include "engine/log/Log.h"

namespace quib {

GamePlatform RunningPlatform::Determine() {
#if defined(__ANDROID__)
    return GamePlatform::Android;
#else
    return GamePlatform::Standalone;
#endif
}

void RunningPlatform::Set(GamePlatform value) {
    if (value == platform) return;
    if (!Check(std::has_single_bit(unsigned(value)),
               "CurrentPlatform can only be set to a single GamePlatform flag"))
        return;
    platform = value;
    OnChanged(value);
}

}  // namespace quib
