#pragma once

#include <vector>

#include "battle/grid/field/CellElement.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace engine {
class Sprite;
}

namespace quib {

/// Shown when somebody is going to hit the element: an attack marks the cell where it will stand, and will
/// reach it, or something the heroes shove hits it. The sign has the colour of the attacker, or of two;
/// an attacker who can't hurt it is left out if the other can.
/// Elements that are only pushed, without harm, get another sign, and the pictures change for those who will
/// be beaten.
class UIElementTarget : public UIAboveHeadElement {
protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override { SetShouldBeVisible(false); }

private:
    bool Counts(const CellMark& mark) const;
    bool MayBeHurtUnmarked() const;
    bool IsOnlyPushed() const;
    bool IsBeaten() const;
    /// Only while the player plans. Then they stay until the blow has fallen.
    void ChoosePictures();
    void ShowColors(const CellMark* last, const CellMark* other);
    Color ColorOf(const CellMark& mark) const;

    Color quibColor, guestColor, dangerColor;            // by attacker
    DamageType damageType = DamageType::Regular;         // Regular: of any kind
    DamageType excludeDamageType = DamageType::Regular;  // Regular: no exception
    Ref<Object> singleContainer, doubleContainer, pushContainer;
    Ref<Object> singleChangeColor, doubleChangeColor1, doubleChangeColor2;
    std::vector<Ref<Sprite>> hitPictures, beatenPictures;  // for these three

    Ref<CellElement> element;

    BOOST_DESCRIBE_CLASS(UIElementTarget, (UIAboveHeadElement), (), (),
                         (quibColor, guestColor, dangerColor, damageType, excludeDamageType, singleContainer,
                          doubleContainer, singleChangeColor, doubleChangeColor1, doubleChangeColor2,
                          pushContainer, hitPictures, beatenPictures))
};

}  // namespace quib
