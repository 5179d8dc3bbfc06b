#pragma once

namespace quib {

class CellElement;
struct ElementAttack;

/// What kinds of damage do besides hurting, to whoever is struck: fire catches, water puts it out. Each such
/// rule stands with what it is about, and adds itself before the game starts.
class AttackEffects {
public:
    using Rule = void (*)(CellElement& struck, const ElementAttack& attack);

    static bool Add(Rule rule);
    static void Apply(CellElement& struck, const ElementAttack& attack);
};

}  // namespace quib
