#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "game/flow/NewItemNotice.h"

namespace engine {
class SpriteClip;
}

namespace quib {

class Menu;

/// The button that opens the main menu says that there is new music in it, until the player has looked: in
/// the battle in which it was found, and in the house after that.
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
    void Tell();

    Ref<Object> unreadBadge;
    Ref<Object> announcement;  // once, when it is found: the badge comes back as often as its button does
    Ref<SpriteClip> newMusicAnimation;
    float animationLength = -1;  // seconds until the badge shows; below 0 as long as the clip

    Ref<Menu> mainMenu;

    BOOST_DESCRIBE_CLASS(UIMenuButtonUnreadBadge, (Component), (), (),
                         (unreadBadge, announcement, newMusicAnimation, animationLength))
};

}  // namespace quib
