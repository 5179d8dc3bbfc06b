#pragma once

#include <boost/describe/enum.hpp>

#include "core/data/Flags.h"

namespace quib {

/// The kinds of an attack. Some elements resist or ignore certain kinds.
enum class DamageType {
    Regular = 0,
    Crush = 1,  // from being pushed into something
    Clean = 2,
    Stun = 4,
    Dash = 8,
    CleanOnly = 16,  // cleans without hurting anybody
    Ignite = 32,
    Burn = 64,  // by fire, as opposed to being set on fire
    Exorcise = 128,
    Boss = 256,
    FriendlyFire = 512,  // also hurts one's own side
    CleanGlitch = 1024,
    Directional = 2048,
    SuperExorcise = 4096 | Exorcise,
    Pierce = 8192,  // ignores all shields
    FriendlyFireLight = 16384,
    PierceDirectional = 32768,  // ignores shields that cover only the front
    Extinguish = 65536,
};
BOOST_DESCRIBE_ENUM(DamageType, Regular, Crush, Clean, CleanOnly, CleanGlitch, Stun, Dash, Ignite, Burn,
                    Extinguish, Exorcise, SuperExorcise, Boss, FriendlyFire, FriendlyFireLight, Directional,
                    Pierce, PierceDirectional)
constexpr void IsSetOfFlags(DamageType) {}

}  // namespace quib
