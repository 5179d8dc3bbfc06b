#pragma once

#include <boost/describe/enum.hpp>
#include <limits>

#include "core/data/Flags.h"

namespace quib {

/// What an attack did. Test it with WasIgnored and HasDied: the values share bits.
enum class DamageResult {
    None = 0,
    Damaged = 1,
    Healed = 2,
    ShieldDamaged = 4,
    Died = 1024 | Damaged,
    Ignored = std::numeric_limits<int>::min(),
};
BOOST_DESCRIBE_ENUM(DamageResult, None, Ignored, Damaged, ShieldDamaged, Healed, Died)
constexpr void IsSetOfFlags(DamageResult) {}

/// The attack had no effect at all.
constexpr bool WasIgnored(DamageResult result) {
    return int(result) < 0;
}
constexpr bool HasDied(DamageResult result) {
    return (result & DamageResult::Died) == DamageResult::Died;
}

}  // namespace quib
