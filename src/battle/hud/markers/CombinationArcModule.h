#pragma once

#include "battle/grid/ActionPatternType.h"
#include "battle/grid/field/ElementModule.h"
#include "engine/drawing/Gradient.h"
#include "presentation/effects/ArcLine.h"

namespace quib {

class PlayerElement;

/// Draws an arc between the two heroes while they could attack together and the player has chosen that they
/// don't. It is a module of the heroes.
class CombinationArcModule : public ElementModule {
public:
    void CheckArc();
    void ShowArc(ActionPatternType type, PlayerElement& start, PlayerElement& end);
    void HideArc();

    Ref<ArcLine> arc;                                    // a template
    Gradient frontGradient, backGradient, sideGradient;  // by where the one who leads stands
    float combinationArcOffset = 0;  // of the end at this hero from the middle of his cell, up on the screen
    float uiExtraOffset = 0;         // more if there are signs above his head

protected:
    void OnModuleEnable() override;
    void OnModuleDisable() override;

private:
    void PossibleCombinationsChanged(ActionPatternMask) { CheckArc(); }
    void CombinationChanged(ActionPatternType) { CheckArc(); }
    void Place(const Ref<Object>& end, PlayerElement& hero) const;

    Ref<ArcLine> instance;

    BOOST_DESCRIBE_CLASS(CombinationArcModule, (ElementModule),
                         (arc, frontGradient, backGradient, sideGradient, combinationArcOffset,
                          uiExtraOffset),
                         (), ())
};

}  // namespace quib
