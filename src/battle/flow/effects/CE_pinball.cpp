/*
 * Sends the attacker or the guest hero along a PinballPath, bouncing and striking on the way, and
 * brings him back to his cell in an arc. MarkEffect walks the path without strikes for the
 * preview. DoEffect runs the stages in order: start effect, Fly, stop effect, ComeBack. His
 * MainCell is the place to return to, so the stages give up when he or his cell is gone after a
 * wait.
 */
#include "battle/flow/effects/CE_pinball.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/effects/PinballPath.h"
#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "presentation/effects/Arc.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(CE_pinball)

MovingElement& CE_pinball::Flyer(const Context& context) const {
    // Falls back to the attacker when there is no guest, or when the attacker isn't a player.
    MovingElement* guest = Battle().ZendriPlayer();
    return alwaysUseZendriPlayer && guest && context.element->Is(ElementKind::Player) ? *guest
                                                                                      : *context.element;
}

void CE_pinball::MarkEffect(Context& context) {
    if (IsEffectBlocked(context.CheckBlocked(blockedBy, damageType))) return;
    context.markInDisabledCells = true;  // he flies over holes
    PinballPath path(*this, Flyer(context), context.coords, context.direction, PinballPath::Strikes::No);
    // A bump ends the preview without a mark, since the ball gets only halfway to that cell.
    for (auto step = path.Next(); step && !step->isBump; step = path.Next())
        if (markAsAssist)
            context.AddAssistMark(step->cell->coords, damageType, step->direction);
        else
            context.AddMark(step->cell->coords, damage, damageType, step->direction);
}

static void ChangeIdle(MovingElement& flyer, const AnimationPair& idle) {
    if (flyer.Animation() && idle.IsSet()) flyer.Animation()->ChangeIdle(idle);
}

Routine CE_pinball::DoEffect(std::shared_ptr<Context> context) {
    const Ref<MovingElement> flyer = &Flyer(*context);
    if (!flyer->MainCell()) co_return;
    // Has to stay alive for the whole coroutine. Any co_return releases it too, and with it the
    // camera.
    const auto following = FollowWithCamera(flyer);
    // Remembered here because Fly turns him towards each cell he heads for.
    const glm::ivec2 direction = flyer->Direction();
    co_await AwaitIfAny(flyer->WaitForEffect(startEffect));
    if (!flyer || !flyer->MainCell()) co_return;
    ChangeIdle(*flyer, idleAnimation);
    co_await Fly(context, flyer);
    if (!flyer || !flyer->MainCell()) co_return;
    ChangeIdle(*flyer, returnIdle);
    Dovarozuv::Perform(stopEffect, EffectComponentOf(*flyer));
    if (stopDelay > 0) co_await Wait::ForSeconds(stopDelay);
    co_await ComeBack(flyer);
    if (!flyer || !flyer->MainCell()) co_return;
    Dovarozuv::Perform(returnEffect, EffectComponentOf(*flyer));
    if (flyer->Animation()) flyer->Animation()->ResetIdle();
    flyer->SetDirection(direction);
}

static bool IsOtherHeroThere(const Cell& cell, const MovingElement& flyer) {
    return std::ranges::any_of(cell.Elements(), [&](const Ref<CellElement>& element) {
        return element->Is(ElementKind::Player) && element != &flyer;
    });
}

