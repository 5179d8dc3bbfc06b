#include "battle/hud/buttons/UIComboDisplay.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/ui/UiImage.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UIComboDisplay)

void UIComboDisplay::OnFrame() {
    const HeroPair& heroes = HeroBattle::Current().heroes;
    const ActionPatternType type = heroes.PlayerCombination();
    const float opacity = !heroes.IsComboInVain() ? 1 : heroes.DoesAnyEscapeCombo() ? 0 : 0.3f;
    const float angle = World::Current().time.Now(Clock::Unscaled) * turnsPerSecond * 360;
    auto show = [&](const Ref<Object>& rays, ActionPatternType wanted) {
        if (!rays) return;
        AnimatedVisibility::Show(*rays, type == wanted);
        rays->transform.SetLocalAngles({0, 0, -angle});
        if (auto* picture = rays->Get<UiImage>()) picture->SetColor(picture->GetColor().WithA(opacity));
    };
    show(comboNone, ActionPatternType::Solo);
    show(comboBack, ActionPatternType::ComboAttack);
    show(comboSide, ActionPatternType::ComboAssist);
}

}  // namespace quib
