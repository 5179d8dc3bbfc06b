#pragma once

#include <boost/describe/class.hpp>

#include "engine/routines/Routine.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// In seconds of the game's time.
struct EffectTiming {
    float lead = 0;  // from now until the impact
    float end = 0;   // from the impact until all is over
};
/// No wait at all if that is now.
Routine UntilImpact(EffectTiming timing);

/// Performs effects. It begins with the earliest event at once, and says when to let the action have its
/// consequence:
///
///     co_await UntilImpact(Dovarozuv::Perform(hitEffect, *this));
///     target->ReceiveAttack(attack);
///
/// Each event comes in the same frame in which a wait for its time ends, however the frames fall and however
/// slowly time runs. An effect goes on when its target or its caller is gone, and ends with the scene.
class Dovarozuv : public Component {
public:
    static constexpr int order = -50;

    /// The one of the game. Where no scene has one, it is made.
    static Dovarozuv& Instance();

    static EffectTiming Perform(Effect& effect, const EffectTarget& target);
    static EffectTiming Perform(Effect& effect, Component& target);
    static EffectTiming Perform(const EffectContext& context);
    /// With one common impact. The earliest of all events begins at once.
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
