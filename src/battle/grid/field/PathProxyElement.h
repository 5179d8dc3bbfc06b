#pragma once

#include "battle/grid/field/CellElement.h"

namespace quib {

/// Stands where another element intends to go, while all of them plan their paths. These then lead around
/// that place, and through where the element still is.
///
///     target.AddElement(PathProxyElement::CreateFor(monster));
class PathProxyElement : public CellElement {
public:
    static PathProxyElement& CreateFor(CellElement& source);

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;

    /// Called automatically when the other element leaves the grid.
    void RemoveProxy();

protected:
    void OnDisabled() override;

private:
    void ForgetPrincipal();

    Ref<CellElement> principal;

    BOOST_DESCRIBE_CLASS(PathProxyElement, (CellElement), (), (), ())
};

}  // namespace quib
