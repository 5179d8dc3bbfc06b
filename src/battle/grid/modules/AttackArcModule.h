#pragma once

#include "battle/grid/field/ElementModule.h"
#include "battle/grid/view/CellMark.h"
#include "presentation/effects/ArcLine.h"

namespace quib {

/// Draws an arc from the element to the cell that it will attack from afar, until its attack marks go.
class AttackArcModule : public ElementModule {
public:
    void ShowArc(const Cell& target);
    void HideArc();

    Ref<ArcLine> arc;  // a template
    // How far its ends are above the middle of the cells, up on the screen.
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
