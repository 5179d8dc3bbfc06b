#include "presentation/effects/Dovarozuv.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "core/objects/InstanceOf.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(Dovarozuv)

namespace {

/// Keeps the effect's actual class, which has to be registered.
std::unique_ptr<Effect> CopyOf(const Effect& effect) {
    return std::unique_ptr<Effect>(
        static_cast<Effect*>(ClassOf(typeid(Effect), typeid(effect)).copy(&effect)));
}

}  // namespace

void Dovarozuv::OnEnabled() {
    Ref<Dovarozuv>& instance = InstanceOf<Dovarozuv>();
    if (instance && instance != this && instance->CanRun()) return Destroy();
    instance = this;
}

Dovarozuv* Dovarozuv::Instance() {
    const Ref<Dovarozuv>& instance = InstanceOf<Dovarozuv>();
    if (!instance || !instance->CanRun()) Object::Create("Dovarozuv").Add<Dovarozuv>();
    return &*instance;  // throws if the world is shutting down
}

Routine UntilImpact(EffectTiming timing) {
    if (timing.lead > 0) co_await Wait::ForSeconds(timing.lead);
}

EffectTiming Dovarozuv::Perform(Effect& effect, const EffectTarget& target) {
    return Perform(effect.CreateContext(target));
}

EffectTiming Dovarozuv::Perform(Effect& effect, Component& target) {
    return Perform(effect, EffectTarget::From(target));
}

EffectTiming Dovarozuv::Perform(const EffectContext& context) {
    if (!context.hasEvents) return {};
    Dovarozuv& sequencer = *Instance();
    sequencer.Start(sequencer.PerformEvents(context));
    return {-std::min(context.currentTime, 0.0f), std::max(context.endTime, 0.0f)};
}

EffectTiming Dovarozuv::Perform(EffectContext first, EffectContext second) {
    return PerformTogether({&first, &second});
}

EffectTiming Dovarozuv::Perform(EffectContext first, EffectContext second, EffectContext third) {
    return PerformTogether({&first, &second, &third});
}

EffectTiming Dovarozuv::PerformTogether(std::initializer_list<EffectContext*> contexts) {
    float start = 0;
    for (const EffectContext* context : contexts)
        start = std::min(start, context->currentTime);
    EffectTiming timing{-start, 0};
    for (EffectContext* context : contexts) {
        context->currentTime = start;
        timing.end = std::max(timing.end, Perform(*context).end);
    }
    return timing;
}

Routine Dovarozuv::PerformEvents(EffectContext context) {
    const Time& time = World::Current().time;
    const double impact = time.Exact(Clock::Scaled) - context.currentTime;
    std::unique_ptr<Effect> copy;  // the owner may be destroyed before the effect ends
    for (;;) {
        const float nextDelay = context.effect->Perform(context);
        if (!std::isfinite(nextDelay)) co_return;
        if (!copy) {
            copy = CopyOf(*context.effect);
            context.effect = copy.get();
        }
        context.performedUpTo = context.currentTime;
        context.currentTime += nextDelay;
        const double remaining = impact + context.currentTime - time.Exact(Clock::Scaled);
        if (remaining > Time::tolerance) co_await Wait::ForSeconds(remaining);
    }
}

}  // namespace quib
