#pragma once

#include <boost/describe/class.hpp>

#include "engine/data/Owned.h"

namespace quib {

class CellElement;
class ElementBuff;

/// A kind of buff with its numbers, as data gives it to elements and pickups:
///
///     "startBuffs": [{"class": "ShieldBuffConfig", "hitpoints": 3, "turns": 2}]
class BuffConfiguration {
public:
    virtual ~BuffConfiguration() = default;

    /// Also if it has one of this kind: whoever wants only one looks for that first.
    virtual ElementBuff* AddBuff(CellElement& target) const = 0;

    // How long it lasts. 0: as long as its element, unless somebody ends it.

    int turns = 0;
    int uses = 0;

private:
    BOOST_DESCRIBE_CLASS(BuffConfiguration, (), (turns, uses), (), ())
};

}  // namespace quib
