#include "battle/grid/needs/LevelNeeds.h"

#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "engine/objects/Object.h"

namespace quib {

std::vector<std::string> LevelNeeds::AskAll(const GridBlueprint& blueprint) {
    for (const Ref<CellElement>& element : ToPooledList(Battle().AllElements())) {
        const auto* needy = dynamic_cast<const IHasNeeds*>(element.Get());
        if (!needy || !element->MainCell()) continue;
        const char letter = blueprint.LetterAt(element->MainCell()->coords);
        asked = std::string("\"") + letter + "\", " + element->Owner().Name();
        needy->TellNeeds(*this);
    }
    return std::exchange(lacks, {});
}

void LevelNeeds::That(bool isSo, std::string_view otherwise) {
    const std::string lack = asked + ": " + std::string(otherwise);
    if (!isSo && std::ranges::find(lacks, lack) == lacks.end()) lacks.push_back(lack);
}

}  // namespace quib
