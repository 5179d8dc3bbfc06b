#pragma once

#include <boost/describe/enum.hpp>

#include "core/data/Flags.h"

namespace quib {

/// The parts of the battle's interface that can be shown or hidden.
enum class BattleUIElements {
    None = 0,
    BattleInfo = 1,
    Objectives = 2,
    OutOfScreenIcons = 4,
    BossBar = 8,
    MineCountdown = 16,
    PowerSplash = 32,
    EndTurn = 1024,
    Reset = 2048,
    SwitchCombo = 4096,
    EndLevel = 8192,
    CameraMode = 16384,
    SwitchPlayers = 32768,
    ExplainCombo = 65536,
    DisabledEndTurn = 131072,  // visible, but can't be pressed
    MainMenu = 262144,
    All = -1
};
BOOST_DESCRIBE_ENUM(BattleUIElements, None, BattleInfo, Objectives, OutOfScreenIcons, BossBar, MineCountdown,
                    PowerSplash, EndTurn, Reset, SwitchCombo, EndLevel, CameraMode, SwitchPlayers,
                    ExplainCombo, DisabledEndTurn, MainMenu, All)
constexpr void IsSetOfFlags(BattleUIElements) {}

}  // namespace quib
