/*
 * Evaluates an envelope as straight pieces over the fraction of the duration that has passed,
 * where the first matching phase decides.
 */
#include "core/math/Envelope.h"

namespace quib {

std::optional<float> Envelope::Evaluate(float seconds) const {
    if (seconds < 0 || duration <= 0) return {};
    if (seconds < delay) return 0;
    const float part = (seconds - delay) / duration;
    if (part > 1) return {};

    // With strength 6 and sustainLevel 1.5, the attack rises to 4 and the decay goes on up to 6.
    const float peak = sustainLevel > 1 ? strength / sustainLevel : strength;
    const float sustain = sustainLevel * peak;
    if (attack > 0 && part <= attack) return peak * part / attack;
    if (decay > 0 && part - attack <= decay) return peak - (peak - sustain) * (part - attack) / decay;
    // Never true with release 0, as part is at most 1 here, so nothing is divided by 0.
    if (part > 1 - release) return sustain * (1 - part) / release;
    return sustain;
}

std::optional<float> Envelope::Instance::Evaluate(float time) const {
    if (time < startTime) return 0;
    return envelope.Evaluate(time - startTime);
}

}  // namespace quib
