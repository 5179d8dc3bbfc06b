/*
 * Moves both heroes' transforms around their cells for a while and then brings them back. Perform
 * checks the target, finds the partner and starts one Dart for each hero. A Dart gets its goals
 * from ChooseGoal and approaches them with StepTo, one frame at a time. The two routines share
 * their Runner records, so that each can read the other's goal and avoid it. The heroes' cells
 * aren't changed here, so the start cell remains the place to return to.
 */
#include "battle/flow/effects/OrrinComboAttackEffect.h"

#include <cmath>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/math/Vectors.h"
#include "core/routines/LimitAttempts.h"
#include "core/routines/Waiter.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "presentation/effects/VisualRandom.h"

namespace quib {

REGISTER_ASSET(OrrinComboAttackEffect)

namespace {

/// One of the two heroes and his current goal. They never run to the same cell.
struct Runner {
    Ref<MovingElement> hero;
    glm::ivec2 goal;
};

// A hero can disappear or lose his cell during a wait, so Dart asks this after each wait before it
// uses him again.
bool IsThere(const Ref<MovingElement>& hero) {
    return hero && hero->MainCell();
}

/// A random free cell near his own. If he finds none, he runs to the last one he has tried.
glm::ivec2 ChooseGoal(const OrrinComboAttackEffect& effect, MovingElement& hero, glm::ivec2 others) {
    const Grid& grid = *hero.CurrentGrid();
    const glm::ivec2 start = hero.MainCell()->coords;
    Random& chance = VisualRandom::Get();  // the number of goals depends on the frame rate
    // Rounds the drawn length to whole cells and gives it a random sign, so 1.6 becomes 2 or -2.
    auto offset = [&] {
        return int(std::nearbyint(effect.movementOffset.Random(chance))) * (chance.Range(0, 2) == 0 ? -1 : 1);
    };
    glm::ivec2 goal = start;
    try {
        for ([[maybe_unused]] int attempt :
             LimitAttempts::To(100, "OrrinComboAttackEffect: Find free cell")) {
            const int x = offset(), y = offset();
            goal = start + glm::ivec2(x, y);
            Cell* cell = grid.TryCellAt(goal);
            if (cell && goal != others && !hero.IsBlockedByCell(*cell, effect.movementBlocking)) return goal;
        }
    } catch (...) {
        LogCurrentException(&hero, "darting around");
    }
    // The last try may lie outside the grid. Then his own cell is the goal.
    return grid.TryCellAt(goal) ? goal : start;
}

/// Moves him one frame closer to the goal. Returns whether he has arrived.
bool StepTo(MovingElement& hero, glm::ivec2 goal, float speed) {
    Transform& place = hero.Owner().transform;
    bool isThere = false;
    // The step is scaled with the frame's time, so the pace doesn't depend on the frame rate: 6
    // units per second give 0.12 units in 0.02 seconds.
    place.SetLocalPosition(MoveTowards(place.LocalPosition(), hero.CurrentGrid()->LocalPointForCell(goal),
                                       speed * World::Current().time.Delta(), isThere));
    return isThere;
}

Routine Dart(Ref<const OrrinComboAttackEffect> effect, std::shared_ptr<Runner> own,
             std::shared_ptr<const Runner> other) {
    const Ref<MovingElement> hero = own->hero;
    const Time& time = World::Current().time;
    // Zero or less means the hero's own speed.
    const float speed = effect->movementSpeed > 0 ? effect->movementSpeed : hero->moveSpeed;
    const glm::ivec2 start = hero->MainCell()->coords, direction = hero->Direction();
    co_await AwaitIfAny(hero->WaitForEffect(hero->moveStartEffect));
    if (!IsThere(hero)) co_return;
    if (hero->Animation()) hero->Animation()->ChangeIdle(AnimationType::AttackIdle);

    const float end = time.Now() + effect->duration;
    // Starts as true only to enter the loop. Later it is false when time ran out on the way, which
    // ends the darting. If time runs out during a stop, he still turns to one more goal, but
    // doesn't set off.
    for (bool hasArrived = true; hasArrived;) {
        own->goal = ChooseGoal(*effect, *hero, other->goal);
        // His own cell gives no direction to turn to, so he looks where he looked at first.
        hero->SetDirection(own->goal == start ? direction : GridTraversal::DirectionTo(start, own->goal));
        co_await AwaitIfAny(hero->WaitForEffect(hero->moveTurnEffect));
        hasArrived = false;
        while (IsThere(hero) && !hasArrived && time.Now() < end) {
            co_await NextFrame();
            if (IsThere(hero)) hasArrived = StepTo(*hero, own->goal, speed);
        }
        if (hasArrived) co_await Wait::ForSeconds(effect->stopTime.Random(VisualRandom::Get()));
        if (!IsThere(hero)) co_return;
    }
    // Lets the partner, if he is still darting, avoid this cell.
    own->goal = start;
    while (!StepTo(*hero, start, speed)) {
        co_await NextFrame();
        if (!IsThere(hero)) co_return;
    }
    hero->SetDirection(direction);
    co_await AwaitIfAny(hero->WaitForEffect(hero->moveEndEffect));
    if (IsThere(hero) && hero->Animation()) hero->Animation()->ResetIdle();
}

}  // namespace

Routine OrrinComboAttackEffect::Perform(EffectTarget target) {
    auto* module = dynamic_cast<AnimationModule*>(target.component.Get());
    auto* hero = dynamic_cast<MovingElement*>(module ? module->Element() : target.component.Get());
    if (!Check(hero && hero->Is(ElementKind::Player),
               "OrrinComboAttackEffect: Effect target needs to be a player component"))
        co_return;
    MovingElement* partner = Battle().OtherPlayer(hero);
    if (!Check(partner, "OrrinComboAttackEffect: Only one player in level")) co_return;
    if (!hero->MainCell() || !partner->MainCell()) co_return;
    const auto one = std::make_shared<Runner>(hero, hero->MainCell()->coords);
    const auto other = std::make_shared<Runner>(partner, partner->MainCell()->coords);
    co_await Waiter::ForAll(*hero->CurrentGrid(), Dart(this, one, other), Dart(this, other, one));
}

}  // namespace quib
