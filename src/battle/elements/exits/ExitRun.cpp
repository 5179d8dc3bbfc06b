/*
 * Plans who runs where by finding a path for every pairing of hero and exit, then handing the
 * pairs out from the shortest path up.
 */
#include "battle/elements/exits/ExitRun.h"

#include <algorithm>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/traversal/FindPath.h"

namespace quib {

std::vector<glm::ivec2> PathToExit(PlayerElement& hero, const CellElement* exit) {
    if (!hero.MainCell() || !exit || !exit->MainCell()) return {};
    return GridTraversal::CoordsOf(GridTraversal::FindPath(hero, *hero.MainCell(), exit->MainCell()));
}

std::vector<ExitRun> PlanExitRuns(const std::vector<Ref<CellElement>>& exits) {
    std::vector<ExitRun> possible;
    for (const Ref<PlayerElement>& hero : HeroBattle::Current().heroes.All()) {
        if (!hero) continue;
        for (const Ref<CellElement>& exit : exits)
            if (auto path = PathToExit(*hero, exit.Get()); !path.empty())
                possible.push_back({hero, exit, std::move(path)});
    }
    // The sort is stable, so paths of equal length keep the order of the heroes and then of the
    // exits.
    std::ranges::stable_sort(possible, {}, [](const ExitRun& run) { return run.path.size(); });

    std::vector<ExitRun> runs;
    // If A needs 3 cells to X, and B needs 4 to X and 6 to Y, A gets X and B gets Y. A hero whose
    // only reachable exit is taken gets no run.
    for (ExitRun& run : possible) {
        const bool isTaken = std::ranges::any_of(runs, [&](const ExitRun& shorter) {
            return shorter.hero == run.hero || shorter.exit == run.exit;
        });
        if (!isTaken) runs.push_back(std::move(run));
    }
    return runs;
}

}  // namespace quib
