#pragma once

#include <memory>
#include <set>
#include <vector>

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/flow/patterns/ActionPattern.h"
#include "engine/events/Event.h"

namespace quib {

class CellElement;

/// An attack about to be made: a pattern, laid out where the attacker will stand and look.
///
///     auto attack = std::make_shared<ActionPattern::Context>(*this, pattern);
///     attack->Mark();
///     ...
///     co_await attack->pattern->DoTurn(attack);
///
/// Its owner lets go of it when he plans something else. If it is being carried out just then, it goes on to
/// its end.
class ActionPattern::Context : public Tracked {
public:
    Context(MovingElement& element, ActionPattern& pattern);
    ~Context();

    /// Lays it out again and shows its cells. The attacker may have moved since the last time.
    void Mark();
    /// Lays it out without a mark: a strike without a warning needs no more.
    void CreateContexts();
    /// What it would hit as things stand. Nothing is shown; its marks have to be made afterwards.
    std::set<const CellElement*> FindStruck();
    /// As of the last Mark.
    bool HasTarget() const;
    /// Whether there will be an attack at all.
    bool HasAttackPlanned() const { return !pattern->requireTarget || HasTarget(); }
    /// The whole attack happens, even where it hits nobody.
    void ForceIncidental();

    const Ref<MovingElement> element;  // the attacker
    const Ref<ActionPattern> pattern;
    glm::ivec2 anchorOffset{0};  // the pattern lies so far from its usual place
    Ref<Cell> partnerCell{};     // where the other hero would stand. None: as he does, or plans to
    bool markInDisabledCells = false;
    std::vector<std::shared_ptr<AbstractCellEffect::Context>> contexts;  // one for each cell with an effect
    std::shared_ptr<void> untilItsEnd;  // what a pattern undoes when the attack is over, or given up

    /// The attack waits for what they answer before it hits anybody.
    ListenerList<Routine> OnExecuteAttack;
};

}  // namespace quib
