#pragma once

#include "battle/grid/field/CellElement.h"

namespace quib {

/// Stands where another element intends to go, while all decide on their ways: these then lead around there,
/// and through where that element still is.
///
///     target.AddElement(PathProxyElement::CreateFor(monster));
class PathProxyElement : public CellElement {
public:
    static PathProxyElement& CreateFor(CellElement& source);

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;

    /// It goes by itself when the other one leaves the grid.
    void RemoveProxy();

protected:
    void OnDisabled() override;

private:
    void ForgetPrincipal();

    Ref<CellElement> principal;

    BOOST_DESCRIBE_CLASS(PathProxyElement, (CellElement), (), (), ())
};

}  // namespace quib
