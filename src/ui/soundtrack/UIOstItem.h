#pragma once

#include "engine/objects/Component.h"
#include "game/save/GameProgression.h"

namespace quib {

class GameSave;
class OSTItem;
class UIIItemUnreadBadge;
class UIOstButton;

/// A piece on the soundtrack page. Attached beside its UIOstButton, which calls PlayOST.
class UIOstItem : public Component {
public:
    void PlayOST();
    void CheckRequirements();

    OSTItem* Item() const { return oSTItem.Get(); }
    /// Its button, usable once the piece has been found.
    UIOstButton* Button() const;
    void ShowPlaying(bool value);

protected:
    void OnEnabled() override;

private:
    void SaveLoaded(GameSave&) { CheckRequirements(); }

    Ref<OSTItem> oSTItem;
    Ref<Object> title;  // active once the piece has been found
    Ref<Object> playingEffect;
    Ref<UIIItemUnreadBadge> unreadBadge;
    Requirements requirements;  // in addition to having been found

    BOOST_DESCRIBE_CLASS(UIOstItem, (Component), (), (),
                         (oSTItem, title, playingEffect, unreadBadge, requirements))
};

}  // namespace quib
