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

/// Draws an arc between the heroes while their planned places would let them attack together, but the player
/// has chosen separate attacks. If they will attack together, only the sign on top of the arc shows, so that
/// it surprises nobody. It is pale if they would hit nobody, and beats as long as a monster gets away that
/// one of them would hit alone. A module of Quib.
class CombinationArcModule : public ElementModule {
public:
    void CheckArc();
    void ShowArc(ActionPatternType type, PlayerElement& start, PlayerElement& end);
    void HideArc();

    Ref<ArcLine> arc;                                    // a template
    Gradient frontGradient, backGradient, sideGradient;  // by where the leader stands
    Ref<Sprite> inLineSign, besideSign, apartSign;       // on top of the arc
    float combinationArcOffset = 0;  // from the middle of a hero's cell up to the end of the arc
    float uiExtraOffset = 0;         // added if there are signs above his head

protected:
    void OnModuleEnable() override;
    void OnModuleDisable() override;
    /// Follows the signs above their heads, which come and go.
    void OnFrame() override;

private:
    void PossibleCombinationsChanged(ActionPatternMask) { CheckArc(); }
    void Place(const Ref<Object>& end, PlayerElement* hero) const;

    Ref<ArcLine> instance;
    Ref<PlayerElement> startPlayer, endPlayer;

    BOOST_DESCRIBE_CLASS(CombinationArcModule, (ElementModule),
                         (arc, frontGradient, backGradient, sideGradient, inLineSign, besideSign, apartSign,
                          combinationArcOffset, uiExtraOffset),
                         (), ())
};

}  // namespace quib
