/*
 * Plays the enemies' turn as one routine: the queued monsters roll over their turn, walk, and then
 * act. Rollovers and actions run one after the other, while the walking overlaps and is polled
 * once per frame until everybody has arrived or is stuck. Since any step can remove a monster,
 * each is checked again before it is asked for something. Afterwards the hazards follow, unless
 * the phase has changed meanwhile.
 */
#include "battle/flow/EnemyPhase.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/flow/IWalksInEnemyTurn.h"
#include "battle/flow/LevelRun.h"
#include "battle/grid/field/CellElement.h"
#include "engine/frame/Raise.h"
#include "engine/log/Log.h"

namespace quib::EnemyPhase {
namespace {

/// A walking monster and its current step.
struct Walker {
    Ref<CellElement> element;
    // A plain pointer that doesn't notice when the element is gone, so check `element` before
    // using it.
    IWalksInEnemyTurn* walk;  // the same element
    RoutineHandle step{};
};

/// An exception in one element must not cost the others their turn.
template <class Call>
auto Ask(CellElement& element, std::string_view what, Call call) -> decltype(call()) {
    try {
        return call();
    } catch (...) {
        LogCurrentException(&element, what);
        // The empty value of the call's type: false, no routine or an empty optional, which
        // callers take as nothing to do.
        return {};
    }
}

bool IsThere(const Ref<CellElement>& element) {
    return element && element->MainCell();
}

Routine StartLater(Ref<CellElement> element, float delay) {
    co_await Wait::ForSeconds(delay);
    dynamic_cast<IWalksInEnemyTurn&>(*element).OnStartMove();
}

/// They start one after the other, so that the player can see who goes where.
void StartWalking(std::vector<Walker>& walkers) {
    const Battleground& battle = Battleground::Current();
    float delay = 0;
    const IWalksInEnemyTurn* previous = nullptr;
    for (Walker& walker : walkers) {
        if (!IsThere(walker.element)) continue;
        // The comma makes the call return true, since Ask needs a type that has an empty value.
        Ask(*walker.element, "OnPathsDecided", [&] { return walker.walk->OnPathsDecided(), true; });
        const bool isClose = !previous || (previous->MovesInGroup() && walker.walk->MovesInGroup());
        // The delays add up. With 0.1 and 0.01 seconds, three loners start after 0.01, 0.11 and
        // 0.21; three of a group after 0.01, 0.02 and 0.03.
        delay += isClose ? battle.monsterGroupedStaggering : battle.monsterMoveStaggering;
        // Kept as the walker's step, so that Step doesn't ask for a move before the delay is over.
        walker.step = walker.element->Start(StartLater(walker.element, delay));
        previous = walker.walk;
    }
}

/// Lets everybody who can take a step. False when all those left are blocked.
bool Step(std::vector<Walker>& walkers) {
    using NextMove = IWalksInEnemyTurn::NextMove;
    bool isAnyMoving = false;
    for (size_t i = 0; i < walkers.size();) {
        Walker& walker = walkers[i];
        if (IsThere(walker.element) && walker.step.IsRunning()) {
            isAnyMoving = true;
            ++i;
            continue;
        }
        NextMove next = NextMove::Finished;
        if (IsThere(walker.element))
            next = Ask(*walker.element, "CheckNextMove", [&] {
                       return std::optional(walker.walk->CheckNextMove());
                   }).value_or(NextMove::Finished);
        if (next == NextMove::Finished) {
            // The next walker moves into this place, so `i` must not advance.
            walkers.erase(walkers.begin() + i);
            continue;
        }
        if (next == NextMove::Step) {
            walker.step = walker.element->Start(walker.walk->MoveOne());
            isAnyMoving = true;
        }
        // Walkers who are blocked stay in the list and are asked again in the next frame, as long
        // as somebody else moves.
        ++i;
    }
    // An empty list isn't a blockade, hence true.
    return isAnyMoving || walkers.empty();
}

Routine Walk(std::vector<Walker> walkers) {
    StartWalking(walkers);
    bool isAnyMoving = true;
    while (!walkers.empty() && isAnyMoving) {
        isAnyMoving = Step(walkers);
        co_await NextFrame();
    }
    if (walkers.empty()) co_return;
    LogInfo("{0} enemies could not reach their destination :(", walkers.size());
    // Those left over have waited until nobody moved any more.
    for (const Walker& walker : walkers)
        if (walker.element) walker.walk->OnEnemyWasBlocked();
}

bool ShowsFieldHimself(CellElement* boss) {
    auto* walk = dynamic_cast<IWalksInEnemyTurn*>(boss);
    // Without a boss the cast gives null and the answer is false.
    return walk && Ask(*boss, "MoveEnemyTurnCamera", [&] { return walk->MoveEnemyTurnCamera(); });
}

Routine AttackHook(Ref<LevelRun> run) {
    auto& hook = Battle().OnBeforeEnemyAttacks;
    const auto listeners = hook.Listeners();
    // Emptied before the listeners run, so each is called once and those added meanwhile wait for
    // the next time.
    hook.Clear();
    co_await run->RunHook(listeners, Phase::Enemies);
}

Routine TakeTurns(Ref<LevelRun> run) {
    Battleground& battle = Battleground::Current();
    co_await run->RunHook(battle.OnBeforeEnemyTurns.Listeners(), Phase::Enemies);
    co_await Wait::ForSeconds(battle.waitBeforeEnemyTurn);

    // Taken after the hook and the wait, so elements queued until then still get their turn in
    // this phase.
    std::vector<Ref<CellElement>> queue = battle.TakeEnemyTurnElements();
    std::erase(queue, nullptr);
    // Highest priority first; equals keep the order in which they were queued. Priorities 0, 2, 0
    // become 2, 0, 0.
    std::ranges::stable_sort(queue, std::greater(),
                             [](const Ref<CellElement>& element) { return element->EnemyTurnPriority(); });
    if (!battle.Boss()) battle.OnEnemiesShouldBeSeen(queue);
    for (const Ref<CellElement>& element : queue)
        if (IsThere(element))
            if (Routine turn =
                    Ask(*element, "RolloverEnemyTurn", [&] { return element->RolloverEnemyTurn(); }))
                co_await run->RunOn(element, std::move(turn));

    std::vector<Walker> walkers;
    for (const Ref<CellElement>& element : queue) {
        auto* walk = IsThere(element) ? dynamic_cast<IWalksInEnemyTurn*>(element.Get()) : nullptr;
        // Everybody prepares before anybody walks. Those who decline or fail stay where they are
        // but still get their EnemyTurn.
        if (walk && Ask(*element, "PrepareMove", [&] { return walk->PrepareMove(); }))
            walkers.push_back({element, walk});
    }
    if (!ShowsFieldHimself(battle.Boss())) battle.OnEnemiesShouldBeSeen(queue);  // now they know their paths
    co_await Walk(std::move(walkers));

    // Runs between walking and acting, when the monsters have reached their places.
    co_await AttackHook(run);
    for (const Ref<CellElement>& element : queue)
        if (IsThere(element))
            if (Routine turn = Ask(*element, "EnemyTurn", [&] { return element->EnemyTurn(); }))
                co_await run->RunOn(element, std::move(turn));
    co_await Wait::ForSeconds(battle.waitAfterEnemyTurn);
    co_await run->RunHook(battle.OnAfterEnemyTurns.Listeners(), Phase::Enemies);
}

}  // namespace

Routine Run(Ref<LevelRun> run) {
    Battleground& battle = Battleground::Current();
    Raise(battle.OnEnemyQueueTurn, "OnEnemyQueueTurn");
    // Asked after the event above, whose listeners may still queue elements. With none queued, the
    // hooks around the turns and the waits are skipped, but the attack listeners are still called
    // and cleared.
    co_await (battle.HasEnemyTurnElements() ? TakeTurns(run) : AttackHook(run));
    // If the level has ended during the turns, the hazards must not start.
    if (battle.CurrentPhase() == Phase::Enemies)
        battle.StartPhaseCoroutine(Phase::Hazards, run->RunHazardsPhase());
}

}  // namespace quib::EnemyPhase
