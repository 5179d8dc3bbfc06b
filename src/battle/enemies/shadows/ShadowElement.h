#pragma once

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

class ShieldBuff;
struct HitpointsDepletedEventArgs;
struct HitpointsEventArgs;

/// Slips into the monster beside it when the battle begins, and makes it far stronger. At that monster's
/// first scratch it steps out, sends a signal, and walks beside it from then on. If one falls, both fall.
class ShadowElement : public EnemyElement, public ISignalSender<TriggerSignal> {
public:
    ElementKind Kinds() const override { return EnemyElement::Kinds() | ElementKind::Shadow; }

    EnemyElement* Target() const { return target.Get(); }
    glm::ivec2 TargetOffset() const { return targetOffset; }  // where it stands beside its target

    Ref<EnemyBehaviour> injectBehaviour;  // becomes the first choice of its target
    float healthMultiplier = 20;

protected:
    void OnEnabled() override;
    void OnAddToFirstCell() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

private:
    void PhaseChanged(Phase from, Phase to);
    void FindTarget();
    EnemyElement* FindNeighborEnemy() const;
    void Strengthen();
    void Hide();
    void SetVisible(bool value);

    void TargetHitpointsChanged(const HitpointsEventArgs& change);
    void TargetShieldChanged(ShieldBuff&, int delta);
    Routine WaitAndSeparate();
    void Separate();
    Routine SendStepOutSignal();
    void FindNewOffset();

    void TargetDepleted(const HitpointsDepletedEventArgs& depletion);
    void OwnDepleted(const HitpointsDepletedEventArgs& depletion);
    Routine FollowInTurn();

    bool isWaitingForStart = false;
    Ref<EnemyElement> target;
    glm::ivec2 targetOffset{0};
    Subscriptions hiddenSubscriptions;

    BOOST_DESCRIBE_CLASS(ShadowElement, (EnemyElement), (injectBehaviour, healthMultiplier), (), ())
};

}  // namespace quib
