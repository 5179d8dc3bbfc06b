/*
 * Connects an element to its HitpointsContainer and shows what happens there. Damage and Heal go
 * to the container, whose events come back to ShowDamage and Deplete. If the death is locked,
 * Deplete may only show the element as dead; when the event is fired again, it starts
 * DeathCoroutine, which plays the death and destroys the object if destroyOnDeath is set.
 */
#include "battle/grid/hitpoints/HitpointsModule.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/basics/Random.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(HitpointsModule)
REGISTER_COMPONENT(RandomHitpointsModule)

static void PlaceEffect(const Ref<Object>& effect, Cell* cell) {
    if (effect && cell) cell->HomeGrid().InstantiateInCell(*effect, cell->coords);
}

// Made at the first call, which may come before the module is enabled. It gets its own numbers, so
// later changes to the module's fields don't reach it.
HitpointsContainer& HitpointsModule::Container() {
    if (!container) container = CreateContainer();
    return *container;
}

std::shared_ptr<HitpointsContainer> HitpointsModule::CreateContainer() {
    return CreateContainer(hitpoints);
}

/// Doesn't use Element(), which isn't set before this module is enabled.
std::shared_ptr<HitpointsContainer> HitpointsModule::CreateContainer(int hitpoints) {
    auto made = std::make_shared<HitpointsContainer>(hitpoints, maxHitpoints, Get<CellElement>());
    made->ignoresDeathLock = ignoreDeathLock;
    return made;
}

std::shared_ptr<HitpointsContainer> RandomHitpointsModule::CreateContainer() {
    // Rolled when the container is made. Container() keeps that one, so the result stays the same
    // between calls.
    return HitpointsModule::CreateContainer(World::Current().random.Range(0, 3) == 2 ? hitpoints1
                                                                                     : hitpoints2);
}

void HitpointsModule::OnModuleEnable() {
    WhileEnabled(Container().OnHitpointsChanged, &HitpointsModule::ShowDamage);
    WhileEnabled(Container().OnHitpointsDepleted, &HitpointsModule::Deplete);
}

DamageResult HitpointsModule::Damage(ElementAttack& attack) {
    if (!IsActiveAndEnabled()) return DamageResult::None;
    // Set before the container is damaged: ShowDamage compares it with its own element, and a
    // group's container takes it as the one that died.
    attack.target = Element();
    const DamageResult result = Container().Damage(attack);
    // Reported after the container has fired its events, so the element may already be dead.
    // Probes aren't reported.
    if (GridBattle* battle = GridBattle::Main(); battle && !attack.isProbe)
        battle->OnAttackTaken(attack, result);
    return result;
}

DamageResult HitpointsModule::Heal(int amount) {
    return IsActiveAndEnabled() ? Container().Heal(amount) : DamageResult::None;
}

/// If a group shares hitpoints, only the member that was hit shows it.
void HitpointsModule::ShowDamage(const HitpointsEventArgs& change) {
    // Healing arrives as negative damage and shows no effect.
    if (change.attack.damage > 0 && change.attack.target == Element())
        PlaceEffect(damageFX, Element()->MainCell());
}

void HitpointsModule::Deplete(const HitpointsDepletedEventArgs& depletion) {
    // Read before RemoveElement. The DeathCell must be known by then too, because DeathCoroutine
    // places its effect there.
    Cell* cell = Element()->MainCell();
    if (cell && !Element()->DeathCell()) Element()->SetDeathCell(cell);  // a group's hitpoints can't set it
    if (cell && destroyOnDeath) cell->RemoveElement(*Element());
    if (!depletion.deathLocked)
        Start(DeathCoroutine(), death);
    else if (DeathLock::Current().ShowDeathIdleDuringDeathLock())
        StayInDeathIdle();
}

/// Shows the element as dead at once, whatever it was doing.
void HitpointsModule::StayInDeathIdle() {
    auto* animation = Get<AnimationModule>();
    // Without a clip for it, the element keeps its present look until the replay.
    if (!animation || !animation->animations.deathIdle.IsSet()) return;
    animation->Freeze();
    animation->ChangeIdle(AnimationType::DeathIdle);
}

Routine HitpointsModule::DeathCoroutine() {
    PlaceEffect(deathFX, Element()->DeathCell());
    if (auto* animation = Get<AnimationModule>()) {
        animation->PlayAnimation(AnimationType::Death, true);
        co_await Wait::ForSeconds(animation->animations.death.Length());
        animation->Freeze();  // or the clip would loop and it would get up again
    } else {
        // Even without an animation the object isn't destroyed in the middle of the event that
        // reports its death.
        co_await NextFrame();
    }
    if (destroyOnDeath) DestroyWithWarning(Owner());
    // Fired even if destroyOnDeath is off and the object stays.
    OnDeathDestroy(*this);
}

}  // namespace quib
