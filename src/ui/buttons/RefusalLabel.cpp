/*
 * Shows a text above a control that was refused, and hides it after a set time, or sooner when a
 * finger goes down outside the interface. Refuse sets the text first, because PlaceAbove measures
 * the label before moving it up past the other controls. The handle of the running routine tells
 * Withdraw whether there is still something to hide.
 */
#include "ui/buttons/RefusalLabel.h"

#include <algorithm>
#include <glm/vector_relational.hpp>

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/ui/Layouts.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(RefusalLabel)

/// Where the control will be once it has grown to its full size, and its key with it.
Rect RefusalLabel::PlaceOf(UiRect& control) const {
    constexpr float key = 22;  // beyond the control
    // The control's own scale and rotation are left out, so one that is still growing counts at
    // full size.
    const Transform &around = control.Owner().Parent()->transform, &own = control.Owner().transform;
    const Rect area = control.LocalRect();
    auto toRoom = [&](glm::vec2 corner) {
        return glm::vec2(
            Owner().transform.ToLocal(around.ToWorld(own.LocalPosition() + glm::vec3(corner, 0))));
    };
    // The margin goes on both sides: corners at 100 and 200 give a place from 78 to 222.
    const glm::vec2 min = toRoom(area.min) - key;
    return {min, toRoom(area.Max()) + key - min};
}

void RefusalLabel::PlaceAbove(UiRect& control, const std::vector<UiRect*>& others) {
    // The label's pivot is as far to the left in the label as the control is on the screen, so the label
    // never leaves the screen.
    const Rect bounds = control.BoundsIn(Owner().transform), room = Area().LocalRect();
    // In a room from 0 to 1000, a center at 800 gives 0.8, and a label 300 wide reaches from 560
    // to 860.
    const float share = (bounds.Center().x - room.min.x) / room.size.x;
    // The text has just changed, so the size read below could still be the old one without this.
    World::Current().Part<Layouts>().Rebuild(*label);
    UiRect& rect = UiRect::Of(*label);
    const glm::vec2 size = rect.LocalRect().size;
    glm::vec2 min(bounds.Center().x - size.x * share, bounds.Max().y);
    std::vector<Rect> places;
    for (UiRect* other : others)
        if (other != &control) places.push_back(PlaceOf(*other));
    // Lowest first, so one pass is enough: the label only moves up, and never into a place already
    // checked.
    std::ranges::sort(places, {}, [](const Rect& place) { return place.min.y; });
    for (const Rect& place : places)
        if (glm::all(glm::lessThan(min, place.Max())) && glm::all(glm::lessThan(place.min, min + size)))
            min.y = place.Max().y;
    rect.SetPivot({share, 0});
    rect.SetAnchoredPosition({room.size.x * share, min.y - room.min.y});
}

void RefusalLabel::Refuse(UiRect& control, const std::string& key, const std::vector<UiRect*>& others) {
    text->SetKey(key);
    // Otherwise the earlier wait could end during this one and hide the label too soon.
    showing.Stop();
    Start(Show(), showing);
    PlaceAbove(control, others);
    Sound::Play(*this, sound.Get());
    Animate::FromTo(control.Owner(), 0.35f, "localEulerAngles", glm::vec3(0, 0, 9), glm::vec3(0))
        .Timing(TweenTiming::Menu)
        .Ease(EasingType::Elastic, EasingDirection::Out);
}

void RefusalLabel::OnEnabled() {
    WhileEnabled(World::Current().Part<Fingers>().OnDown, &RefusalLabel::FingerDown);
}

void RefusalLabel::OnDisabled() {
    if (label) label->SetActive(false);
}

Routine RefusalLabel::Show() {
    AnimatedVisibility::Show(*label, true);
    co_await Wait::ForUnscaledSeconds(seconds);
    AnimatedVisibility::Show(*label, false);
}

void RefusalLabel::Withdraw() {
    if (!showing.IsRunning()) return;
    showing.Stop();
    AnimatedVisibility::Show(*label, false);
}

void RefusalLabel::FingerDown(const Finger& finger) {
    if (!finger.startedOverUi) Withdraw();
}

}  // namespace quib
