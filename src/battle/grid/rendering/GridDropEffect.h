#pragma once

#include "battle/grid/field/Cell.h"
#include "battle/grid/rendering/DropFlight.h"
#include "presentation/effects/Arc.h"

namespace quib {

/// Is thrown from one cell to another, and can turn into an element there, even if the cell is occupied. For
/// elements that need a free cell use CE_instantiate_element.
///
///     auto* drop = grid.InstantiateInCell(*dropTemplate, from.coords).Get<GridDropEffect>();
///     drop->DoEffect(to);
class GridDropEffect : public DropFlight {
public:
    /// Starts at the object's current position.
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
