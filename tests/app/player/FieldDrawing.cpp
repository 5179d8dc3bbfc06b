#include "app/player/FieldDrawing.h"

#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveGraph.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"

namespace quib {

static bool IsSeen(const CellElement& element) {
    return !dynamic_cast<const DummyElement*>(&element) && !element.Is(ElementKind::PlayerGhost);
}

/// The first letter of the element's name, in lower case if it sleeps.
static char LetterFor(const Cell& cell) {
    char letter = cell.enabled ? '.' : ' ';
    for (const Ref<CellElement>& element : cell.Elements()) {
        if (!IsSeen(*element)) continue;
        letter = element->Owner().Name().front();
        const auto* sleep = element->Proximity();
        if (sleep && !sleep->IsAlerted()) letter = char(std::tolower(letter));
    }
    return letter;
}

std::string DrawField(const Battleground& battle) {
    const Grid& grid = *battle.CurrentGrid();
    std::string text;
    for (int y = grid.Size().y - 1; y >= 0; --y) {
        text += "  ";
        for (int x = 0; x < grid.Size().x; ++x)
            text += LetterFor(grid.CellAt({x, y}));
        text += "\n";
    }
    for (const Ref<CellElement>& element : battle.AllElements()) {
        if (!IsSeen(*element) || !element->Hitpoints()) continue;
        text += "  " + element->Owner().Name() + " " + element->MainCell()->Text() + " " +
                std::to_string(element->Hitpoints()->Hitpoints());
        if (auto* hero = dynamic_cast<PlayerElement*>(element.Get())) {
            text += " goes";
            for (const glm::ivec2 cell : hero->plan.PathCoords())
                text += " " + std::to_string(cell.x) + "x" + std::to_string(cell.y);
            const glm::ivec2 look = hero->GhostOrOwnDirection();
            text += ", looks " + std::to_string(look.x) + " " + std::to_string(look.y);
            if (hero->IsReadyToAttack()) text += ", strikes " + std::to_string(int(hero->PlannedAttack()));
        }
        text += "\n";
    }
    for (const Ref<ObjectiveElement>& objective : ObjectiveGraph::Current().CurrentObjectives())
        if (HasAny(objective->State(), ObjectiveState::Active))
            text += "  objective " + objective->description +
                    (HasAny(objective->State(), ObjectiveState::Reached) ? " reached\n" : "\n");
    return text;
}

}  // namespace quib
