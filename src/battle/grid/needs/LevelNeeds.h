#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/signals/Signals.h"
#include "engine/objects/Object.h"

namespace quib {

class GridBlueprint;

/// Collects what the elements of a level are missing; see IHasNeeds.
class LevelNeeds {
public:
    /// One line for each problem, with the letter in the drawing and the element's name.
    std::vector<std::string> FindProblems(const GridBlueprint& blueprint);

    /// The element's file, letter and name, for messages that can't wait until the level starts.
    static std::string PlaceOf(const CellElement& element);

    // For use in ReportNeeds.

    void Require(bool isSo, std::string_view otherwise);
    /// Requires something that sends one of these signals.
    template <class... Signals>
    void Sender(const CellElement& recipient) {
        Require((HasSender<Signals>(recipient) || ...), "nothing sets it off");
    }
    /// Requires something that receives it.
    template <class Signal>
    void Recipient(const ISignalSender<Signal>& sender) {
        Require(!sender.recipients.empty(), "it sets nothing off");
    }
    template <class Signal>
    static bool HasSender(const CellElement& recipient) {
        return CountSenders<Signal>(recipient) > 0;
    }
    template <class Signal>
    static int CountSenders(const CellElement& recipient) {
        // Includes senders off the field: shadows have slipped into their monsters by then.
        const auto all = recipient.CurrentGrid()->Owner().AllInChildren<ISignalSender<Signal>>(Include::All);
        return std::ranges::count_if(all, [&](const ISignalSender<Signal>* sender) {
            return std::ranges::any_of(sender->recipients, [&](const auto& known) {
                return dynamic_cast<const CellElement*>(known.Get()) == &recipient;
            });
        });
    }

private:
    std::string asked;  // the element being asked
    std::vector<std::string> lacks;
};

}  // namespace quib
