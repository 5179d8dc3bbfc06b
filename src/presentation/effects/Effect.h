#pragma once

#include <boost/describe/class.hpp>
#include <limits>
#include <vector>

#include "core/Engine.h"
// Not only declared: every class that has an effect describes a field with them.
#include "engine/objects/Object.h"
#include "presentation/audio/SoundDef.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

class Effect;

/// An effect under way. Its time counts from the impact: that is 0, and what comes before is negative.
struct EffectContext {
    Effect* effect = nullptr;
    EffectTarget target;
    float currentTime = 0;  // at first that of the earliest event, unless the impact is earlier
    float endTime = 0;      // of the last event, at least 0
    float performedUpTo = -std::numeric_limits<float>::infinity();
    bool hasEvents = false;
};

/// All that is seen and heard of an action, each at its time before or after the impact:
///
///     "hitEffect": {"instantiate": ["effects/strike.json"], "instantiateDelay": -0.1,
///                   "sound": "sounds/hurt.json", "specialEffects": [{"effect": "effects/shake-hit.json"}]}
///
/// Dovarozuv performs it. A class that adds events of its own overrides both functions, calls them first,
/// and is registered with REGISTER_VALUE(Class, Effect):
///
///     EffectContext BlinkEffect::CreateContext(const EffectTarget& target) {
///         EffectContext context = Effect::CreateContext(target);
///         CreateEvent(blinkDelay, 0.5f, context);
///         return context;
///     }
///     float BlinkEffect::Perform(EffectContext& context) {
///         float nextDelay = Effect::Perform(context);
///         if (AddEvent(blinkDelay, nextDelay, context)) Blink(context.target);
///         return nextDelay;
///     }
class Effect {
public:
    /// Seconds from the impact.
    struct DelayedSpecialEffect {
        Ref<SpecialEffect> effect;
        float effectDelay = 0;

        BOOST_DESCRIBE_CLASS(DelayedSpecialEffect, (), (effect, effectDelay), (), ())
    };

    virtual ~Effect() = default;

    /// Says when it begins and ends. It refers to this effect: hand it on before the next wait.
    virtual EffectContext CreateContext(const EffectTarget& target);
    /// Does what is due at the context's time. Returns the seconds until there is more to do, or infinity.
    virtual float Perform(EffectContext& context);

    std::vector<Ref<Object>> instantiate;  // templates; each time one of them, by chance
    bool rotateToDirection = false;        // on the grid: the way its target faces
    float instantiateDelay = 0;
    Ref<SoundDef> sound;
    float soundDelay = 0;
    std::vector<DelayedSpecialEffect> specialEffects;

protected:
    static void CreateEvent(float delay, float duration, EffectContext& context);
    /// True if it is due now. Otherwise `nextDelay` takes it into account.
    static bool AddEvent(float delay, float& nextDelay, const EffectContext& context);

private:
    void PerformVisual(const EffectTarget& target) const;
    void PerformAural(const EffectTarget& target) const;

    BOOST_DESCRIBE_CLASS(Effect, (),
                         (instantiate, rotateToDirection, instantiateDelay, sound, soundDelay,
                          specialEffects),
                         (), ())
};

}  // namespace quib
