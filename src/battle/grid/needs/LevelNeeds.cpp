/*
 * Asks the battle's elements that implement IHasNeeds what they lack and gathers the answers as
 * text. FindProblems sets `asked` before each ReportNeeds call, and Require puts it in front of
 * the message. The list is emptied as it is returned.
 */
#include "battle/grid/needs/LevelNeeds.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "engine/objects/Object.h"

namespace quib {

// Needs an element with a main cell; both callers check that first.
static std::string LetterAndName(const GridBlueprint& blueprint, const CellElement& element) {
    return std::string("\"") + blueprint.LetterAt(element.MainCell()->coords) + "\", " +
           element.Owner().Name();
}

std::string LevelNeeds::PlaceOf(const CellElement& element) {
    const Grid* grid = element.CurrentGrid();
    if (!grid || !grid->blueprint || !element.MainCell()) return element.Owner().Name();
    return grid->blueprint->sourceLocation + ": " + LetterAndName(*grid->blueprint, element);
}

std::vector<std::string> LevelNeeds::FindProblems(const GridBlueprint& blueprint) {
    for (const Ref<CellElement>& element : ToPooledList(Battle().AllElements())) {
        const auto* needy = dynamic_cast<const IHasNeeds*>(element.Get());
        if (!needy || !element->MainCell()) continue;
        asked = LetterAndName(blueprint, *element);
        needy->ReportNeeds(*this);
    }
    return std::exchange(lacks, {});
}

void LevelNeeds::Require(bool isSo, std::string_view otherwise) {
    const std::string lack = asked + ": " + std::string(otherwise);
    // Two lamps with the same letter, name and lack give one line, since equal texts are added
    // once.
    if (!isSo && std::ranges::find(lacks, lack) == lacks.end()) lacks.push_back(lack);
}

}  // namespace quib
