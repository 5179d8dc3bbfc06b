/*
 * Sends an idle monster back to its start cell and deactivates its proximity detection there. Use
 * plans the way, DoTurn checks for the arrival.
 */
#include "battle/enemies/behaviours/ReturnToStartBehaviour.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(ReturnToStartBehaviour)

bool ReturnToStartBehaviour::Use(EnemyElement& element, const EnemyProfile&, EnemyPatternContext& context) {
    Cell* start = element.StartCell();
    // With a wait of 3, it sets out once turnsWithoutBehaviour has reached 3.
    if (!start || element.MainCell() == start || element.turnsWithoutBehaviour < waitTurnsBeforeReturn)
        return false;
    const auto path = GridTraversal::FindPath(element, *element.MainCell(), start);
    if (path.empty()) return false;
    SetPath(context, path);
    return true;
}

Routine ReturnToStartBehaviour::DoTurn(Ref<EnemyElement> element, EnemyPatternContext) {
    // While it is still on the way, its detection stays as it is.
    if (element->MainCell() && element->MainCell() == element->StartCell() && element->Proximity())
        element->Proximity()->Deactivate();
    return {};
}

}  // namespace quib
