#include "battle/hud/buttons/UIComboButton.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"
#include "engine/frame/Time.h"
#include "engine/frame/World.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UIComboButton)

bool UIComboButton::CanBeUsed() const {
    const Battleground& battle = Battleground::Current();
    return battle.CurrentPhase() == Phase::PlayerPlanification && battle.heroes.CanToggleCombo();
}

void UIComboButton::UpdateIcon() {
    if (!icon) return;
    const ActionPatternMask next = Battleground::Current().heroes.GetToggleComboAction();
    icon->SetSprite(next == ActionPatternMask::ComboAttack   ? attack
                    : next == ActionPatternMask::ComboAssist ? assist
                                                             : solo);
    const bool isUsable = CanBeUsed();
    if (isUsable && !wasUsable) Sound::Play(*this, readySound.Get());
    wasUsable = isUsable;
    const double now = World::Current().time.Exact(Clock::Unscaled);
    if (!isUsable) nextNod = now + secondsBetweenNods;
    if (now < nextNod) return;
    nextNod = now + secondsBetweenNods;
    Animate::FromTo(icon->Owner(), 0.6f, "localEulerAngles", glm::vec3(0, 0, 14), glm::vec3(0))
        .Ease(EasingType::Elastic, EasingDirection::Out);
}

void UIComboButton::OnClick() {
    if (CanBeUsed()) Battleground::Current().heroes.ToggleCombo();
}

}  // namespace quib
