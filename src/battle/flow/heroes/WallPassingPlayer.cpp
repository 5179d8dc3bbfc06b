/*
 * Changes a hero's speed and animations while his path runs through shadow walls. The hook before
 * a step handles the way in and the hook after it the way out. Both go by isInWall, so a wall of
 * several cells plays each transition once.
 */
#include "battle/flow/heroes/WallPassingPlayer.h"

#include "battle/grid/field/Cell.h"
#include "battle/grid/field/Holds.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SlimePlayerElement)
REGISTER_COMPONENT(MirellePlayerElement)

Routine WallPassingPlayer::Play(const AnimationPair& animation) {
    return Animation() ? Animation()->PlayAnimationAndWait(animation) : Routine();
}

Routine WallPassingPlayer::OnPathWillEnterCell(Ref<Cell> target) {
    if (isInWall || !Holds(*target, ElementKind::ShadowWall)) return {};
    isInWall = true;
    const WallPassage way = PassageThroughWalls();
    // A passage without a speed of its own keeps the current one.
    if (way.moveSpeed > 0) currentMoveSpeed = way.moveSpeed;
    if (Animation()) Animation()->ChangeIdle(way.idle);
    return Play(way.enter);
}

Routine WallPassingPlayer::OnPathEnterCell(Ref<Cell> target, bool isLastCell) {
    co_await AwaitIfAny(PlayerElement::OnPathEnterCell(target, isLastCell));
    // From one wall cell to the next he stays as he is.
    if (!isInWall || !MainCell() || Holds(*target, ElementKind::ShadowWall)) co_return;
    isInWall = false;
    currentMoveSpeed = moveSpeed;
    if (Animation()) Animation()->ResetIdle();
    co_await AwaitIfAny(Play(PassageThroughWalls().exit));
    if (Animation()) Animation()->PlayAnimation(AnimationType::Move, true);
}

}  // namespace quib
