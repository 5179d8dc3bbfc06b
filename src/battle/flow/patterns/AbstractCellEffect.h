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

/// What an attack does in one cell of its pattern. Each kind is an asset of its own:
///
///     class CE_frost : public AbstractCellEffect {
///         void MarkEffect(Context& context) override { context.AddMark(damage, damageType); }
///         Routine DoEffect(std::shared_ptr<Context> context) override;
///     };
///     REGISTER_ASSET(CE_frost)
///
/// It is shared by all who use it, so what belongs to one use is in the Context; a TypedCellEffect has one of
/// its own. CE_std_atck is a short example, CE_directional_atck one that remembers something.
class AbstractCellEffect : public Asset {
public:
    struct Context;
    struct DistanceContext;

    enum class EffectCheckResult {
        NeverExecute,         // it can't do anything here
        ExecuteIncidentally,  // it will do something if the attack happens, but not be the reason for it
        AlwaysExecute
    };

    virtual std::shared_ptr<Context> GetContext() const;

    /// Paints what it will hit.
    virtual void MarkEffect(Context& context) = 0;
    /// Asked just before the attack.
    virtual EffectCheckResult CheckEffect(Context&) { return EffectCheckResult::AlwaysExecute; }
    /// Carries it out. The attack waits for it; none if there is nothing to wait for. One that takes its time
    /// does nothing until it is awaited, after those that don't.
    virtual Routine DoEffect(std::shared_ptr<Context> context) = 0;

    /// Its hits can be put together with those of other cells.
    virtual bool SupportsCollectedDamage() const { return false; }

    /// How the grid shows that this much will hit a cell, also for those who strike without a pattern:
    ///
    ///     if (auto* look = AbstractCellEffect::AttackMarkForDamage(grid, damage, DamageType::Burn))
    ///         marks.MarkCell(cell, {*look->mark, MarkTag::Attack, look->color});
    ///
    /// None if it has no mark for that.
    static const AttackMark* AttackMarkForDamage(const Grid& grid, int damage, DamageType damageType);

    Blocking blockedBy = Blocking::None;

private:
    BOOST_DESCRIBE_CLASS(AbstractCellEffect, (Asset), (blockedBy), (), ())
};

}  // namespace quib
