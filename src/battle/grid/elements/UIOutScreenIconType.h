#pragma once

#include <boost/describe/enum.hpp>

namespace quib {

/// Whose head is shown at the edge of the screen for an element beyond it.
enum class UIOutScreenIconType {
    None = 0,
    Quib = 1,
    Tobbrin = 2,
    Vorn = 3,
    Mirelle = 4,
    Pellin = 5,
    Princess = 6,
    Quellan = 7,
    Orrin = 8,
    Sorvik = 9,
    Slime = 10,
    Yvrett = 11,
};
BOOST_DESCRIBE_ENUM(UIOutScreenIconType, None, Quib, Tobbrin, Vorn, Mirelle, Pellin, Princess, Quellan, Orrin,
                    Sorvik, Slime, Yvrett)

}  // namespace quib
