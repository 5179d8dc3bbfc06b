/*
 * Counts quick taps and opens the cheats at the last one needed.
 */
#include "ui/main/UIHiddenCheatMenu.h"

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(UIHiddenCheatMenu)

void UIHiddenCheatMenu::OnPointerClick(const PointerEvent&) {
    const float now = World::Current().time.Now(Clock::Unscaled);
    // A longer pause starts a new count. With a timeout of 0.5, taps at 10.0, 10.4 and 11.0 count
    // 1, 2, 1.
    currentCount = now - lastTapTime > timeout ? 1 : currentCount + 1;
    lastTapTime = now;
    if (currentCount < tapCount) return;
    currentCount = 0;
    if (MenuManager* menus = MenuManager::Instance()) menus->OpenCheats();
}

}  // namespace quib
