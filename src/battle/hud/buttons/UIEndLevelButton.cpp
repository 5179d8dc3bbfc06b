#include "battle/hud/buttons/UIEndLevelButton.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIEndLevelButton)

bool UIEndLevelButton::CanBeUsed() const {
    return Battleground::Current().levelEnder.HasEnder();
}

void UIEndLevelButton::OnClick() {
    Battleground::Current().levelEnder.TriggerLevelEnd();
}

}  // namespace quib
