/*
 * Brings an object in when it is enabled and takes it out before it is switched off. Show picks
 * the direction, Move animates away between 1 and 0, and SetAway applies each value to the object.
 */
#include "ui/layout/ComesAndGoes.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(ComesAndGoes)

void ComesAndGoes::Show(Object& part, bool isShown) {
    auto* way = part.Get<ComesAndGoes>();
    if (!way || !part.IsActiveInTree()) return part.SetActive(isShown);
    // The two are equal only when the direction changes, so repeated calls don't restart the
    // movement.
    if (way->isLeaving != isShown) return;
    way->isLeaving = !isShown;
    way->Move(isShown ? 0 : 1);
}

void ComesAndGoes::OnCreated() {
    Animate::EnableAccess<&ComesAndGoes::Away, &ComesAndGoes::SetAway>("away");
}

void ComesAndGoes::OnEnabled() {
    isLeaving = false;
    SetAway(1);
    Move(0);
}

void ComesAndGoes::Move(float to) {
    Animate::Stop(*this);
    // Leaving takes 70% of the time and has no delay: with seconds at 1, it lasts 0.7.
    Animate::To(*this, to > 0 ? seconds * 0.7f : seconds, "away", to)
        .Delay(to > 0 ? 0 : delay)
        .Timing(TweenTiming::Menu)
        .Ease(EasingType::Back, to > 0 ? EasingDirection::In : EasingDirection::Out)
        .OnComplete(this, &ComesAndGoes::Arrived);
}

void ComesAndGoes::Arrived(const TweenEventArgs& end) {
    // Stopping a tween isn't completion, so an exit that was reversed leaves the object on.
    if (isLeaving && end.completedBy == TweenCompletedBy::Complete) Owner().SetActive(false);
}

void ComesAndGoes::SetAway(float value) {
    away = value;
    const float size = std::max(1 - away, 0.01f);
    if (from)
        Area().SetContentOffset(*from * away);
    else
        Owner().transform.SetLocalScale({opens ? 1 : size, size, 1});
    if (turn != 0) Owner().transform.SetLocalAngles({0, 0, turn * away});
}

}  // namespace quib
