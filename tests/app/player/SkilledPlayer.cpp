#include "app/player/SkilledPlayer.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <map>

#include "app/player/PlanRating.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {

SkilledPlayer::SkilledPlayer(uint64_t seed, bool isCareful) : isCareful(isCareful) {
    chance.Seed(seed);
}

void SkilledPlayer::Plan(Battleground& newBattle) {
    battle = &newBattle;
    for (const Ref<CellElement>& element : battle->AllElements())
        element->marks.ClearCorrections();  // corrections assume that the heroes do nothing
    experience.TurnBegins(newBattle);
    NoticeRepetition();
    situation = Situation(newBattle);
    moves.clear();
    for (const Situation::Hero& view : situation.heroes)
        moves.push_back(MovesOf(*view.hero));
    ideas.clear();
    for (size_t first = 0; first < moves.size(); ++first) {
        std::vector<Move> plan;
        float value = -std::numeric_limits<float>::infinity();
        for (size_t round = 0; round < 2 * moves.size(); ++round) {
            const size_t who = (first + round) % moves.size();
            std::vector<Move> others = plan;
            std::erase_if(others, [&](const Move& move) { return move.hero == situation.heroes[who].hero; });
            for (const Move& move : moves[who]) {
                std::vector<Move> next = others;
                next.push_back(move);
                Try(next);
                const float nextValue = RatePlan(false);
                Remember(next, nextValue);
                if (nextValue <= value) continue;
                value = nextValue;
                plan = std::move(next);
            }
        }
    }
    Try(RecheckBestPlans());
    tried.clear();
}

void SkilledPlayer::Remember(const std::vector<Move>& plan, float value) {
    std::vector<int> places;
    for (const Situation::Hero& view : situation.heroes) {
        const glm::ivec2 place = view.hero->GhostOrOwnCell()->coords;
        places.insert(places.end(), {place.x, place.y});
    }
    const bool isTogether = places.size() == 4 && GridTraversal::ManhattanDistance(
                                                      {places[0], places[1]}, {places[2], places[3]}) == 1;
    Idea& idea = ideas.try_emplace(std::move(places), Idea{value, plan, isTogether}).first->second;
    if (value > idea.value) idea = {value, plan, isTogether};
}

/// The field takes a moment to show a plan's outcome, so he waits for that only with the most promising
/// plans. If a boss looks for the heroes, he also drags them around to see where the boss will aim.
std::vector<SkilledPlayer::Move> SkilledPlayer::RecheckBestPlans() {
    constexpr size_t patience = 6, curiosity = 8;
    std::vector<Idea> all;
    for (auto& [places, idea] : ideas)
        all.push_back(std::move(idea));
    std::ranges::stable_sort(all, std::greater(), &Idea::value);
    Idea best{-std::numeric_limits<float>::infinity(), {}};
    for (size_t i = 0; i < std::min(all.size(), patience + (Situation::BossAims().empty() ? 0 : curiosity));
         ++i) {
        if (i >= patience) std::swap(all[i], all[PickAlternative(all, i)]);
        Try(all[i].plan);
        if (i >= patience && all[i].isTogether) {
            FaceSameDirection(all[i].plan);
            Try(all[i].plan);
        }
        World::Current().RunFrame(1.0 / 50);
        all[i].value = RatePlan(true);
        if (all[i].value > best.value) best = all[i];
    }
    return best.plan;
}

/// Both heroes turn the same way, across the line between them, to stay unseen.
void SkilledPlayer::FaceSameDirection(std::vector<Move>& plan) {
    const glm::ivec2 between = situation.heroes[0].hero->GhostOrOwnCell()->coords -
                               situation.heroes[1].hero->GhostOrOwnCell()->coords;
    const glm::ivec2 ahead =
        chance.Range(0, 2) == 0 ? glm::ivec2(between.y, between.x) : -glm::ivec2(between.y, between.x);
    for (const Situation::Hero& view : situation.heroes) {
        const auto last = std::find_if(plan.rbegin(), plan.rend(),
                                       [&](const Move& move) { return move.hero == view.hero; });
        Move& move = last == plan.rend() ? plan.emplace_back(Move{view.hero}) : *last;
        move.look = ahead;
    }
}

/// Alternates between the best plan with the heroes together and a random one.
size_t SkilledPlayer::PickAlternative(const std::vector<Idea>& all, size_t from) {
    const auto together = std::find_if(all.begin() + from, all.end(), std::mem_fn(&Idea::isTogether));
    if (from % 2 == 0 && together != all.end()) return together - all.begin();
    return chance.Range(int(from), int(all.size()));
}

