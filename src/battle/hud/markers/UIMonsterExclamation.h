#pragma once

#include <vector>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/sleep/AlertMark.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// Shown if the heroes' plans will wake this monster, or if a mine has noticed them. As soon as the turn is
/// predicted, the prediction decides, and not only where the heroes will stand. An element with the sign of a
/// blow doesn't get this one. The arrows point at the heroes whom the monster notices.
class UIMonsterExclamation : public UIAboveHeadElement, public AlertMark {
public:
    void SetShouldBeVisible(bool value) override;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    unsigned WhoWakesIt() const;

    std::vector<Ref<Object>> arrows;  // one for each hero

    Ref<CellElement> element;
    Ref<const UIAboveHeadElement> blow;  // the sign of a blow
    bool isWanted = false;

    BOOST_DESCRIBE_CLASS(UIMonsterExclamation, (UIAboveHeadElement), (), (), (arrows))
};

}  // namespace quib
