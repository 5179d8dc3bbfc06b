#pragma once

#include <array>
#include <vector>

#include "battle/enemies/drops/PowerOrbs.h"
#include "battle/grid/hitpoints/RecordedDeath.h"
#include "battle/grid/rendering/DropEffect.h"
#include "engine/objects/Component.h"

namespace quib {

class ITargetProvider;

/// Rewards the heroes for each monster that dies: health and steps fly to their counters, and power falls
/// onto a cell nearby. Sits on the same object as the Battleground.
///
/// Monsters killed by the same attack of the heroes count together, and that pays more.
///
/// Everything arrives before monsters strike and before the player plans again. Otherwise chance would decide
/// whether a heart mends a wound or falls into a full bed.
class MonsterDropManager : public Component {
public:
    /// Null outside of battles.
    static MonsterDropManager* Main();

    enum class TargetType { None = 0, Health = 1, Movement = 2, Power = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(TargetType, None, Health, Movement, Power)
    /// Replaces the last provider of this type. Throws for `None`.
    void RegisterProvider(TargetType type, ITargetProvider& provider);
    void RemoveProvider(ITargetProvider& provider);
    /// Null while the counter isn't shown.
    ITargetProvider* HealthTarget() const { return Provider(TargetType::Health); }
    ITargetProvider* MovementTarget() const { return Provider(TargetType::Movement); }
    ITargetProvider* PowerTarget() const { return Provider(TargetType::Power); }

    struct DropConfig {
        int minKills = 0;  // in the same attack
        Gradient color{};
        float width = 0;      // of the trail
        int healthBonus = 0;  // split between them

        BOOST_DESCRIBE_CLASS(DropConfig, (), (minKills, color, width, healthBonus), (), ())
    };
    /// Whether the last monster that died had health for the heroes.
    bool HealThisTurn() const { return healThisTurn; }
    /// Sends power that a hero has picked up to its counter. Empty if that isn't shown.
    RoutineHandle ThrowPower(const Ref<DropEffect>& original, const Cell& from);

    Ref<DropEffect> healthDrop, movementDrop;
    float movementDropStagger = 0.2f;   // seconds
    std::vector<DropConfig> killBonus;  // the last one reached counts; below the first one nothing drops
    DropConfig combolessKill;           // for a monster that dies alone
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
    bool healThisTurn = false;

    BOOST_DESCRIBE_CLASS(MonsterDropManager, (Component),
                         (healthDrop, movementDrop, movementDropStagger, killBonus, combolessKill,
                          maxExtraSteps, orbs),
                         (), ())
};

}  // namespace quib
