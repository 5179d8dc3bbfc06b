#pragma once

#include <vector>

#include "battle/grid/elements/CellElement.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// Somebody is going to hit the element: its cell carries the mark of an attack. The sign has the attacker's
/// colour, or those of two.
class UIElementTarget : public UIAboveHeadElement {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void CellChanged(Cell* oldCell, std::span<const Ref<Cell>> oldAdditionalCells, CellElement&);
    void Attach();
    void Detach();
    void Marked(CellMark& mark, bool added);
    bool Counts(const CellMark& mark) const;
    void Update();
    Color ColorOf(const CellMark& mark) const;

    Color quibColor, guestColor;                         // monsters have that of their marks
    DamageType damageType = DamageType::Regular;         // none: of any kind
    DamageType excludeDamageType = DamageType::Regular;  // likewise: without exception
    Ref<Object> singleContainer, doubleContainer;
    Ref<Object> singleChangeColor, doubleChangeColor1, doubleChangeColor2;

    Ref<CellElement> element;
    Subscriptions cells;
    std::vector<Ref<CellMark>> marks;

    BOOST_DESCRIBE_CLASS(UIElementTarget, (UIAboveHeadElement), (), (),
                         (quibColor, guestColor, damageType, excludeDamageType, singleContainer, doubleContainer, singleChangeColor,
                          doubleChangeColor1, doubleChangeColor2))
};

}  // namespace quib
