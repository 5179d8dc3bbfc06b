#pragma once

#include <boost/describe/class.hpp>
#include <string_view>

#include "engine/drawing/Sprite.h"
#include "engine/fields/Owned.h"

namespace quib {

class CellElement;
class ElementBuff;

/// A kind of buff with its numbers, as data gives it to elements and pickups:
///
///     "startBuffs": [{"class": "ShieldBuffConfig", "hitpoints": 3, "turns": 2}]
class BuffConfiguration {
public:
    virtual ~BuffConfiguration() = default;

    /// Also if it has one of this kind: if there may be only one, look for that first.
    virtual ElementBuff* AddBuff(CellElement& target) const = 0;

    /// What this element would need for it, for a message: "PlayerElement". Empty if nothing is missing.
    virtual std::string_view MissingOn(const CellElement&) const { return {}; }
    /// Whether a blow can give it to this one: to heroes and monsters that can have it.
    virtual bool Suits(const CellElement& struck) const;
    /// Gives it the way a blow does. A target that has one already gets all its turns again.
    void GiveTo(CellElement& struck) const;

    // How long it lasts. 0: as long as its element, unless somebody ends it.

    int turns = 0;
    int uses = 0;

    Ref<Sprite> sign;  // above the head of whoever has it; none: it shows in another way

private:
    BOOST_DESCRIBE_CLASS(BuffConfiguration, (), (turns, uses, sign), (), ())
};

}  // namespace quib
