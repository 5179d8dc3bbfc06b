#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class Battleground;
class CellElement;
class PlayerElement;

/// How a flying hero can strike targets out of reach on foot: where he has to start, and whether the other
/// hero has to stand on a button that opens a door on the way or turns a wall.
class FlightPlan {
public:
    struct LaunchPoint {
        glm::ivec2 place;
        glm::ivec2 direction;

        bool operator==(const LaunchPoint&) const = default;
    };

    FlightPlan() = default;
    FlightPlan(const Battleground& battle, const std::vector<Ref<CellElement>>& wanted);

    /// Whether there are targets that can only be struck in flight.
    bool IsNeeded() const { return !targets.empty(); }

    Ref<PlayerElement> flyer;
    std::vector<Ref<CellElement>> targets;
    std::vector<LaunchPoint> launchPoints;
    std::vector<glm::ivec2> buttons;  // where the other hero should stand; empty if it doesn't matter

private:
    using Things = std::vector<const CellElement*>;

    /// Whom he would strike from there if these doors and walls were toggled. Null if nobody.
    const CellElement* Struck(LaunchPoint start, const Things& changed) const;
    bool CanStandAt(glm::ivec2 place) const;
    std::vector<LaunchPoint> LaunchPointsFor(const Things& changed, const Things& without,
                                             Things& struck) const;
};

}  // namespace quib
