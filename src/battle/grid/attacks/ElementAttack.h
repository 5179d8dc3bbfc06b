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

/// One hit on one element: a blow, a bump, a cleaning stroke, a flame.
///
///     element.ReceiveAttack({.damage = 2, .damageType = DamageType::Stun, .attacker = this});
///
/// Each target gets a copy of its own.
struct ElementAttack {
    int damage = 0;  // below 0 it heals
    DamageType damageType = DamageType::Regular;
    Ref<CellElement> origin{};    // who began it: the one who pushed
    Ref<CellElement> attacker{};  // who delivers it: the one who was pushed into the target
    Ref<CellElement> target{};    // known when the hitpoints take it
    glm::ivec2 direction{0};      // none: from where the attacker stands
    /// What the target gets of it besides, if it can have that and lives. Belongs to the attacker.
    const std::vector<Owned<BuffConfiguration>>* buffs = nullptr;
    bool skipAnimations = false;
    /// Only a question: the answer is the same as that of a real attack, and nothing changes by it.
    bool isProbe = false;
    /// Where the target adds what the attacker has to wait for. None if the attacker doesn't wait.
    Ref<AttackReactions> waitOnCoroutines{};

    Ref<CellElement> OriginOrAttacker() const { return origin ? origin : attacker; }
    Ref<CellElement> AttackerOrOrigin() const { return attacker ? attacker : origin; }
};

}  // namespace quib
