/*
 * Announces new music on a button and keeps the state in NewItemNotice::News, a part of the World
 * rather than of the button. NewMusicCoroutine raises the news, plays the clip, waits and calls
 * Announce; OnEnabled calls it again while the news is unseen.
 */
#include "ui/soundtrack/UIMenuButtonUnreadBadge.h"

#include <utility>

#include "core/objects/InstanceOf.h"
#include "engine/animation/SpriteClip.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "ui/menus/Menu.h"

namespace quib {

REGISTER_COMPONENT(UIMenuButtonUnreadBadge)

static NewItemNotice::News& CurrentNews() {
    return World::Current().Part<NewItemNotice::News>();
}

UIMenuButtonUnreadBadge* UIMenuButtonUnreadBadge::Main() {
    return InstanceOf<UIMenuButtonUnreadBadge>().Get();
}

void UIMenuButtonUnreadBadge::OnEnabled() {
    InstanceOf<UIMenuButtonUnreadBadge>() = this;
    if (announcement) announcement->SetActive(false);
    if (unreadBadge) unreadBadge->SetActive(false);
    if (!CurrentNews().areUnseen) return;
    RegisterForMainMenuOpen();
    Announce();
}

/// The button may have been inactive when the news came.
void UIMenuButtonUnreadBadge::Announce() {
    // exchange returns the old flag and sets it: the first call finds false and shows the
    // announcement, the next finds true and hides it.
    if (announcement) announcement->SetActive(!std::exchange(CurrentNews().areExplained, true));
    if (unreadBadge) unreadBadge->SetActive(true);
}

void UIMenuButtonUnreadBadge::OnDisabled() {
    Ref<UIMenuButtonUnreadBadge>& main = InstanceOf<UIMenuButtonUnreadBadge>();
    // Another button may have taken the place since, and must then keep it.
    if (main == this) main = nullptr;
    mainMenu = nullptr;  // it is no longer subscribed to
}

void UIMenuButtonUnreadBadge::RegisterForMainMenuOpen() {
    const MenuManager* menus = MenuManager::Instance();
    // A mainMenu that is set means the subscription exists; OnEnabled and NewMusicCoroutine can
    // both get here.
    if (mainMenu || !menus) return;
    mainMenu = menus->GetMenu(MenuId::Main);
    if (mainMenu) WhileEnabled(mainMenu->OnMenuOpen, &UIMenuButtonUnreadBadge::MainMenuOpened);
}

void UIMenuButtonUnreadBadge::MainMenuOpened(Menu&) {
    CurrentNews().areUnseen = false;
    if (unreadBadge) unreadBadge->SetActive(false);
}

Routine UIMenuButtonUnreadBadge::NewMusicCoroutine() {
    // Set before the wait, so that OnEnabled picks up the news if the button is enabled again
    // meanwhile.
    CurrentNews().areUnseen = true;
    CurrentNews().areExplained = false;
    RegisterForMainMenuOpen();
    float wait = animationLength;
    if (newMusicAnimation) {
        auto* player = Get<SpriteAnimationPlayer>();
        (player ? *player : Owner().Add<SpriteAnimationPlayer>()).Play(newMusicAnimation);
        if (wait < 0) wait = float(newMusicAnimation->Length());
    }
    // With the default of -1 and no clip, wait is still negative and the announcement comes at
    // once.
    if (wait > 0) co_await Wait::ForSeconds(wait);
    Announce();
}

}  // namespace quib
