/*
 * Looks for mistakes in a level as it starts and logs each as a warning with the place of its
 * blueprint. FindMistakes begins with the needs that the elements report, then compares the
 * drawing, the heroes, the objectives and the level's record with each other. The helpers append
 * to one shared list, so one mistake doesn't hide the next. They ask the running battle for its
 * elements, so the grid has to be the one being played.
 */
#include "battle/elements/check/LevelCheck.h"

#include <algorithm>

#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveFinalElement.h"
#include "battle/elements/props/ChestElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/elements/WinReceiver.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/needs/LevelNeeds.h"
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
    // Without a blueprint there is neither a drawing nor a legend to compare with.
    if (to != Phase::LevelStart || !grid || !grid->blueprint) return;
    for (const std::string& mistake : FindMistakes(*grid))
        LogWarning("{0}: {1}", grid->blueprint->sourceLocation, mistake);
}

// Tells whether an element of type T, or of a class derived from it, meets the condition. Elements
// of other types are passed over, and the search ends at the first match.
template <class T, class Condition>
static bool IsThere(Condition condition) {
    return std::ranges::any_of(Battle().AllElements(), [&](const Ref<CellElement>& element) {
        const auto* found = dynamic_cast<const T*>(element.Get());
        return found && condition(*found);
    });
}

/// Checks what the record of the level promises.
static void CheckRecord(const BattleLevel& level, std::vector<std::string>& mistakes) {
    // Empty entries are skipped: they name no quest that an objective would have to match.
    for (const std::string& quest : level.objectives)
        if (!quest.empty() &&
            !IsThere<ObjectiveElement>([&](const ObjectiveElement& one) { return one.identifier == quest; }))
            mistakes.push_back("no objective has the identifier \"" + quest + "\" of its side quest");
    // The chest and the item in the record must come together, so either one without the other is
    // a mistake.
    const bool hasChest = IsThere<ChestElement>([](const ChestElement&) { return true; });
    if (level.chestItem && !hasChest) mistakes.push_back("it has no chest for what can be found in it");
    if (!level.chestItem && hasChest) mistakes.push_back("there is nothing in its chest");
}

/// Quib and one guest, or one of them.
static void CheckHeroes(const GridBlueprint& blueprint, std::vector<std::string>& mistakes) {
    const HeroPair& heroes = Battleground::Current().heroes;
    if (heroes.All().empty()) mistakes.push_back("there is no hero in it");
    // Whoever stands on the grid but is neither of the pair is one too many. A hero without a cell
    // is passed over, as there are no coordinates to find his letter by.
    for (const Ref<PlayerElement>& hero : heroes.All())
        if (hero && hero->MainCell() && hero != heroes.Quib() && hero != heroes.Zendri())
            mistakes.push_back(std::string("\"") + blueprint.LetterAt(hero->MainCell()->coords) + "\", " +
                               hero->Owner().Name() + ": only Quib and one guest can play");
}

// Searches depth first along the links for ObjectiveSignal. An objective in known has either
// failed already or is still being searched, so it is not entered again, and a circle comes to an
// end. If A links to B, and B to A and the final one, the search from A skips A at B and then
// finds the end.
static bool LeadsToEnd(const ObjectiveElement& objective, std::vector<const ObjectiveElement*>& known) {
    known.push_back(&objective);
    return std::ranges::any_of(
        objective.ISignalSender<ObjectiveSignal>::recipients, [&](const auto& recipient) {
            const auto* next = dynamic_cast<const ObjectiveElement*>(recipient.Get());
            // What isn't an ObjectiveElement ends this way, and counts only if it is the final
            // one.
            if (!next) return dynamic_cast<const ObjectiveFinalElement*>(recipient.Get()) != nullptr;
            return std::ranges::find(known, next) == known.end() && LeadsToEnd(*next, known);
        });
}

/// There must be exactly one first objective, and a way from it to the end.
static void CheckObjectives(const GridBlueprint& blueprint, std::vector<std::string>& mistakes) {
    const auto objectives = Battle().AllOf<ObjectiveElement>();
    std::string first;
    std::vector<const ObjectiveElement*> known;
    bool hasWay = false;
    for (const Ref<ObjectiveElement>& one : objectives) {
        // A first objective is one on the grid to which no other sends an ObjectiveSignal.
        if (!one->MainCell() || LevelNeeds::HasSender<ObjectiveSignal>(*one)) continue;
        // One letter for each first objective, so the length is also their number: "AC" means two.
        first += blueprint.LetterAt(one->MainCell()->coords);
        hasWay |= LeadsToEnd(*one, known);
    }
    // A level may do without objectives; CanBeWon looks at the other ways to win.
    if (objectives.empty()) return;
    if (first.empty())
        mistakes.push_back("its objectives lead round in a circle: none of them is the first one");
    else if (first.size() > 1)
        mistakes.push_back("\"" + first +
                           "\": only one objective can be the first one. If several begin together, "
                           "link them from a hidden one");
    else if (!hasWay && IsThere<ObjectiveFinalElement>([](const auto&) { return true; }))
        mistakes.push_back("no way leads from \"" + first + "\", the first objective, to the final one");
}

// One of three is enough: something linked to the WinReceiver, a boss, or a final objective.
static bool CanBeWon() {
    return WinReceiver::Current().HasSenders() || Battleground::Current().Boss() ||
           IsThere<ObjectiveFinalElement>([](const ObjectiveFinalElement&) { return true; });
}

// The grid must have a blueprint, as PhaseChanged makes sure.
std::vector<std::string> LevelCheck::FindMistakes(const Grid& grid) {
    const GridBlueprint& blueprint = *grid.blueprint;
    std::vector<std::string> mistakes = LevelNeeds().FindProblems(blueprint);
    // A letter of the legend counts as used if at least one row of the drawing contains it.
    for (const auto& [letter, configuration] : blueprint.legend)
        if (std::ranges::none_of(blueprint.field, [&](const std::string& row) {
                return row.find(letter) != std::string::npos;
            }))
            mistakes.push_back("\"" + letter + "\" is in the legend, but nowhere in the drawing");
    CheckHeroes(blueprint, mistakes);
    CheckObjectives(blueprint, mistakes);
    const BattleLevel* level = Battleground::Current().Level();
    // The record is compared only for a level that belongs to a chapter.
    if (level && level->chapter) CheckRecord(*level, mistakes);
    if (!CanBeWon())
        mistakes.push_back("it can't be won: it has no final objective, nor is a death linked to the level");
    return mistakes;
}

}  // namespace quib
