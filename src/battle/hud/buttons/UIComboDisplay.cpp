#include "battle/hud/buttons/UIComboDisplay.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UIComboDisplay)

void UIComboDisplay::OnFrame() {
    const ActionPatternType type = HeroBattle::Current().heroes.PlayerCombination();
    const float angle = World::Current().time.Now(Clock::Unscaled) * turnsPerSecond * 360;
    auto show = [&](const Ref<Object>& rays, ActionPatternType wanted) {
        if (!rays) return;
        AnimatedVisibility::Show(*rays, type == wanted);
        rays->transform.SetLocalAngles({0, 0, -angle});
    };
    show(comboNone, ActionPatternType::Solo);
    show(comboBack, ActionPatternType::ComboAttack);
    show(comboSide, ActionPatternType::ComboAssist);
}

}  // namespace quib
