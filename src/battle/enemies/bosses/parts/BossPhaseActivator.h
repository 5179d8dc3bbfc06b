#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class BossElement;
struct HitpointsDepletedEventArgs;

/// Child of a boss. Switches objects on and off with the stages of the fight, and all of them off when he is
/// beaten.
class BossPhaseActivator : public Component {
public:
    struct ActiveInPhase {
        Ref<Object> target;
        int activeInPhase = 0;  // counts from 0; a target may be listed several times

        BOOST_DESCRIBE_CLASS(ActiveInPhase, (), (target, activeInPhase), (), ())
    };
    std::vector<ActiveInPhase> targets;

protected:
    void OnEnabled() override;

private:
    void PhaseChanged(BossElement& boss, int phase);
    void Beaten(const HitpointsDepletedEventArgs&);

    BOOST_DESCRIBE_CLASS(BossPhaseActivator, (Component), (targets), (), ())
};

}  // namespace quib
