/*
 * Hands out copies of a sign row on demand, to elements for which harm is predicted and to those
 * that escape the heroes' combination. Both paths end in GiveRow, and nothing here takes a row
 * away again.
 */
#include "battle/hud/markers/HazardSigns.h"

#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/CellElement.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(HazardSigns)

void HazardSigns::OnEnabled() {
    if (auto* foresight = Get<Foresight>()) WhileEnabled(foresight->OnHarmPredicted, &HazardSigns::GiveRow);
    WhileEnabled(HeroBattle::Current().heroes.OnAttacksMarked, &HazardSigns::AttacksMarked);
}

void HazardSigns::AttacksMarked() {
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (element && HeroBattle::Current().heroes.EscapesCombo(*element)) GiveRow(*element);
}

void HazardSigns::GiveRow(CellElement& element) {
    // Predictions and scans may name the same element many times; it gets a row only if it has
    // none among its children.
    if (!element.Owner().GetInChildren<UIAboveHead>(Include::All)) Copy(*row, &element.Owner());
}

}  // namespace quib
