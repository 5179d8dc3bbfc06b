#pragma once

#include "battle/grid/field/Cell.h"
#include "battle/grid/rendering/DropFlight.h"
#include "presentation/effects/Arc.h"

namespace quib {

/// Is thrown from one cell into another, and can become an element there, whoever stands in it. What needs
/// room comes with a CE_instantiate_element instead.
///
///     auto* drop = grid.InstantiateInCell(*dropTemplate, from.coords).Get<GridDropEffect>();
///     drop->DoEffect(to);
class GridDropEffect : public DropFlight {
public:
    /// From where its object is now.
    void DoEffect(Cell& target);

    float arcHeight = 1;
    Ref<CellElement> dropAtEnd;  // a template

protected:
    void TakeOff() override;
    void MoveTo(float share) override;
    void Arrive() override;

private:
    Ref<Cell> target;
    Arc arc;

    BOOST_DESCRIBE_CLASS(GridDropEffect, (DropFlight), (arcHeight, dropAtEnd), (), ())
};

}  // namespace quib
