#pragma once

#include "game/catalog/GameLoadReference.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Opens the credits. Disabled during battles, because the battle would be lost.
class UIPlayCredits : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    GameLoadReference loadAfterCredits;

    BOOST_DESCRIBE_CLASS(UIPlayCredits, (UIButtonBase), (), (), (loadAfterCredits))
};

}  // namespace quib
