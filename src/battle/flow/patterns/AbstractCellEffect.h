#pragma once

#include <memory>

#include "battle/grid/Blocking.h"
#include "battle/grid/attacks/DamageType.h"
#include "engine/data/Asset.h"
#include "engine/routines/Routine.h"

namespace quib {

struct AttackMark;
class Cell;
class Grid;

/// What an attack does in one cell of its pattern. Each kind is a class and an asset:
///
///     class CE_frost : public AbstractCellEffect {
///         void MarkEffect(Context& context) override { context.AddMark(damage, damageType); }
///         Routine DoEffect(std::shared_ptr<Context> context) override;
///     };
///     REGISTER_ASSET(CE_frost)
///
/// Effects are shared by all their users, so the data of a single use belongs in the Context. A
/// TypedCellEffect has a Context type of its own. CE_std_atck is a short example, CE_directional_atck one
/// that stores something.
class AbstractCellEffect : public Asset {
public:
    struct Context;
    struct DistanceContext;

    enum class EffectCheckResult {
        NeverExecute,         // it can't do anything here
        ExecuteIncidentally,  // it acts if the attack happens, but doesn't justify one
        AlwaysExecute
    };

    virtual std::shared_ptr<Context> GetContext() const;

    /// Marks the cells that it will hit.
    virtual void MarkEffect(Context& context) = 0;
    /// Called just before the attack.
    virtual EffectCheckResult CheckEffect(Context&) { return EffectCheckResult::AlwaysExecute; }
    /// Carries out the effect. The attack waits for the returned routine, or not at all if it is empty. A
    /// routine only starts when it is awaited, after the effects that need no time.
    virtual Routine DoEffect(std::shared_ptr<Context> context) = 0;

    /// Whether it works along a line, and whether it covers an area. Only describes the effect.
    virtual bool IsDirectional() const { return false; }
    virtual bool IsArea() const { return false; }
    /// Whether its hits can be combined with those of other cells.
    virtual bool SupportsCollectedDamage() const { return false; }

    /// The mark for a cell that will take this damage. Also for attackers without a pattern:
    ///
    ///     if (auto* look = AbstractCellEffect::AttackMarkForDamage(grid, damage, DamageType::Burn))
    ///         marks.MarkCell(cell, {*look->mark, MarkTag::Attack, look->color});
    ///
    /// Null if there is no such mark.
    static const AttackMark* AttackMarkForDamage(const Grid& grid, int damage, DamageType damageType);

    Blocking blockedBy = Blocking::None;

private:
    BOOST_DESCRIBE_CLASS(AbstractCellEffect, (Asset), (blockedBy), (), ())
};

}  // namespace quib
