#pragma once

#include <memory>
#include <set>
#include <vector>

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/flow/patterns/ActionPattern.h"
#include "engine/events/Event.h"

namespace quib {

class CellElement;

/// A planned attack: a pattern, laid out for the cell and direction that the attacker will have.
///
///     auto attack = std::make_shared<ActionPattern::Context>(*this, pattern);
///     attack->Mark();
///     ...
///     co_await attack->pattern->DoTurn(attack);
///
/// Its owner releases it when he plans something else, but an attack that has begun is still finished.
class ActionPattern::Context : public Tracked {
public:
    Context(MovingElement& element, ActionPattern& pattern);
    ~Context();

    /// Lays out the pattern again and marks its cells. The attacker may have moved since the last time.
    void Mark();
    /// Lays out the pattern without marks. Enough for a strike without warning.
    void CreateContexts();
    /// The elements it would hit right now. Shows and changes nothing.
    std::set<const CellElement*> FindStruck();
    /// As of the last call of Mark.
    bool HasTarget() const;
    /// Whether the attack will happen at all.
    bool HasAttackPlanned() const { return !pattern->requireTarget || HasTarget(); }
    /// Makes the whole attack happen even if it hits nobody.
    void ForceIncidental();

    const Ref<MovingElement> element;  // the attacker
    const Ref<ActionPattern> pattern;
    glm::ivec2 anchorOffset{0};  // moves the pattern away from its usual position
    Ref<Cell> partnerCell{};     // the other hero's assumed cell; null: his real or planned one
    bool markInDisabledCells = false;
    std::vector<std::shared_ptr<AbstractCellEffect::Context>> contexts;  // one for each cell with an effect
    std::shared_ptr<void> cleanupAtEnd;  // undoes changes of the pattern when the attack is over or dropped

    /// The attack waits for the returned routines before it hits anybody.
    ListenerList<Routine> OnExecuteAttack;
};

}  // namespace quib
