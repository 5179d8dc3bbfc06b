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

/// How an element controls what it looks like. Implemented by AnimationModule.
class IShowsElement {
public:
    virtual void PlayAnimation(AnimationType type, bool loop = false, float speed = 1) = 0;
    virtual void PlayAnimation(const AnimationPair& pair, bool loop = false, float speed = 1) = 0;

protected:
    virtual ~IShowsElement() = default;
};

/// Makes an element mortal. Implemented by HitpointsModule.
class ITakesDamage {
public:
    /// False while nothing can hurt the element.
    virtual bool CanBeHurt() const = 0;
    /// Whether no hitpoints are left.
    virtual bool IsDepleted() = 0;
    /// Also fills in the target of the attack.
    virtual DamageResult Damage(ElementAttack& attack) = 0;

protected:
    virtual ~ITakesDamage() = default;
};

/// The modules that are looked up often. Each enters itself in ElementModule::RegisterIn.
struct ElementModules {
    Ref<AnimationModule> animation;
    Ref<HitpointsModule> hitpoints;
    Ref<EnemyProximityDetectionModule> proximity;

    Ref<IShowsElement> look;
    Ref<ITakesDamage> life;
};

}  // namespace quib