/// If the heroes stand where they stood before and have hurt nobody since, he tries something else.
void SkilledPlayer::NoticeRepetition() {
    std::vector<int> state;
    for (const Ref<CellElement>& element : battle->AllElements()) {
        if (!element->MainCell()) continue;
        const bool isHero = element->Is(ElementKind::Player);
        if (!isHero && !element->Hitpoints() && !dynamic_cast<MovingElement*>(element.Get())) continue;
        state.push_back(element->MainCell()->coords.x);
        state.push_back(element->MainCell()->coords.y);
        state.push_back(!isHero && element->Hitpoints() ? element->Hitpoints()->Hitpoints() : 0);
    }
    repetitionPenalty =
        seen.insert(std::move(state)).second ? std::max(repetitionPenalty - 1, 0) : repetitionPenalty + 2;
}

/// Each reachable cell, facing each possible target from there. He only walks into a trap if he can't get
/// past it.
std::vector<SkilledPlayer::Move> SkilledPlayer::MovesOf(PlayerElement& hero) const {
    const StepsBuff* reserve = battle->MainPlayer()->GetBuff<StepsBuff>();
    const int steps = hero.stepsPerTurn + (reserve ? reserve->ExtraSteps() : 0);
    struct Way {
        int steps = 0;
        Move move;
    };
    std::map<std::pair<int, int>, Way> ways;
    std::vector<glm::ivec2> open{hero.MainCell()->coords};
    ways[{open[0].x, open[0].y}] = {0, {&hero}};
    for (size_t i = 0; i < open.size(); ++i) {
        const Way way = ways[{open[i].x, open[i].y}];
        for (glm::ivec2 direction : GridTraversal::CardinalDirections) {
            const glm::ivec2 next = open[i] + direction;
            Cell* cell = battle->CurrentGrid()->TryCellAt(next);
            if (!cell || ways.contains({next.x, next.y})) continue;
            const GridTraversal::Cost cost = hero.CostForTraversingCell(*cell, true);
            const bool goesThere = repetitionPenalty > 0 ? !cost.IsClosed() : !cost.IsImpassable();
            if (!goesThere || way.steps + cost.step > steps) continue;
            Way& longer = ways[{next.x, next.y}] = way;
            longer.steps += cost.step;
            longer.move.steps.push_back(direction);
            open.push_back(next);
        }
    }
    std::vector<Move> found;
    for (glm::ivec2 end : open) {
        Move move = ways[{end.x, end.y}].move;
        found.push_back(move);
        for (glm::ivec2 direction : GridTraversal::CardinalDirections) {
            const bool looksThere = !move.steps.empty() && move.steps.back() == direction;
            if (looksThere || !IsWorthFacing(hero, end, direction)) continue;
            move.look = direction;
            found.push_back(move);
        }
    }
    return found;
}

bool SkilledPlayer::IsWorthFacing(PlayerElement& hero, glm::ivec2 from, glm::ivec2 direction) const {
    const FlightPlan& flight = situation.flight;
    if (flight.flyer == &hero &&
        std::ranges::find(flight.launchPoints, FlightPlan::LaunchPoint{from, direction}) !=
            flight.launchPoints.end())
        return true;
    constexpr int range = 3;
    for (int ahead = 1; ahead <= range; ++ahead)
        for (int beside = -1; beside <= 1; ++beside) {
            const glm::ivec2 offset = ahead * direction + beside * glm::ivec2(direction.y, direction.x);
            Cell* cell = battle->CurrentGrid()->TryCellAt(from + offset);
            if (cell && hero.IsBlockedByCell(*cell, AnyTarget, DamageType::Regular,
                                             CellElement::DisabledCells::Check))
                return true;
        }
    return false;
}

// Actions.

/// Undoes only the moves that differ.
void SkilledPlayer::Try(const std::vector<Move>& plan) {
    size_t same = 0;
    while (same < tried.size() && same < plan.size() && tried[same] == plan[same])
        ++same;
    for (; tried.size() > same; tried.pop_back())
        if (tried.back().hero && tried.back().hero->plan.HasStartedPlanning()) battle->ResetPlayerMovement();
    for (size_t i = same; i < plan.size(); ++i)
        MoveHero(plan[i]);
    tried = plan;
}

void SkilledPlayer::MoveHero(const Move& move) {
    if (BattleCommander* commander = battle->Commander()) commander->SetSelected(move.hero.Get());
    PlayerGamepadMovement& stick = move.hero->gamepad;
    for (glm::ivec2 step : move.steps)
        stick.OnMove(step);
    stick.OnMoveEnd();
    if (move.look != glm::ivec2(0)) stick.OnRotate(move.look);
    stick.OnRotateEnd();
}

float SkilledPlayer::RatePlan(bool isForeseen) {
    const float randomness = float(repetitionPenalty) * 3 + 0.01f;
    return PlanRating(situation, experience, isForeseen).Value(isCareful) + chance.Range(0.0f, randomness);
}

}  // namespace quib
