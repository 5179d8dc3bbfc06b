#pragma once

#include <array>
#include <vector>

#include "battle/enemies/drops/PowerOrbs.h"
#include "battle/grid/hitpoints/RecordedDeath.h"
#include "battle/grid/rendering/DropEffect.h"
#include "engine/objects/Component.h"

namespace quib {

class ITargetProvider;

/// Gives the heroes something for each monster that dies: health and steps fly to their counters, and power
/// falls onto a cell nearby. It lies beside the battle.
///
/// Monsters that die in the same attack of the heroes have died together, and that pays more.
///
/// Everything has arrived before monsters strike and before the player plans again. Otherwise it would be
/// chance whether a heart mends a wound or falls into a full bed.
class MonsterDropManager : public Component {
public:
    /// None outside of battles.
    static MonsterDropManager* Main();

    enum class TargetType { None = 0, Health = 1, Movement = 2, Power = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(TargetType, None, Health, Movement, Power)
    /// In place of the last one for this. Throws for None.
    void RegisterProvider(TargetType type, ITargetProvider& provider);
    void RemoveProvider(ITargetProvider& provider);
    /// None while it isn't shown.
    ITargetProvider* HealthTarget() const { return Provider(TargetType::Health); }
    ITargetProvider* MovementTarget() const { return Provider(TargetType::Movement); }
    ITargetProvider* PowerTarget() const { return Provider(TargetType::Power); }

    struct DropConfig {
        int minKills = 0;  // together
        Gradient color{};
        float width = 0;      // of the trail
        int healthBonus = 0;  // shared by all of them

        BOOST_DESCRIBE_CLASS(DropConfig, (), (minKills, color, width, healthBonus), (), ())
    };
    /// What a hero has picked up flies to the counter of power. None if that isn't shown.
    RoutineHandle ThrowPower(const Ref<DropEffect>& original, const Cell& from);

    Ref<DropEffect> healthDrop, movementDrop;
    float movementDropStagger = 0.2f;   // seconds
    std::vector<DropConfig> killBonus;  // the last one that is reached counts; without one nothing drops
    DropConfig combolessKill;           // for one that dies alone
    int maxExtraSteps = 0;
    PowerOrbs orbs;

protected:
    void OnEnabled() override;

private:
    ITargetProvider* Provider(TargetType type) const { return providers[int(type)]; }
    bool MayDrop() const;
    void CollectDrops();
    void UnlockedDeath(const RecordedDeath& death);
    void PhaseChanged(Phase from, Phase to);
    Routine AwaitArrivals();
    void SpecialAttackCharged() { orbs.ResetAttackDropPool(); }

    void Apply(const RecordedDeath& death, const DropConfig& look, int healthBonus);
    RoutineHandle Throw(const Ref<DropEffect>& original, TargetType type, const Cell& from,
                        const DropConfig& look, float delay);
    Routine GiveHealth(RoutineHandle flight, int amount);
    Routine GiveStep(RoutineHandle flight);

    std::array<ITargetProvider*, 4> providers{};
    std::vector<RoutineHandle> arrivals;

    BOOST_DESCRIBE_CLASS(MonsterDropManager, (Component),
                         (healthDrop, movementDrop, movementDropStagger, killBonus, combolessKill,
                          maxExtraSteps, orbs),
                         (), ())
};

}  // namespace quib
