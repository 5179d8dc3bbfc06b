/*
 * Waits for elements to enter the grid and gives a hero one copy of each template, hung under the
 * owner of his grid and tied to him.
 */
#include "battle/hud/markers/PlanDisplays.h"

#include <algorithm>

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/hud/markers/UIPlayerPathLine.h"
#include "battle/hud/markers/UIPlayerSelection.h"
#include "engine/data/Describe.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(PlanDisplays)

void PlanDisplays::OnEnabled() {
    WhileEnabled(Battle().OnElementAddedToGrid, &PlanDisplays::ElementEntered);
}

template <class Display>
static void ShowFor(PlayerElement& hero, const Ref<Object>& original) {
    if (!original) return;
    Copy(*original, [&](Object& copy) {
        copy.SetParent(&hero.CurrentGrid()->Owner());
        copy.Get<Display>()->SetPlayer(hero);
    });
}

void PlanDisplays::ElementEntered(CellElement& element) {
    auto* hero = dynamic_cast<PlayerElement*>(&element);
    // References to heroes that are gone are dropped first, so the list holds living ones when it
    // is searched.
    std::erase_if(heroes, [](const Ref<CellElement>& one) { return !one; });
    // A hero who enters again is found in the list and gets no second set.
    if (!hero || std::ranges::count(heroes, &element)) return;
    heroes.push_back(hero);
    ShowFor<UIPlayerSelection>(*hero, selection);
    ShowFor<UIPlayerPathLine>(*hero, path);
}

}  // namespace quib
