#include "ui/main/UIQuitButton.h"

#include "engine/data/Describe.h"
#include "engine/frame/Application.h"
#include "input/haptics/Rumbler.h"

namespace quib {

REGISTER_COMPONENT(UIQuitButton)

void UIQuitButton::OnClick() {
    Rumbler::Current().SetActiveDevice(nullptr);  // otherwise it would keep rumbling after the game has ended
    World::Current().Part<Application>().Quit();
}

}  // namespace quib
