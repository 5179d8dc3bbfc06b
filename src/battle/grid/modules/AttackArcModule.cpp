/*
 * Keeps one arc object, made by the first ShowArc and afterwards only moved, shown or hidden.
 * `isShown` holds whether an arc is wanted, and OnFrame turns that into visibility.
 */
#include "battle/grid/modules/AttackArcModule.h"

#include "battle/grid/field/Grid.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(AttackArcModule)

void AttackArcModule::OnModuleEnable() {
    WhileEnabled(Element()->OnClearMarks, &AttackArcModule::ClearMarks);
}

void AttackArcModule::OnFrame() {
    // A cancelled attack hides the arc but leaves `isShown` set, so the arc returns if the attack
    // is no longer cancelled.
    if (instance && isShown) instance->Owner().SetActive(!Element()->marks.IsAttackCancelled());
}

void AttackArcModule::OnDestroyed() {
    if (instance) instance->Owner().Destroy();
}

void AttackArcModule::ShowArc(const Cell& target) {
    if (!Element()->MainCell()) return;
    const Grid& grid = target.HomeGrid();
    // The cell {0, 0} doesn't matter, because both ends get world positions below.
    if (!instance) instance = target.HomeGrid().InstantiateInCell(arc->Owner(), {0, 0}).Get<ArcLine>();
    instance->Owner().SetActive(true);
    isShown = true;
    auto place = [&](const Ref<Object>& end, const Cell& cell, float offset) {
        end->transform.SetWorldPosition(grid.WorldPointForCell(cell) + glm::vec3(0, 0, offset));
    };
    place(instance->start, *Element()->MainCell(), attackerArcOffset);
    place(instance->end, target, targetArcOffset);
}

void AttackArcModule::HideArc() {
    isShown = false;
    if (instance) instance->Owner().SetActive(false);
}

void AttackArcModule::ClearMarks(MarkTag tag) {
    if (tag == MarkTag::None || tag == MarkTag::Attack) HideArc();
}

}  // namespace quib
