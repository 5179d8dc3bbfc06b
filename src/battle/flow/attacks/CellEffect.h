#pragma once

#include "battle/flow/attacks/AttackCell.h"

namespace quib {

/// What an attack does in one cell of its pattern. Each kind is an asset of its own:
///
///     class Frost : public CellEffect {
///         void MarkEffect(AttackCell& cell) override { cell.AddMark(cell.coords, damage, type); }
///         Routine DoEffect(std::shared_ptr<AttackCell> cell) override;
///     };
///     REGISTER_ASSET(Frost)
///
/// It is shared by all who use it, so what belongs to one use is in the AttackCell. StandardAttack is a short
/// one, DirectionalAttack one that remembers something.
class CellEffect : public Asset {
public:
    using Outcome = AttackCell::Outcome;

    virtual std::shared_ptr<AttackCell> MakeCell() const { return std::make_shared<AttackCell>(); }

    /// Paints what it will hit.
    virtual void MarkEffect(AttackCell& cell) = 0;
    /// Asked just before the attack.
    virtual Outcome CheckEffect(AttackCell&) { return Outcome::AlwaysExecute; }
    /// Carries it out. The attack waits for it; none if there is nothing to wait for. One that takes its time
    /// does nothing until it is awaited, after those that don't.
    virtual Routine DoEffect(std::shared_ptr<AttackCell> cell) = 0;

    /// Its hits can be put together with those of other cells.
    virtual bool SupportsCollectedDamage() const { return false; }

    Blocking blockedBy = Blocking::None;

private:
    BOOST_DESCRIBE_CLASS(CellEffect, (Asset), (blockedBy), (), ())
};

/// An effect with a kind of AttackCell of its own. It overrides the functions that take that.
template <class OwnCell>
class CellEffectOf : public CellEffect {
public:
    std::shared_ptr<AttackCell> MakeCell() const final { return std::make_shared<OwnCell>(); }

    void MarkEffect(AttackCell& cell) final { Mark(static_cast<OwnCell&>(cell)); }
    Outcome CheckEffect(AttackCell& cell) final { return CheckCell(static_cast<OwnCell&>(cell)); }
    Routine DoEffect(std::shared_ptr<AttackCell> cell) final {
        return Do(std::static_pointer_cast<OwnCell>(cell));
    }

protected:
    virtual void Mark(OwnCell& cell) = 0;
    virtual Outcome CheckCell(OwnCell&) { return Outcome::AlwaysExecute; }
    virtual Routine Do(std::shared_ptr<OwnCell> cell) = 0;

private:
    BOOST_DESCRIBE_CLASS(CellEffectOf, (CellEffect), (), (), ())
};

}  // namespace quib
