#include "presentation/effects/Effect.h"

#include <algorithm>

#include "core/objects/Containers.h"
#include "core/random/Picks.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "presentation/audio/Sound.h"
#include "presentation/effects/Dovarozuv.h"
#include "presentation/effects/EffectGrid.h"
#include "presentation/effects/VisualRandom.h"

namespace quib {

REGISTER_VALUE(Effect, Effect)

void Effect::CreateEvent(float delay, float duration, EffectContext& context) {
    context.hasEvents = true;
    context.currentTime = std::min(context.currentTime, delay);
    context.endTime = std::max(context.endTime, delay + duration);
}

/// Uses the same tolerance as waits, since sums of delays aren't exact.
bool Effect::AddEvent(float delay, float& nextDelay, const EffectContext& context) {
    constexpr float tolerance = Time::tolerance;
    if (delay <= context.performedUpTo + tolerance) return false;
    const float remaining = delay - context.currentTime;
    if (remaining <= tolerance) return true;
    nextDelay = std::min(nextDelay, remaining);
    return false;
}

EffectContext Effect::CreateContext(const EffectTarget& target) {
    EffectContext context{.effect = this, .target = target};
    if (!instantiate.empty()) CreateEvent(instantiateDelay, 0, context);
    if (sound && sound->HasEnabledItems()) CreateEvent(soundDelay, 0, context);
    for (const auto& [effect, delay] : specialEffects)
        if (effect) CreateEvent(delay, effect->Duration(), context);
    return context;
}

float Effect::Perform(EffectContext& context) {
    context.target.Follow();
    float nextDelay = std::numeric_limits<float>::infinity();
    if (!instantiate.empty() && AddEvent(instantiateDelay, nextDelay, context)) PerformVisual(context.target);
    if (sound && sound->HasEnabledItems() && AddEvent(soundDelay, nextDelay, context))
        PerformAural(context.target);
    for (const auto& [effect, delay] : specialEffects)
        if (effect && AddEvent(delay, nextDelay, context)) effect->Trigger(context.target);
    return nextDelay;
}

void Effect::PerformVisual(const EffectTarget& target) const {
    const Ref<Object>& original = RandomElement(instantiate, VisualRandom::Get());
    if (!original) return;
    EffectGrid* grid = target.Grid();
    if (!grid) {
        if (target.type == EffectTarget::Type::Component && target.component)
            Containers::InstantiateAt(*original, target.component->Owner().transform);
        else
            Containers::InstantiateAt(*original, target.position);
        return;
    }
    const glm::ivec2 coords = target.IsInCell() ? target.gridCoords : *grid->EffectCoords();
    glm::ivec2 direction{0};
    if (rotateToDirection)
        direction = target.type == EffectTarget::Type::GridCoordsAndDirection ? target.gridDirection
                                                                              : grid->EffectDirection();
    Object& instance = grid->InstantiateEffect(*original, coords, direction);
    if (target.type == EffectTarget::Type::Position) instance.transform.SetWorldPosition(target.position);
}

/// Plays the sound even if the target is destroyed or inactive: a monster's last cry comes after it has
/// fallen.
void Effect::PerformAural(const EffectTarget& target) const {
    const bool isThere = target.component && target.component->Owner().IsActiveInTree();
    Component& carrier = isThere ? *target.component : *Dovarozuv::Instance();
    if (SoundSourceBase* source = Sound::Play(carrier, sound.Get()))
        source->Owner().transform.SetWorldPosition(target.position);
}

}  // namespace quib
