#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "game/flow/NewItemNotice.h"

namespace engine {
class SpriteClip;
}

namespace quib {

class Menu;

/// A badge on the button that opens the main menu. Announces new music until the player has opened the menu,
/// in the battle where it was found and afterwards in the house.
class UIMenuButtonUnreadBadge : public Component, public NewItemNotice {
public:
    static UIMenuButtonUnreadBadge* Main();

    Routine NewMusicCoroutine() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void RegisterForMainMenuOpen();
    void MainMenuOpened(Menu&);
    void Announce();

    Ref<Object> unreadBadge;
    Ref<Object> announcement;  // shown once for each find, while the badge returns every time the button does
    Ref<SpriteClip> newMusicAnimation;
    float animationLength = -1;  // seconds until the badge appears; negative: the length of the clip

    Ref<Menu> mainMenu;

    BOOST_DESCRIBE_CLASS(UIMenuButtonUnreadBadge, (Component), (), (),
                         (unreadBadge, announcement, newMusicAnimation, animationLength))
};

}  // namespace quib
