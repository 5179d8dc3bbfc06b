/*
 * Sends a strike along a line and lowers its damage after each cell with a target, until nothing
 * is left or the line ends. Preview, check and execution all step a Flight of their own, so the
 * same rule for range and damage holds in all three.
 */
#include "battle/flow/effects/CE_piercing_attack.h"

#include "battle/flow/patterns/LineWalk.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(CE_piercing_attack)

/// A walk along the line that keeps track of the remaining damage.
class CE_piercing_attack::Flight : public LineWalk {
public:
    Flight(const CE_piercing_attack& effect, const Context& context)
        : LineWalk(context, effect.blockedBy, effect.damageType),
          damage(effect.damage),
          loss(effect.reduceDamagePerHit) {}

    // The loss is taken when leaving a target's cell, so that target still gets the full amount.
    // With damage 3 and a loss of 1, three targets in a row take 3, 2 and 1, and the flight ends
    // before a fourth cell.
    bool Next() {
        if (HasAny(Found(), BlockResult::Target)) damage -= loss;
        return (damage > 0 || Index() < 0) && LineWalk::Next();
    }
    int Damage() const { return damage; }

private:
    int damage;
    int loss;
};

void CE_piercing_attack::MarkEffect(Context& context) {
    Flight flight(*this, context);
    while (flight.Next())
        context.AddMark(flight.Coords(), flight.Damage(), damageType);
    context.CheckTarget(flight.AllFound());
}

AbstractCellEffect::EffectCheckResult CE_piercing_attack::CheckEffect(Context& context) {
    Flight flight(*this, context);
    while (flight.Next()) {
    }
    return context.CheckTarget(flight.AllFound());
}

Routine CE_piercing_attack::DoEffect(std::shared_ptr<Context> context) {
    // The attacker is checked before each step, since he can vanish while the last damage is
    // awaited.
    for (Flight flight(*this, *context); context->IsAttackerOnGrid() && flight.Next();) {
        Dovarozuv::Perform(hitEffect,
                           EffectTarget::From(*context->element, flight.Coords(), context->direction));
        co_await AwaitIfAny(context->DamageCell(flight.GridCell(), flight.Damage(), damageType));
    }
}

}  // namespace quib
