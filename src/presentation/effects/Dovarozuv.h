#pragma once

#include <boost/describe/class.hpp>

#include "engine/routines/Routine.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// In seconds of game time.
struct EffectTiming {
    float lead = 0;  // until the impact
    float end = 0;   // from the impact to the end of the effect
};
/// Returns at once if the impact is now.
Routine UntilImpact(EffectTiming timing);

/// Performs effects. The earliest event starts at once, and the result tells when the action should take
/// effect:
///
///     co_await UntilImpact(Dovarozuv::Perform(hitEffect, *this));
///     target->ReceiveAttack(attack);
///
/// An event happens in the same frame in which a wait for its time would end, at any frame rate or time
/// scale. An effect continues if its target or caller is destroyed, and ends with the scene.
class Dovarozuv : public Component {
public:
    static constexpr int order = -50;

    /// Never null: created if no scene contains one.
    static Dovarozuv* Instance();

    static EffectTiming Perform(Effect& effect, const EffectTarget& target);
    static EffectTiming Perform(Effect& effect, Component& target);
    static EffectTiming Perform(const EffectContext& context);
    /// These share one impact. The earliest event of all starts at once.
    static EffectTiming Perform(EffectContext first, EffectContext second);
    static EffectTiming Perform(EffectContext first, EffectContext second, EffectContext third);

protected:
    void OnEnabled() override;

private:
    static EffectTiming PerformTogether(std::initializer_list<EffectContext*> contexts);
    Routine PerformEvents(EffectContext context);

    BOOST_DESCRIBE_CLASS(Dovarozuv, (Component), (), (), ())
};

}  // namespace quib
