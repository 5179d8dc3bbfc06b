#include "battle/elements/LevelCheck.h"

#include <algorithm>

#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveFinalElement.h"
#include "battle/elements/props/ChestElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "battle/grid/signals/WinReceiver.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/UnlockableItem.h"

namespace quib {

REGISTER_COMPONENT(LevelCheck)

void LevelCheck::OnEnabled() {
    WhileEnabled(Battle().OnPhaseChanged, &LevelCheck::PhaseChanged);
}

void LevelCheck::PhaseChanged(Phase, Phase to) {
    const Grid* grid = Battle().CurrentGrid();
    if (to != Phase::LevelStart || !grid || !grid->blueprint) return;
    for (const std::string& mistake : FindMistakes(*grid))
        LogWarning("{0}: {1}", grid->blueprint->writtenAt, mistake);
}

template <class T, class Condition>
static bool IsThere(Condition condition) {
    return std::ranges::any_of(Battle().AllElements(), [&](const Ref<CellElement>& element) {
        const auto* found = dynamic_cast<const T*>(element.Get());
        return found && condition(*found);
    });
}

/// What the record of the level promises.
static void CheckRecord(const BattleLevel& level, std::vector<std::string>& mistakes) {
    for (const std::string& quest : level.objectives)
        if (!quest.empty() &&
            !IsThere<ObjectiveElement>([&](const ObjectiveElement& one) { return one.identifier == quest; }))
            mistakes.push_back("no objective has the identifier \"" + quest + "\" of its side quest");
    const bool hasChest = IsThere<ChestElement>([](const ChestElement&) { return true; });
    if (level.chestItem && !hasChest) mistakes.push_back("it has no chest for what can be found in it");
    if (!level.chestItem && hasChest) mistakes.push_back("there is nothing in its chest");
}

static bool CanBeWon() {
    return WinReceiver::Current().HasSenders() || Battleground::Current().Boss() ||
           IsThere<ObjectiveFinalElement>([](const ObjectiveFinalElement&) { return true; });
}

std::vector<std::string> LevelCheck::FindMistakes(const Grid& grid) {
    const GridBlueprint& blueprint = *grid.blueprint;
    std::vector<std::string> mistakes = LevelNeeds().AskAll(blueprint);
    for (const auto& [letter, configuration] : blueprint.legend)
        if (std::ranges::none_of(blueprint.field, [&](const std::string& row) {
                return row.find(letter) != std::string::npos;
            }))
            mistakes.push_back("\"" + letter + "\" is in the legend, but nowhere in the drawing");
    const BattleLevel* level = Battleground::Current().Level();
    if (level && !level->chapter) return mistakes;  // a mere field, to fight on
    if (level) CheckRecord(*level, mistakes);
    if (!CanBeWon())
        mistakes.push_back("it can't be won: it has no final objective, nor is a death linked to the level");
    return mistakes;
}

}  // namespace quib
