#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/signals/Signals.h"
#include "core/data/Flags.h"

namespace quib {

class CellElement;
class ObjectiveElement;

/// What all signals say. Each kind is a class of its own, so that recipients hear only what is meant for
/// them.
struct GridSignal {
    Ref<CellElement> sender{};    // the one it is about, even when it is passed on
    Ref<Tracked> directSender{};  // who delivers it this time
};

/// Its sender has died, and is off the grid. The level is won when the last one has died who was connected to
/// it.
struct DeathSignal : GridSignal {};

/// Asks on from objective to objective, to find out which belong together.
struct ObjectiveSignal : GridSignal {
    enum class Type { ProbeStart = 0, ProbeAncestry = 1, ProbeComplete = 2 };

    Type probeType = Type::ProbeStart;
    std::vector<Ref<ObjectiveElement>> objectives{};
    std::vector<Ref<CellElement>> descendants{};
    glm::ivec2 triggerCoords{0};
    int generation = 0;
};

/// Shows or hides what marks an objective.
struct ObjectiveEffectSignal : GridSignal {
    bool value = false;
};

/// Between the exits of a level: which heroes have stopped or begun to reach one.
struct DestinationSignal : GridSignal {
    enum class ReachedBy { None = 0, Quib = 1, Zendri = 2, Both = 3 };

    bool designationSignal = false;
    ReachedBy reachRemoved = ReachedBy::None;
    ReachedBy reachAdded = ReachedBy::None;
};
constexpr void IsSetOfFlags(DestinationSignal::ReachedBy) {}

/// Lets a switch work or not.
struct EnableSwitchSignal : GridSignal {
    bool enable = false;
};

}  // namespace quib