Routine CE_pinball::Fly(std::shared_ptr<Context> context, Ref<MovingElement> flyer) {
    const Grid& grid = *context->grid;
    PinballPath path(*this, *flyer, context->coords, context->direction, PinballPath::Strikes::Yes);
    path.buffs = &context->pattern->buffs;
    glm::ivec2 place = flyer->MainCell()->coords, direction = flyer->Direction();
    for (auto step = path.Next(); step; step = path.Next()) {
        // std::exchange stores the new direction and yields the old one, so the bounce plays only
        // where the path turns. If he faces another way when the flight begins, the first step
        // counts as a turn too.
        if (std::exchange(direction, step->direction) != step->direction) {
            Dovarozuv::Perform(bounceEffect, EffectComponentOf(*flyer));
            if (bounceDelay > 0) co_await Wait::ForSeconds(bounceDelay);
            if (!flyer || !flyer->MainCell()) co_return;
        }
        const glm::ivec2 next = step->cell->coords;
        if (step->hasHit) Dovarozuv::Perform(hitEffect, EffectTarget::From(*flyer, next, direction));
        // A step in the cell where he already is needs no glide, but its reaction is still awaited
        // below.
        if (next != place) {
            flyer->SetDirection(GridTraversal::DirectionTo(place, next));
            // This is 1 for a neighbour to the side, about 1.41 for one across the corner, and
            // half of that for a bump, whose goal lies between the two cells.
            const float cells = glm::distance(glm::vec2(place), glm::vec2(next)) * (step->isBump ? 0.5f : 1);
            const glm::vec3 goal =
                step->isBump ? grid.LocalMidPoint(place, next) : grid.LocalPointForCell(next);
            co_await flyer->GlideTo(goal, speed * grid.cellSize, cells,
                                    step->isBump ? Easing::QuadraticOut : Easing::Linear);
        }
        if (step->isBump && IsOtherHeroThere(*step->cell, *flyer))
            Dovarozuv::Perform(inTheWay, EffectTarget::From(*flyer, next, direction));
        // The next step is taken only when the reaction to this one is over. He may be gone by
        // then, so he is checked before he is used again.
        co_await AwaitIfAny(std::move(step->reaction));
        if (!flyer || !flyer->MainCell()) co_return;
        place = next;
    }
}

Routine CE_pinball::ComeBack(Ref<MovingElement> flyer) {
    const Time& time = World::Current().time;
    const glm::vec3 start = flyer->Owner().transform.LocalPosition();
    const glm::vec3 end = flyer->CurrentGrid()->LocalPointForCell(*flyer->MainCell());
    // He is already home, so there is no arc to fly.
    if (start == end) co_return;
    const Arc arc(start, end, returnArcHeight);
    // The whole arc is covered at one average speed: 6 units at a returnSpeed of 3 take 2 seconds.
    // Without a positive speed this is 0, and he is back after a single frame.
    const float seconds = returnSpeed > 0 ? arc.CalculateArcLength() / returnSpeed : 0;
    const float begin = time.Now();
    for (float share = 0; share < 1;) {
        co_await NextFrame();
        if (!flyer || !flyer->MainCell()) co_return;
        share = seconds > 0 ? std::min((time.Now() - begin) / seconds, 1.0f) : 1;
        // The arc supplies only x and y, so z stays as it was at the start. The last step sets the
        // end point itself, which leaves no rounding error in his position.
        flyer->Owner().transform.SetLocalPosition(share < 1 ? glm::vec3(arc.Evaluate(share), start.z) : end);
    }
}

// The value of the bool is never read; only its lifetime counts. The camera's callback holds a
// weak pointer to it and returns false as soon as the owner has let go or the flyer is gone.
// Without a camera manager the pointer is returned all the same, and nothing follows him.
std::shared_ptr<void> CE_pinball::FollowWithCamera(Ref<MovingElement> flyer) const {
    auto isFlying = std::make_shared<bool>(true);
    if (auto* camera = CameraMovementManagerXZ::Instance()) {
        // The callback runs after this method has returned, so it copies the settings instead of
        // capturing this. It is mutable because both SmoothDamp objects carry their state from one
        // frame to the next.
        auto follow = [flight = std::weak_ptr(isFlying), flyer, zoomTime = zoomSmoothTime,
                       moveTime = cameraSmoothTime, zoom = targetZoom, zooming = SmoothDamp<float>(),
                       moving = SmoothDamp<glm::vec3>()](CameraRig& rig) mutable {
            if (flight.expired() || !flyer) return false;
            const float seconds = World::Current().time.Delta();
            if (Camera* shown = rig.Cam(); shown && zoom > 0)
                shown->size = zooming.Step(shown->size, zoom, zoomTime, seconds);
            Transform& place = rig.Owner().transform;
            glm::vec3 goal = flyer->Owner().transform.WorldPosition();
            // The camera keeps its own height and follows him only in x and z.
            goal.y = place.WorldPosition().y;
            place.SetWorldPosition(moving.Step(place.WorldPosition(), goal, moveTime, seconds));
            return true;
        };
        auto movement = std::make_shared<CameraMovement>(std::move(follow));
        movement->playerCannotInterrupt = true;
        camera->AddCameraMovement(std::move(movement), true);
    }
    return isFlying;
}

}  // namespace quib
