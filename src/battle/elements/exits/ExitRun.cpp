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
    std::vector<ExitRun> runs;
    std::vector<Ref<PlayerElement>> waiting = HeroBattle::Current().heroes.All();
    std::vector<std::vector<ExitRun>> candidates(waiting.size());
    const auto heroes = waiting;
    for (size_t i = 0; i < heroes.size(); ++i) {
        for (const Ref<CellElement>& one : exits)
            if (heroes[i] && one)
                if (auto path = PathToExit(*heroes[i], one.Get()); !path.empty())
                    candidates[i].push_back({heroes[i], one, std::move(path)});
        std::ranges::stable_sort(candidates[i], {}, [](const ExitRun& run) { return run.path.size(); });
    }
    while (!waiting.empty()) {
        const Ref<PlayerElement> hero = waiting.front();
        waiting.erase(waiting.begin());
        auto& left = candidates[std::ranges::find(heroes, hero) - heroes.begin()];
        while (!left.empty()) {
            ExitRun wish = std::move(left.front());
            left.erase(left.begin());
            const auto taken = std::ranges::find(runs, wish.exit, &ExitRun::exit);
            if (taken == runs.end()) {
                runs.push_back(std::move(wish));
                break;
            }
            if (taken->path.size() <= wish.path.size()) continue;
            waiting.push_back(taken->hero);
            *taken = std::move(wish);
            break;
        }
    }
    return runs;
}

}  // namespace quib
