#pragma once

#include <vector>

#include "battle/flow/heroes/PlayerElement.h"

namespace quib {

/// A hero's path to an exit.
struct ExitRun {
    Ref<PlayerElement> hero;
    Ref<CellElement> exit;
    std::vector<glm::ivec2> path;
};

/// Empty if he can't get there.
std::vector<glm::ivec2> PathToExit(PlayerElement& hero, const CellElement* exit);

/// Each hero takes the nearest of these exits. If both want the same one, the nearer hero gets it.
std::vector<ExitRun> PlanExitRuns(const std::vector<Ref<CellElement>>& exits);

}  // namespace quib
