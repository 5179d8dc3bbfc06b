#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/attacks/AttackReactions.h"
#include "battle/grid/attacks/DamageResult.h"
#include "battle/grid/attacks/DamageType.h"
#include "engine/fields/Owned.h"

namespace quib {

class BuffConfiguration;
class CellElement;

/// A single hit on a single element: a blow, a bump, a cleaning stroke, a flame.
///
///     element.ReceiveAttack({.damage = 2, .damageType = DamageType::Stun, .attacker = this});
///
/// Each target gets its own copy.
struct ElementAttack {
    int damage = 0;  // negative: heals
    DamageType damageType = DamageType::Regular;
    Ref<CellElement> origin{};    // who started it, e.g. by pushing somebody into the target
    Ref<CellElement> attacker{};  // who delivers it, e.g. by being pushed into the target
    Ref<CellElement> target{};    // set when its hitpoints take the attack
    glm::ivec2 direction{0};      // (0, 0): taken from the attacker's position
    /// Status effects for the target, if it survives and can have them. Owned by the attacker.
    const std::vector<Owned<BuffConfiguration>>* buffs = nullptr;
    bool skipAnimations = false;
    /// Dry run: returns what a real attack would, but changes nothing.
    bool isProbe = false;
    /// Collects what the attacker has to wait for. Null if it doesn't wait.
    Ref<AttackReactions> waitOnCoroutines{};

    Ref<CellElement> OriginOrAttacker() const { return origin ? origin : attacker; }
    Ref<CellElement> AttackerOrOrigin() const { return attacker ? attacker : origin; }
};

}  // namespace quib
