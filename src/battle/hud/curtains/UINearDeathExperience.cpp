#include "battle/hud/curtains/UINearDeathExperience.h"

#include <algorithm>

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/SharedHitpointsModule.h"
#include "engine/data/Describe.h"
#include "engine/ui/UiImage.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UINearDeathExperience)

void UINearDeathExperience::OnEnabled() {
    container = nullptr;
    WhileEnabled(Battle().OnPhaseChanged, &UINearDeathExperience::PhaseChanged);
    FindContainer();
}

void UINearDeathExperience::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelStart) FindContainer();
}

void UINearDeathExperience::FindContainer() {
    if (!container) {
        container = SharedHitpointsModule::GetSharedContainer(groupName);
        if (container) WhileEnabled(container->OnHitpointsChanged, &UINearDeathExperience::HitpointsChanged);
    }
    Update(0);
}

void UINearDeathExperience::HitpointsChanged(const HitpointsEventArgs& args) {
    Update(args.attack.skipAnimations ? 0 : animationTime);
}

void UINearDeathExperience::Update(float seconds) {
    auto& image = *Get<UiImage>();
    // As on the blanket: a heart raises the maximum for a turn, which brings the end no nearer.
    const int whole = std::max(1, SharedHitpointsModule::GetSharedMaximum(groupName));
    const float life = container ? float(container->Hitpoints()) / float(whole) : 1;
    const Color color = ColorAt(life, keyframes);
    Animate::Stop(image);
    if (seconds <= 0) return image.SetColor(color);
    Animate::To(image, seconds, "color", color).Ease(EasingType::Circular, EasingDirection::InOut);
}

Color UINearDeathExperience::ColorAt(float life, const std::vector<Keyframe>& keyframes) {
    const Color clear{0, 0, 0, 0};
    Keyframe below{0, clear}, above{1, clear};
    for (const Keyframe& one : keyframes)
        if (one.life <= life && one.life >= below.life)
            below = one;
        else if (one.life > life && one.life <= above.life)
            above = one;
    const float way = above.life - below.life;
    const float share = way > 0 ? std::clamp((life - below.life) / way, 0.0f, 1.0f) : 0;
    return TweenMath<Color>::Between(below.color, above.color, share);
}

}  // namespace quib
