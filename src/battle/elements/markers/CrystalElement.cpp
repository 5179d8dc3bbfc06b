/*
 * Plays the breaking of a crystal as one routine: wait, camera, death animation, kills, wait. Each
 * step is awaited before the next, except that the kills come at the start of the animation and
 * not at its end. MarkerCoroutine reads its timing from the fields and leaves the kills to
 * KillEnemies.
 */
#include "battle/elements/markers/CrystalElement.h"

#include "battle/elements/LookAtElement.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/animation/SpriteClip.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(CrystalElement)

static void KillEnemies(CellElement& crystal) {
    // An attack can change the elements on the grid, so the loop runs over a copy and skips those
    // that are gone by their turn.
    for (const Ref<CellElement>& element : ToPooledList(Battle().AllElements()))
        if (element && element->Is(ElementKind::Enemy))
            element->ReceiveAttack({.damage = 1000000, .origin = &crystal, .attacker = &crystal});
}

Routine CrystalElement::MarkerCoroutine() {
    if (waitBefore > 0) co_await Wait::ForSeconds(waitBefore);
    co_await LookAtElement(this, cameraFocusOffset, cameraFocusZoom, cameraFocusDuration);
    // The crystal may have died during the waits above, and then it must not break a second time.
    if (!IsAlive()) co_return;
    Ref<SpriteClip> breaking;
    if (Animation()) {
        Animation()->PlayAnimation(AnimationType::Death, true);
        const AnimationPair death = Animation()->animations.PairFor(AnimationType::Death);
        // One clip gives the length to wait for: the one facing down, or the one facing up if
        // there is none. Without either, the routine goes on at once.
        breaking = death.down ? death.down : death.up;
    }
    if (killRemainingEnemies) KillEnemies(*this);
    if (breaking) co_await Wait::ForSeconds(float(breaking->Length()));
    if (waitAfter > 0) co_await Wait::ForSeconds(waitAfter);
}

}  // namespace quib
