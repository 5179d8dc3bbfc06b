#pragma once

#include <boost/describe/class.hpp>
#include <limits>
#include <vector>

#include "core/Engine.h"
// Include this header instead of declaring Effect: classes with an effect describe it as a field, which needs
// the full type.
#include "engine/objects/Object.h"
#include "presentation/audio/SoundDef.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

class Effect;

/// A running effect. Times are relative to the impact, so everything before it is negative.
struct EffectContext {
    Effect* effect = nullptr;
    EffectTarget target;
    float currentTime = 0;  // starts at the earliest event, at most 0
    float endTime = 0;      // of the last event, at least 0
    float performedUpTo = -std::numeric_limits<float>::infinity();
    bool hasEvents = false;
};

/// Everything that is seen and heard of an action, each part at its time before or after the impact:
///
///     "hitEffect": {"instantiate": ["effects/strike.json"], "instantiateDelay": -0.1,
///                   "sound": "sounds/hurt.json", "specialEffects": [{"effect": "effects/shake-hit.json"}]}
///
/// Performed by Dovarozuv. To add events of its own, a class overrides both functions, calls the base
/// versions first, and is registered with REGISTER_VALUE(Class, Effect):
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
    /// The delay is in seconds from the impact.
    struct DelayedSpecialEffect {
        Ref<SpecialEffect> effect;
        float effectDelay = 0;

        BOOST_DESCRIBE_CLASS(DelayedSpecialEffect, (), (effect, effectDelay), (), ())
    };

    virtual ~Effect() = default;

    /// Calculates when the effect starts and ends. The context refers to this effect, so pass it on before
    /// the next wait.
    virtual EffectContext CreateContext(const EffectTarget& target);
    /// Performs the events due at the context's time. Returns the seconds until the next one, or infinity.
    virtual float Perform(EffectContext& context);

    std::vector<Ref<Object>> instantiate;  // templates; a random one is used each time
    bool rotateToDirection = false;        // on the grid, turns it the way the target faces
    float instantiateDelay = 0;
    Ref<SoundDef> sound;
    float soundDelay = 0;
    std::vector<DelayedSpecialEffect> specialEffects;

protected:
    static void CreateEvent(float delay, float duration, EffectContext& context);
    /// Returns true if the event is due now. Otherwise lowers `nextDelay` if necessary.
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
