#pragma once

#include "game/catalog/GameLoadReference.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

class GameSave;

/// Continues where the player left off.
class UIContinueButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    void SaveLoaded(GameSave&) { UpdateInteractable(); }
    void UpdateInteractable();

    GameLoadReference fallbackLoad;  // for saved games without a location

    BOOST_DESCRIBE_CLASS(UIContinueButton, (UIButtonBase), (), (), (fallbackLoad))
};

}  // namespace quib
