#pragma once

#include <boost/describe/enum.hpp>

namespace quib {

/// The kinds of battle music; each chapter has a track for most of them. None leaves the current music
/// playing.
enum class MusicType {
    None = 0,
    Calm = 1,
    Neutral = 2,
    Battle = 3,
    BossPhase1 = 4,
    BossPhase2 = 5,
    BossPhase3 = 6,
    BossEnd = 7,
    Custom1 = 100,
    Custom2 = 101,
    Custom3 = 102,
    Silence = 500
};
BOOST_DESCRIBE_ENUM(MusicType, None, Calm, Neutral, Battle, BossPhase1, BossPhase2, BossPhase3, BossEnd,
                    Custom1, Custom2, Custom3, Silence)

}  // namespace quib
