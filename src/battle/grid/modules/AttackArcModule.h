#pragma once

#include "battle/grid/field/ElementModule.h"
#include "battle/grid/view/CellMark.h"
#include "presentation/effects/ArcLine.h"

namespace quib {

/// Draws an arc from the element to the target cell of its planned ranged attack, until its marks go.
class AttackArcModule : public ElementModule {
public:
    void ShowArc(const Cell& target);
    void HideArc();

    Ref<ArcLine> arc;  // a template
    // How far the ends are above the middle of their cells on the screen.
    float attackerArcOffset = 0;
    float targetArcOffset = 0;

protected:
    void OnModuleEnable() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void ClearMarks(MarkTag tag);

    Ref<ArcLine> instance;
    bool isShown = false;

    BOOST_DESCRIBE_CLASS(AttackArcModule, (ElementModule), (arc, attackerArcOffset, targetArcOffset), (), ())
};

}  // namespace quib
