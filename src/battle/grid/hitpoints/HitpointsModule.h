#pragma once

#include <memory>

#include "battle/grid/field/ElementModule.h"
#include "battle/grid/hitpoints/HitpointsContainer.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Gives an element hitpoints, and a death when they run out: it leaves its cell at once, and visibly dies as
/// soon as the DeathLock allows.
class HitpointsModule : public ElementModule, public ITakesDamage {
public:
    static constexpr int order = -10;  // its element leaves the cell before others are told of the death

    /// Created on first use, then always the same one.
    HitpointsContainer& Container();
    int Hitpoints() { return Container().Hitpoints(); }
    int MaxHitpoints() { return Container().MaxHitpoints(); }
    bool IsDepleted() override { return Hitpoints() <= 0; }

    void RegisterIn(ElementModules& modules) override {
        if (!modules.hitpoints) modules.life = modules.hitpoints = this;
    }

    // These do nothing while the module is disabled.

    bool CanBeHurt() const override { return IsActiveAndEnabled(); }
    DamageResult Damage(ElementAttack& attack) override;
    DamageResult Heal(int amount);

    /// The routine that shows the death, for code that waits for its end. Null before and after it.
    RoutineHandle Death() const { return death; }
    /// The death is over. The object still exists until the end of the frame.
    Multicast<HitpointsModule&> OnDeathDestroy;

    int hitpoints = 0;  // initial
    int maxHitpoints = 0;
    Ref<Object> damageFX;        // in the cell
    Ref<Object> deathFX;         // in the cell where it dies
    bool destroyOnDeath = true;  // and take it off its cell; otherwise that is up to others
    bool ignoreDeathLock = false;

protected:
    void OnModuleEnable() override;
    virtual std::shared_ptr<HitpointsContainer> CreateContainer();
    std::shared_ptr<HitpointsContainer> CreateContainer(int hitpoints);

private:
    void ShowDamage(const HitpointsEventArgs& change);
    void Deplete(const HitpointsDepletedEventArgs& depletion);
    void StayInDeathIdle();
    Routine DeathCoroutine();

    std::shared_ptr<HitpointsContainer> container;
    RoutineHandle death;

    BOOST_DESCRIBE_CLASS(HitpointsModule, (ElementModule),
                         (hitpoints, maxHitpoints, damageFX, deathFX, destroyOnDeath, ignoreDeathLock), (),
                         ())
};

/// Starts with `hitpoints1` one time in three, otherwise with `hitpoints2`.
class RandomHitpointsModule : public HitpointsModule {
public:
    int hitpoints1 = 0;
    int hitpoints2 = 0;

protected:
    std::shared_ptr<HitpointsContainer> CreateContainer() override;

private:
    BOOST_DESCRIBE_CLASS(RandomHitpointsModule, (HitpointsModule), (hitpoints1, hitpoints2), (), ())
};

}  // namespace quib
