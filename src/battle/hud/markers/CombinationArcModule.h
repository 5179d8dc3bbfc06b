#pragma once

#include "battle/grid/ActionPatternType.h"
#include "battle/grid/field/ElementModule.h"
#include "engine/drawing/Gradient.h"
#include "presentation/effects/ArcLine.h"

namespace engine {
class Sprite;
}

namespace quib {

class PlayerElement;

/// Draws an arc between the two heroes while they are planned to stand so that they attack together, so that
/// it surprises nobody. It is pale if the player has chosen that each attacks alone, or if together they
/// would hit nobody. Its sign beats as long as somebody gets away whom they would hit alone. It is a module
/// of Quib.
class CombinationArcModule : public ElementModule {
public:
    void CheckArc();
    void ShowArc(ActionPatternType type, PlayerElement& start, PlayerElement& end);
    void HideArc();

    Ref<ArcLine> arc;                                    // a template
    Gradient frontGradient, backGradient, sideGradient;  // by where the one who leads stands
    Gradient apartGradient;                              // if they could, but won't
    Ref<Sprite> inLineSign, besideSign, apartSign;       // on top of the arc
    float combinationArcOffset = 0;  // of the end at this hero from the middle of his cell, up on the screen
    float uiExtraOffset = 0;         // more if there are signs above his head

protected:
    void OnModuleEnable() override;
    void OnModuleDisable() override;
    /// Signs come and go above their heads.
    void OnFrame() override;

private:
    void PossibleCombinationsChanged(ActionPatternMask) { CheckArc(); }
    void Place(const Ref<Object>& end, PlayerElement* hero) const;

    Ref<ArcLine> instance;
    Ref<PlayerElement> startPlayer, endPlayer;

    BOOST_DESCRIBE_CLASS(CombinationArcModule, (ElementModule),
                         (arc, frontGradient, backGradient, sideGradient, apartGradient, inLineSign,
                          besideSign, apartSign, combinationArcOffset, uiExtraOffset),
                         (), ())
};

}  // namespace quib
