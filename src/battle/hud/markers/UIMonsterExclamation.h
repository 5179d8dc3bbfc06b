#pragma once

#include <vector>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/sleep/AlertMark.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// The heroes' plans will wake this monster, or a mine has noticed them. Once it is foreseen what they will
/// do, that decides, and not only where they will stand. An element with the sign of a blow needs no other.
/// It points at the heroes that the monster notices.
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
    Ref<const UIAboveHeadElement> blow;  // its sign
    bool isWanted = false;

    BOOST_DESCRIBE_CLASS(UIMonsterExclamation, (UIAboveHeadElement), (), (), (arrows))
};

}  // namespace quib
