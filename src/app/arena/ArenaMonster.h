#pragma once

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/modules/AlertMark.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// A monster that does nothing to anybody. It may sleep; who comes too near or strikes it wakes it, and from
/// then on it can't take its eyes off the heroes.
class ArenaMonster : public MovingElement, public AlertMark {
public:
    ElementKind Kinds() const override { return ElementKind::Enemy; }

    DamageResult ReceiveAttack(ElementAttack attack) override;

    void SetShouldBeVisible(bool value) override;

    // Below its object: to be seen while it sleeps, and while the player plans to wake it.
    Ref<Object> sleep, warning;
    AnimationPair asleep;  // its idle clip until then
    Effect surprise;

protected:
    void OnEnabled() override;
    void OnAddedToGrid() override;

private:
    void WakeUp();
    void PhaseChanged(Phase from, Phase to);
    void StareAtHeroes();

    BOOST_DESCRIBE_CLASS(ArenaMonster, (MovingElement), (sleep, warning, asleep, surprise), (), ())
};

}  // namespace quib
