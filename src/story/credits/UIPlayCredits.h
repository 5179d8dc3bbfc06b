#pragma once

#include "game/catalog/GameLoadReference.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Shows the credits.
class UIPlayCredits : public UIButtonBase {
protected:
    void OnClick() override;

private:
    GameLoadReference loadAfterCredits;

    BOOST_DESCRIBE_CLASS(UIPlayCredits, (UIButtonBase), (), (), (loadAfterCredits))
};

}  // namespace quib
