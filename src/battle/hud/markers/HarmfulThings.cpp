/*
 * Copies the row template onto elements that need a sign. They are reported in two ways: by the
 * Foresight on the same object, if there is one, and by a scan of the battle's elements whenever
 * attacks are marked.
 */
#include "battle/hud/markers/HarmfulThings.h"

#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/CellElement.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(HarmfulThings)

void HarmfulThings::OnEnabled() {
    if (auto* foresight = Get<Foresight>()) WhileEnabled(foresight->OnHarmForetold, &HarmfulThings::GiveRow);
    WhileEnabled(HeroBattle::Current().heroes.OnAttacksMarked, &HarmfulThings::AttacksMarked);
}

void HarmfulThings::AttacksMarked() {
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (element && HeroBattle::Current().heroes.GetsAway(*element)) GiveRow(*element);
}

void HarmfulThings::GiveRow(CellElement& element) {
    // An existing UIAboveHead prevents a second row, so repeated reports do no harm.
    if (!element.Owner().GetInChildren<UIAboveHead>(Include::All)) Copy(*row, &element.Owner());
}

}  // namespace quib
