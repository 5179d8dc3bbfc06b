#pragma once

namespace quib {

class CellElement;
struct ElementAttack;

/// What damage types do to their target besides hurting it: fire ignites, water extinguishes. Each rule lives
/// next to its subject and registers itself before the game starts.
class AttackEffects {
public:
    using Rule = void (*)(CellElement& struck, const ElementAttack& attack);

    static bool Add(Rule rule);
    static void Apply(CellElement& struck, const ElementAttack& attack);
};

}  // namespace quib
