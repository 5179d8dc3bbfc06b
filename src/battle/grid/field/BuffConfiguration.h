#pragma once

#include <boost/describe/class.hpp>
#include <string_view>

#include "engine/drawing/Sprite.h"
#include "engine/fields/Owned.h"

namespace quib {

class CellElement;
class ElementBuff;

/// A kind of buff and its settings, as data gives it to elements and pickups:
///
///     "startBuffs": [{"class": "ShieldBuffConfig", "hitpoints": 3, "turns": 2}]
class BuffConfiguration {
public:
    virtual ~BuffConfiguration() = default;

    /// Adds a buff even if the target has one of this kind. If only one is allowed, check first.
    virtual ElementBuff* AddBuff(CellElement& target) const = 0;

    /// The class that the element lacks for this buff: "PlayerElement". Empty if nothing is missing.
    virtual std::string_view MissingRequirement(const CellElement&) const { return {}; }
    /// Whether a blow can give the buff to this element. Only heroes and monsters qualify.
    virtual bool CanAffect(const CellElement& struck) const;
    /// Applies the buff as a blow does: a target that has one of this kind only gets its turns renewed.
    void GiveTo(CellElement& struck) const;

    // The buff's duration. 0: no limit.

    int turns = 0;
    int uses = 0;

    Ref<Sprite> sign;  // shown above the bearer's head; null: shown in another way

private:
    BOOST_DESCRIBE_CLASS(BuffConfiguration, (), (turns, uses, sign), (), ())
};

}  // namespace quib
