/*
 * Animates a single value, away, which SetAway turns into an offset or a scale, and an angle.
 * Enabling the object plays its entrance, and Show can reverse the direction at any point. Only a
 * completed exit switches the object off, in Arrived.
 */
#include "ui/layout/AnimatedVisibility.h"

#include <algorithm>

#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(AnimatedVisibility)

void AnimatedVisibility::Show(Object& part, bool isShown) {
    auto* way = part.Get<AnimatedVisibility>();
    // Switching an inactive object on is enough, since OnEnabled then starts the entrance.
    if (!way || !part.IsActiveInTree()) return part.SetActive(isShown);
    if (way->isLeaving != isShown) return;
    way->isLeaving = !isShown;
    way->Move(isShown ? 0 : 1);
}

void AnimatedVisibility::OnCreated() {
    Animate::EnableAccess<&AnimatedVisibility::Away, &AnimatedVisibility::SetAway>("away");
}

void AnimatedVisibility::OnEnabled() {
    isLeaving = false;
    SetAway(1);
    Move(0);
}

void AnimatedVisibility::Move(float to) {
    Animate::Stop(*this);
    Animate::To(*this, to > 0 ? seconds * 0.7f : seconds, "away", to)
        .Delay(to > 0 ? 0 : delay)
        .Timing(TweenTiming::Menu)
        .Ease(EasingType::Back, to > 0 ? EasingDirection::In : EasingDirection::Out)
        .OnComplete(this, &AnimatedVisibility::Arrived);
}

void AnimatedVisibility::Arrived(const TweenEventArgs& end) {
    // A tween that Move stopped to change direction must not switch the object off.
    if (!isLeaving || end.completedBy != TweenCompletedBy::Complete) return;
    AnnounceEnd(Owner());
    Owner().SetActive(false);
}

void AnimatedVisibility::SetAway(float value) {
    away = value;
    // The Back easing takes away below 0: at -0.1 the size is 1.1. The lower limit keeps the scale
    // from reaching zero.
    const float size = std::max(1 - away, 0.01f);
    if (from)
        Area().SetContentOffset(*from * away);
    else
        Owner().transform.SetLocalScale({opens ? 1 : size, size, 1});
    if (turn != 0) Owner().transform.SetLocalAngles({0, 0, turn * away});
}

}  // namespace quib
