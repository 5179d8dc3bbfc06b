#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// Somebody is going to hit the element: the cell where it will stand carries the mark of an attack, and the
/// attack will reach it, or what the heroes shove does. The sign has the attacker's colour, or those of two.
/// One that is only pushed, without harm, has another sign.
class UIElementTarget : public UIAboveHeadElement {
protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override { SetShouldBeVisible(false); }

private:
    bool Counts(const CellMark& mark) const;
    bool MayBeHurtUnmarked() const;
    bool IsOnlyPushed() const;
    void ShowColors(const CellMark* last, const CellMark* other);
    Color ColorOf(const CellMark& mark) const;

    Color quibColor, guestColor, dangerColor;            // by attacker
    DamageType damageType = DamageType::Regular;         // none: of any kind
    DamageType excludeDamageType = DamageType::Regular;  // likewise: without exception
    Ref<Object> singleContainer, doubleContainer, pushContainer;
    Ref<Object> singleChangeColor, doubleChangeColor1, doubleChangeColor2;

    Ref<CellElement> element;

    BOOST_DESCRIBE_CLASS(UIElementTarget, (UIAboveHeadElement), (), (),
                         (quibColor, guestColor, dangerColor, damageType, excludeDamageType, singleContainer,
                          doubleContainer, singleChangeColor, doubleChangeColor1, doubleChangeColor2,
                          pushContainer))
};

}  // namespace quib
