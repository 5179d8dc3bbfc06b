#pragma once

#include <boost/describe/enum.hpp>

#include "core/data/Flags.h"

namespace quib {

/// What an element keeps from passing through its cell, and whether it is what an attacker is after.
enum class Blocking {
    None = 0,
    Sight = 1,
    Attack = 2,
    BigAttack = 4,
    MassiveAttack = 8,
    Target = 1 << 20,
    SubTarget = 1 << 21,
    IgnoreInTargetAttack = 1 << 22,
    IgnoreTargetQuib = 1 << 23,
    IgnoreTargetZendri = 1 << 24,
    IgnoreTargetComboAssist = 1 << 25,
    IgnoreTargetComboAttack = 1 << 26,
};
BOOST_DESCRIBE_ENUM(Blocking, None, Sight, Attack, BigAttack, MassiveAttack, Target, SubTarget,
                    IgnoreInTargetAttack, IgnoreTargetQuib, IgnoreTargetZendri, IgnoreTargetComboAssist,
                    IgnoreTargetComboAttack)
constexpr void IsSetOfFlags(Blocking) {}

constexpr Blocking AnyTarget = Blocking::Target | Blocking::SubTarget;
constexpr Blocking BlockingNoTargetMask = ~AnyTarget;
constexpr Blocking BlockingIgnoreTargetMask = Blocking::IgnoreTargetQuib | Blocking::IgnoreTargetZendri |
                                              Blocking::IgnoreTargetComboAssist |
                                              Blocking::IgnoreTargetComboAttack;

/// How a look or a shot along a line ended.
enum class BlockResult { None = 0, Blocked = 1, Target = 2, SubTarget = 4 };
BOOST_DESCRIBE_ENUM(BlockResult, None, Blocked, Target, SubTarget)
constexpr void IsSetOfFlags(BlockResult) {}

/// For a cell whose elements block this much together, and an attack that these kinds of blocking stop.
constexpr BlockResult ToBlockResult(Blocking cellMask, Blocking blockedBy) {
    return (HasAny(cellMask, blockedBy) ? BlockResult::Blocked : BlockResult::None) |
           (HasAny(cellMask, Blocking::Target) ? BlockResult::Target : BlockResult::None) |
           (HasAny(cellMask, Blocking::SubTarget) ? BlockResult::SubTarget : BlockResult::None);
}

constexpr bool HasTarget(BlockResult result) {
    return HasAny(result, BlockResult::Target | BlockResult::SubTarget);
}

/// What blocks can be the target itself: then the attack still reaches it.
constexpr bool IsEffectBlocked(BlockResult result) {
    return HasAny(result, BlockResult::Blocked) && !HasTarget(result);
}

}  // namespace quib
