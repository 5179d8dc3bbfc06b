#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "core/data/Flags.h"
#include "engine/objects/Component.h"

namespace quib {

/// Defines which kinds of entries the cheat menu shows. Attached to the menu.
class CheatMenuManager : public Component {
public:
    enum class CheatMenuType {
        None = 0,
        OptionDependent = 1,
        SaveGame = 2,
        Achievements = 4,
        Navigation = 8,
        BattleCheats = 16,
        FPS = 32,
        All = -1
    };
    BOOST_DESCRIBE_NESTED_ENUM(CheatMenuType, None, OptionDependent, SaveGame, Achievements, Navigation,
                               BattleCheats, FPS, All)
    friend constexpr void IsSetOfFlags(CheatMenuType) {}

    bool Shows(CheatMenuType type) const { return HasAny(activeElements, type); }

private:
    std::vector<Ref<Object>> menus;  // those it leads to; helps people who edit the file
    CheatMenuType activeElements = CheatMenuType::All;

    BOOST_DESCRIBE_CLASS(CheatMenuManager, (Component), (), (), (menus, activeElements))
};

}  // namespace quib
