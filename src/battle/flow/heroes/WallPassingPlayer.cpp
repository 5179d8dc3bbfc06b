#include "battle/flow/heroes/WallPassingPlayer.h"

#include <algorithm>

#include "battle/grid/field/Cell.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SlimePlayerElement)
REGISTER_COMPONENT(MirellePlayerElement)

static bool HasShadowWall(const Cell& cell) {
    return std::ranges::any_of(cell.Elements(), [](const Ref<CellElement>& element) {
        return element->Is(ElementKind::ShadowWall);
    });
}

Routine WallPassingPlayer::Play(const AnimationPair& animation) {
    return Animation() ? Animation()->PlayAnimationAndWait(animation) : Routine();
}

Routine WallPassingPlayer::OnPathWillEnterCell(Ref<Cell> target) {
    if (isInWall || !HasShadowWall(*target)) return {};
    isInWall = true;
    const Way way = WayThroughWalls();
    if (way.moveSpeed > 0) currentMoveSpeed = way.moveSpeed;
    if (Animation()) Animation()->ChangeIdle(way.idle);
    return Play(way.enter);
}

Routine WallPassingPlayer::OnPathEnterCell(Ref<Cell> target, bool isLastCell) {
    co_await AwaitIfAny(PlayerElement::OnPathEnterCell(target, isLastCell));
    if (!isInWall || !MainCell() || HasShadowWall(*target)) co_return;
    isInWall = false;
    currentMoveSpeed = moveSpeed;
    if (Animation()) Animation()->ResetIdle();
    co_await AwaitIfAny(Play(WayThroughWalls().exit));
    if (Animation()) Animation()->PlayAnimation(AnimationType::Move, true);
}

}  // namespace quib
