/*
 * Plays the opening clip on a signal and turns a child a second later. An initial signal frees him
 * too, but is remembered for ReportNeeds.
 */
#include "battle/elements/triggers/QuibJail.h"

#include <glm/gtc/quaternion.hpp>

#include "battle/grid/needs/LevelNeeds.h"
#include "engine/animation/Animator.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(QuibJail)

void QuibJail::Receive(TriggerSignal& signal) {
    // Once set it stays set, so later signals can't hide the wrong link.
    receivedInitialSignal |= signal.initial;
    Start(FreeQuib());
}

Routine QuibJail::FreeQuib() {
    auto* animator = Owner().GetInChildren<Animator>();
    if (animator && free) animator->Play(*free);
    // The wait is fixed: it doesn't follow the clip's length.
    co_await Wait::ForSeconds(1);
    if (Object* turned = Owner().Find("FlipContainer"))
        turned->transform.SetWorldRotation(glm::quat(glm::radians(glm::vec3(270, 180, 0))));
}

void QuibJail::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal>(*this);
    needs.Require(!receivedInitialSignal,
                  "what sets it off has a value, and does so when the level begins: it must be stateless");
}

}  // namespace quib
