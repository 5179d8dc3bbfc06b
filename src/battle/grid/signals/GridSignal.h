#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/signals/Signals.h"
#include "core/data/Flags.h"

namespace quib {

class CellElement;
class ObjectiveElement;

/// The data common to all signals. Each kind is a class of its own, so recipients get only what they want.
struct GridSignal {
    Ref<CellElement> sender{};    // the element it is about, even when it is passed on
    Ref<Tracked> directSender{};  // who delivers it this time
};

/// The sender has died and is off the grid. The level is won when the last sender connected to it has died.
struct DeathSignal : GridSignal {};

/// Passed on from objective to objective, to find out which belong together.
struct ObjectiveSignal : GridSignal {
    enum class Type { ProbeStart = 0, ProbeAncestry = 1, ProbeComplete = 2 };

    Type probeType = Type::ProbeStart;
    std::vector<Ref<ObjectiveElement>> objectives{};
    std::vector<Ref<CellElement>> descendants{};
    glm::ivec2 triggerCoords{0};
    int generation = 0;
};

/// Shows or hides the mark of an objective.
struct ObjectiveEffectSignal : GridSignal {
    bool value = false;
};

/// Sent between the exits of a level when heroes begin or stop reaching one.
struct DestinationSignal : GridSignal {
    enum class ReachedBy { None = 0, Quib = 1, Zendri = 2, Both = 3 };

    bool designationSignal = false;
    ReachedBy reachRemoved = ReachedBy::None;
    ReachedBy reachAdded = ReachedBy::None;
};
constexpr void IsSetOfFlags(DestinationSignal::ReachedBy) {}

/// Enables or disables a switch.
struct EnableSwitchSignal : GridSignal {
    bool enable = false;
};

}  // namespace quib
