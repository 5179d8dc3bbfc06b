#include "ui/buttons/RefusalLabel.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(RefusalLabel)

void RefusalLabel::Refuse(UiRect& control, const std::string& key) {
    text->SetKey(key);
    // The label's pivot is as far to the left in the label as the control is on the screen, so the label
    // never leaves the screen.
    const Rect bounds = control.BoundsIn(Owner().transform), room = Area().LocalRect();
    const float share = (bounds.Center().x - room.min.x) / room.size.x;
    UiRect& rect = UiRect::Of(*label);
    rect.SetPivot({share, 0});
    rect.SetAnchoredPosition({room.size.x * share, bounds.Max().y - room.min.y});
    showing.Stop();
    Start(Show(), showing);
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

void RefusalLabel::FingerDown(const Finger& finger) {
    if (finger.startedOverUi || !showing.IsRunning()) return;
    showing.Stop();
    AnimatedVisibility::Show(*label, false);
}

}  // namespace quib
