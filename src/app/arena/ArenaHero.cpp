/*
 * Carries out the player's orders one after another in a single routine, Act. Do only stores an
 * order, so a new one replaces one not yet begun; a walk under way notices it before the next cell
 * and breaks off. Obey finds the path, walks it, and strikes or pushes if he then stands beside
 * the target. After each order Act reports a turn to the battle.
 */
#include "app/arena/ArenaHero.h"

#include "app/arena/ArenaBattle.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/traversal/FindPath.h"
#include "core/routines/Wait.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(ArenaHero)

void ArenaHero::OnEnabled() {
    MovingElement::OnEnabled();
    WhileEnabled(plan.OnShouldAddCellToPath, &ArenaHero::MayPlan);
}

bool ArenaHero::MayPlan(Cell& cell, glm::ivec2 direction, NoData&) {
    return direction != glm::ivec2(0) && CanTraverseCell(cell);
}

std::vector<glm::ivec2> ArenaHero::PathTo(Cell& cell) {
    if (!MainCell()) return {};
    return CoordsOf(GridTraversal::FindPath(*this, *MainCell(), &cell));
}

std::vector<glm::ivec2> ArenaHero::PathBeside(CellElement& target) {
    if (!MainCell() || !target.MainCell()) return {};
    return CoordsOf(GridTraversal::FindPath(*this, *MainCell(), target.MainCell(),
                                            GridTraversal::ReachCellOverlapNeighbor));
}

void ArenaHero::Do(Order newOrder) {
    cheering.Stop();
    order = std::move(newOrder);
    // A running Act takes the order up itself; a second one would move him twice at once.
    if (!action.IsRunning()) Start(Act(), action);
}

Routine ArenaHero::Act() {
    while (order && MainCell()) {
        // Left set, it would abort the next walk at its start.
        turnsRound = false;
        // Emptied before he obeys, so that an order found there later is a newer one.
        co_await Obey(*std::exchange(order, std::nullopt));
        ArenaBattle::Current().PassTurn();
    }
}

Routine ArenaHero::Obey(Order now) {
    // The target may have moved since the order, so its path is looked for only now. A given path
    // (2, 3), (3, 3), (4, 3) is replaced too if he has come to (3, 3) meanwhile: the new one leads
    // from there to (4, 3).
    if (now.target)
        now.path = PathBeside(*now.target);
    else if (!now.path.empty() && now.path.front() != MainCell()->coords)
        now.path = PathTo(CurrentGrid()->CellAt(now.path.back()));
    if (now.path.empty()) {
        Dovarozuv::Perform(refusal, *this);
        co_return;
    }
    if (now.path.size() > 1) co_await MoveAlongPath(now.path, 0, true);
    // During the walk either may have left the grid or moved off; a newer order also cancels the
    // deed.
    const bool isThere = MainCell() && now.target && now.target->MainCell() &&
                         GridTraversal::ManhattanDistance(*this, *now.target) == 1;
    if (!isThere || order) co_return;
    SetDirection(GridTraversal::DirectionTo(*this, now.target->MainCell()->coords, Direction()));
    if (now.deed == Deed::Strike) co_await Strike(now.target);
    if (now.deed == Deed::Push) co_await Push(now.target);
}

Routine ArenaHero::OnPathWillEnterCell(Ref<Cell> target) {
    // Read by ShouldAbortPath; the step effect is kept for a walk that goes on.
    turnsRound = order.has_value();
    if (!turnsRound) Dovarozuv::Perform(stepEffect, *this);
    return MovingElement::OnPathWillEnterCell(target);
}

Routine ArenaHero::Strike(Ref<CellElement> target) {
    // In the cell: whoever dies of the blow has left it before that is seen.
    const EffectTarget place = EffectTarget::From(*this, target->MainCell()->coords);
    const EffectTiming timing = Dovarozuv::Perform(
        strikeEffect.CreateContext(EffectTarget::From(*Animation())), blowEffect.CreateContext(place));
    co_await Wait::ForSeconds(timing.lead);
    if (!MainCell() || !target || !target->MainCell()) co_return;
    target->ReceiveAttack(
        {.damage = strikeDamage, .origin = this, .attacker = this, .direction = Direction()});
}

Routine ArenaHero::Push(Ref<CellElement> target) {
    co_await Wait::ForSeconds(Dovarozuv::Perform(pushEffect, *Animation()).lead);
    auto* moving = dynamic_cast<MovingElement*>(target.Get());
    // Refused for what cannot move and for weights without a config in pushes.
    const PushConfig* push = moving ? ElementPushing::FindPushConfig(pushes, moving->weight) : nullptr;
    if (push)
        co_await moving->Start(ElementPushing::Push(moving, this, *push, Direction()));
    else
        Dovarozuv::Perform(refusal, *this);
}

void ArenaHero::Cheer() {
    if (!action.IsRunning()) Start(Rejoice(), cheering);
}

Routine ArenaHero::Rejoice() {
    SetDirection(AnimationModule::Choose(Direction(), Direction(), -Direction()));  // towards the player
    for (int times = 3; times > 0; --times) {
        Dovarozuv::Perform(cheerEffect, *Animation());
        co_await Wait::ForSeconds(cheerEffect.animation.Length());
    }
}

}  // namespace quib
