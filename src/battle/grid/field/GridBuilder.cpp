/*
 * Fills a grid from its blueprint in two passes: first each cell gets the elements its letter
 * stands for, then the links connect the signals of what was placed. The passes can't be swapped,
 * because links find senders and recipients in the list that placing builds up. Apart from a grid
 * without cells, which ends the work at once, a mistake is logged and costs only the cell, element
 * or link concerned.
 */
#include "battle/grid/field/GridBuilder.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/CellElementGroup.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/Holds.h"
#include "battle/grid/signals/SignalType.h"
#include "engine/fields/ComponentClass.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scene.h"

namespace quib {

void GridBuilder::Build() {
    if (grid.Size().x == 0 || grid.Size().y == 0) return LogMistake("field", "there are no cells");
    CheckLetters();
    ForEachCell([&](Cell& cell) { Fill(cell); });
    for (const GridBlueprint::SignalLink& link : blueprint.links)
        Link(link);
}

void GridBuilder::CheckLetters() {
    // Where char is signed, the bytes of a multi-byte UTF-8 character are negative, and each of
    // them would count as a cell of its own. Fill() logs nothing about such letters, since the
    // whole row is reported here.
    for (const std::string& row : blueprint.field)
        if (std::ranges::any_of(row, [](char letter) { return letter < 0; }))
            LogMistake("field",
                       "only plain letters and signs can stand for cells, unlike in \"" + row + "\"");
}

template <class Action>
void GridBuilder::ForEachCell(Action action) {
    // The top row of the drawing has the greatest y, so counting down gives the reading order.
    // Elements land in `drawn` in that order too, and links visit them in it.
    for (int y = grid.Size().y - 1; y >= 0; --y)
        for (int x = 0; x < grid.Size().x; ++x)
            action(grid.CellAt({x, y}));
}

void GridBuilder::Fill(Cell& cell) {
    const auto* configuration = blueprint.ConfigurationAt(cell.coords);
    const char letter = blueprint.LetterAt(cell.coords);
    // A legend entry that says no more than a dot is treated like a missing one, as it explains
    // nothing about its letter. Dot and space are exempt: an entry for the space that says nothing
    // else turns holes into empty cells.
    const bool isUnsaid = configuration && configuration->IsDefault() && letter != '.' && letter != ' ';
    if (!configuration || isUnsaid) {
        // Sets the flag and reads its old value in one go, so a letter that fills 20 cells is
        // logged for the first one only. The check for a positive letter also keeps the index
        // within the 128 flags.
        if (letter > 0 && !std::exchange(isUnknown[int(letter)], true))
            LogMistake(PlaceOf(cell), "the legend doesn't say what that is");
        return;
    }
    cell.enabled = configuration->cellEnabled;
    for (const LegendCopies::Kind& kind : copies.KindsOf(*configuration)) {
        try {
            if (kind.copy && IsElement(cell, *kind.copy)) Place(cell, kind, configuration->elementDirection);
        } catch (...) {  // a faulty element must not stop the others
            LogCurrentException(&blueprint, cell.Text());
        }
    }
}

static std::vector<const CellElement*> ElementsOn(const Object& object) {
    std::vector<const CellElement*> elements;
    for (const Component* component : object.Components())
        if (auto* element = dynamic_cast<const CellElement*>(component)) elements.push_back(element);
    return elements;
}

/// False if the template has no element to place. Logs that, and also templates with two elements.
bool GridBuilder::IsElement(const Cell& cell, const Tracked& templateOrGroup) {
    const auto* object = dynamic_cast<const Object*>(&templateOrGroup);
    const auto elements = object ? ElementsOn(*object) : std::vector<const CellElement*>();
    if (elements.size() == 1 || dynamic_cast<const CellElementGroup*>(&templateOrGroup)) return true;
    // Remembered by address, so the same template isn't logged again when it turns up in another
    // cell.
    if (std::ranges::find(misfits, &templateOrGroup) == misfits.end()) {
        misfits.push_back(&templateOrGroup);
        const std::string name = object ? object->Name() : "something in the legend";
        // Exactly one element has already returned above. What isn't empty here has at least two,
        // so both indexes exist.
        LogMistake(PlaceOf(cell), elements.empty() ? name + " is no element"
                                                   : name + " can't be a " + elements[0]->Class().name +
                                                         " and a " + elements[1]->Class().name + " at once");
    }
    // A template with two elements is logged but still gets placed; one without any is left out.
    return !elements.empty();
}

void GridBuilder::Place(Cell& cell, const LegendCopies::Kind& kind, glm::ivec2 direction) {
    CellElement* element = grid.InstantiateElementOrGroup(kind.copy.Get(), cell.coords);
    if (!element) return;
    // A changed copy is another object than the template in the legend, so the element is told
    // which one it stems from.
    if (kind.copy != kind.original) element->WasInstantiatedFrom(kind.original.Get());
    // Must come before AddElement(), or the new hero would be taken for the one already there. By
    // now the hero exists, so it has to be destroyed, and since it never enters `drawn`, no link
    // can reach it.
    if (element->Is(ElementKind::Player) && Holds(cell, ElementKind::Player)) {
        LogMistake(PlaceOf(cell), "there is no room for " + element->Owner().Name() + " beside another hero");
        return element->Owner().DestroyNow();
    }
    cell.AddElement(*element);
    drawn.push_back({cell.coords, element});
    if (direction == glm::ivec2(0)) return;
    // Accepts the four steps along the axes: (-1, 0) adds up to 1, while (1, 1) adds up to 2 and
    // is logged. The element stays in its cell either way and just isn't turned.
    if (std::abs(direction.x) + std::abs(direction.y) == 1)
        element->SetDirection(direction);
    else
        LogMistake(PlaceOf(cell),
                   element->Owner().Name() + " can't look there: elementDirection is one step");
}

/// Visits the elements in the order of the drawing. Skips those that have gone by now.
template <class Action>
void GridBuilder::ForEachDrawn(const std::string& letters, Action action) {
    // Each character of `letters` counts by itself, so "mD" visits the elements of all m and D
    // cells. The letter is looked up where the element was drawn, not at its current main cell.
    // Requiring a main cell lets actions dereference it.
    for (const auto& [coords, element] : ToPooledList(drawn))
        if (element && element->MainCell() && letters.find(blueprint.LetterAt(coords)) != std::string::npos)
            action(coords, *element);
}

/// Whether the drawing has any of these letters.
bool GridBuilder::IsDrawn(const std::string& letters) const {
    return std::ranges::any_of(blueprint.field, [&](const std::string& row) {
        return row.find_first_of(letters) != std::string::npos;
    });
}

void GridBuilder::Link(const GridBlueprint::SignalLink& link) {
    const std::string place = "link from \"" + link.from + "\" to \"" + link.to + "\"";
    if (!IsDrawn(link.from)) return LogMistake(place, "there is no \"" + link.from + "\" in the drawing");
    const SignalType* signal = FindSignalType(link.signal);
    if (!signal) return LogMistake(place, "there is no signal \"" + link.signal + "\"");
    bool hasSender = false;
    ForEachDrawn(link.from, [&](glm::ivec2, CellElement& sender) {
        if (!signal->canSend(sender)) return;
        // A link that names a template skips other senders, even if they could send the signal.
        if (link.element && !(link.element == sender.TemplateOrGroup())) return;
        LinkSender(link, *signal, sender);
        // Set even if no recipient was found, because LinkSender() has logged that itself and the
        // message below would be wrong.
        hasSender = true;
    });
    if (!hasSender)
        LogMistake(place, "nothing there sends a " + link.signal +
                              ListAlternatives(", only a ", link.from, &GetSendingSignals));
}

void GridBuilder::LinkSender(const GridBlueprint::SignalLink& link, const SignalType& signal,
                             CellElement& sender) {
    bool hasRecipient = false;
    auto connect = [&](Tracked& recipient) {
        signal.connect(sender, recipient);
        hasRecipient = true;
    };
    // Compared as a whole word before anything is read as letters. Without a recipient for the
    // level, nothing is connected and the message at the end is logged.
    if (link.to == "level") {
        if (Tracked* recipient = signal.levelRecipient()) connect(*recipient);
    } else {
        // Fill() finishes one cell before the next, so elements drawn in the same cell follow each
        // other and comparing with the last coordinates is enough. They are stored only after both
        // checks: if the first of three elements can't receive the signal and the others can, the
        // second is connected and the third skipped.
        std::optional<glm::ivec2> last;  // only the first recipient in a cell counts
        ForEachDrawn(link.to, [&](glm::ivec2 coords, CellElement& recipient) {
            if (last == coords || !signal.canReceive(recipient)) return;
            if (link.recipient && !(link.recipient == recipient.TemplateOrGroup())) return;
            last = coords;
            connect(recipient);
        });
    }
    if (hasRecipient) return;
    // Not null, since senders come from ForEachDrawn(), which skips elements without a main cell.
    const Cell& cell = *sender.MainCell();
    if (link.to != "level" && !IsDrawn(link.to))
        return LogMistake(PlaceOf(cell),
                          fmt::format("Cannot setup signal {} on {} @ {}: Target cell \"{}\" does not exist",
                                      link.signal, sender.Owner().Name(), cell.Text(), link.to));
    const std::string instead =
        link.to == "level" ? "" : ListAlternatives(", only for ", link.to, &GetReceivingSignals);
    LogMistake(PlaceOf(cell), "Could not find recipient for signal " + link.signal + " from " +
                                  sender.Owner().Name() + " to \"" + link.to + "\"" + instead);
}

/// The kinds of signals that can be linked there, to log instead of the wrong one. Empty if there are none.
std::string GridBuilder::ListAlternatives(std::string_view intro, const std::string& letters,
                                          std::vector<std::string_view> (*signalsOf)(const Tracked&)) {
    std::vector<std::string_view> names;
    ForEachDrawn(letters, [&](glm::ivec2, const CellElement& element) {
        // The names outlive the list that `signalsOf` returns, so it must return views of text
        // that stays in memory. Names found on several elements are listed once, in the order they
        // were met.
        for (std::string_view name : signalsOf(element))
            if (std::ranges::find(names, name) == names.end()) names.push_back(name);
    });
    return names.empty() ? "" : fmt::format("{}{}", intro, fmt::join(names, ", "));
}

/// The cell's letter, and its coordinates, since the letter may occur several times.
std::string GridBuilder::PlaceOf(const Cell& cell) const {
    return std::string("\"") + blueprint.LetterAt(cell.coords) + "\" in " + cell.Text();
}

void GridBuilder::LogMistake(const std::string& place, std::string_view mistake) const {
    const Object& owner = blueprint.Owner();
    const std::string& sourceLocation = blueprint.sourceLocation;
    // Without a known place in a file, the path of the scene and that of the object tell where the
    // blueprint is.
    LogWarning("{0}: {1}: {2}",
               sourceLocation.empty() ? owner.HomeScene()->Path() + ": " + owner.Path() : sourceLocation,
               place, mistake);
}

}  // namespace quib
