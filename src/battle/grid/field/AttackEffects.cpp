/*
 * Calls registered functions in order for each struck element.
 */
#include "battle/grid/field/AttackEffects.h"

#include <vector>

namespace quib {

static std::vector<AttackEffects::Rule>& Rules() {
    // Created on first use, so rules can register during static initialisation.
    static std::vector<AttackEffects::Rule> rules;
    return rules;
}

bool AttackEffects::Add(Rule rule) {
    Rules().push_back(rule);
    return true;
}

void AttackEffects::Apply(CellElement& struck, const ElementAttack& attack) {
    for (const Rule rule : Rules())
        rule(struck, attack);
}

}  // namespace quib
