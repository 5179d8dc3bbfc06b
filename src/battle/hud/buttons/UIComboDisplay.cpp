#include "battle/hud/buttons/UIComboDisplay.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/input/BattleInputManager.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "ui/layout/ComesAndGoes.h"

namespace quib {

REGISTER_COMPONENT(UIComboDisplay)

void UIComboDisplay::OnFrame() {
    const ActionPatternType type = HeroBattle::Current().heroes.PlayerCombination();
    const bool isHeld = BattleInputManager::IsConfirmHeld();
    const float angle = World::Current().time.Now(Clock::Unscaled) * turnsPerSecond * 360;
    auto show = [&](Object& rays, ActionPatternType wanted) {
        ComesAndGoes::Show(rays, isHeld && type == wanted);
        rays.transform.SetLocalAngles({0, 0, -angle});
    };
    show(*comboBack, ActionPatternType::ComboAttack);
    show(*comboSide, ActionPatternType::ComboAssist);
}

}  // namespace quib
