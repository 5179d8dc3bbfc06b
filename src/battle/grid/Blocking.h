#pragma once

#include <boost/describe/enum.hpp>

#include "core/data/Flags.h"

namespace quib {

/// What an element blocks in its cell, and whether attackers aim at it.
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

/// The result of tracing a line of sight or fire.
enum class BlockResult { None = 0, Blocked = 1, Target = 2, SubTarget = 4 };
BOOST_DESCRIBE_ENUM(BlockResult, None, Blocked, Target, SubTarget)
constexpr void IsSetOfFlags(BlockResult) {}

/// `cellMask` combines what all elements in the cell block; `blockedBy` is what stops the attack.
constexpr BlockResult ToBlockResult(Blocking cellMask, Blocking blockedBy) {
    return (HasAny(cellMask, blockedBy) ? BlockResult::Blocked : BlockResult::None) |
           (HasAny(cellMask, Blocking::Target) ? BlockResult::Target : BlockResult::None) |
           (HasAny(cellMask, Blocking::SubTarget) ? BlockResult::SubTarget : BlockResult::None);
}

constexpr bool HasTarget(BlockResult result) {
    return HasAny(result, BlockResult::Target | BlockResult::SubTarget);
}

/// A target that blocks can still be hit itself.
constexpr bool IsEffectBlocked(BlockResult result) {
    return HasAny(result, BlockResult::Blocked) && !HasTarget(result);
}

}  // namespace quib
