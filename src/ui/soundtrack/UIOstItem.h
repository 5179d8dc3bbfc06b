#pragma once

#include "engine/objects/Component.h"
#include "game/save/GameProgression.h"

namespace quib {

class GameSave;
class OSTItem;
class UIIItemUnreadBadge;
class UIOstButton;

/// A piece of music on the page of the soundtrack. Stands beside its UIOstButton, which calls PlayOST.
class UIOstItem : public Component {
public:
    void PlayOST();
    void CheckRequirements();

    OSTItem* Item() const { return oSTItem.Get(); }
    /// Its button, which can be used as soon as the piece is found.
    UIOstButton* Button() const;
    void ShowPlaying(bool value);

protected:
    void OnEnabled() override;

private:
    void SaveLoaded(GameSave&) { CheckRequirements(); }

    Ref<OSTItem> oSTItem;
    Ref<Object> title;  // there as soon as the piece is found
    Ref<Object> playingEffect;
    Ref<UIIItemUnreadBadge> unreadBadge;
    Requirements requirements;  // beside that it is found

    BOOST_DESCRIBE_CLASS(UIOstItem, (Component), (), (),
                         (oSTItem, title, playingEffect, unreadBadge, requirements))
};

}  // namespace quib
