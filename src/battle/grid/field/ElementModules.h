#pragma once

#include "engine/references/Ref.h"

namespace quib {

using engine::Ref;

class AnimationModule;
class EnemyProximityDetectionModule;
class HitpointsModule;
enum class AnimationType;
enum class DamageResult;
struct AnimationPair;
struct ElementAttack;

/// What shows an element, as far as the element itself has a say in that: an AnimationModule.
class IShowsElement {
public:
    virtual void PlayAnimation(AnimationType type, bool loop = false, float speed = 1) = 0;
    virtual void PlayAnimation(const AnimationPair& pair, bool loop = false, float speed = 1) = 0;

protected:
    virtual ~IShowsElement() = default;
};

/// What makes an element mortal: a HitpointsModule.
class ITakesDamage {
public:
    /// Otherwise nothing can hurt it now.
    virtual bool CanBeHurt() const = 0;
    /// It has none left.
    virtual bool IsDepleted() = 0;
    /// Says in the attack whom it hit.
    virtual DamageResult Damage(ElementAttack& attack) = 0;

protected:
    virtual ~ITakesDamage() = default;
};

/// The modules for which everybody asks an element. Each enters itself here, in ElementModule::Introduce.
struct ElementModules {
    Ref<AnimationModule> animation;
    Ref<HitpointsModule> hitpoints;
    Ref<EnemyProximityDetectionModule> proximity;

    Ref<IShowsElement> look;
    Ref<ITakesDamage> life;
};

}  // namespace quib
