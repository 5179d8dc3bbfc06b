#pragma once

#include "game/catalog/GameFlags.h"
#include "ui/layout/ShowRule.h"

namespace quib {

/// Shows an object only on certain platforms and in certain game modes.
class UIShowOnPlatforms : public ShowRule {
protected:
    void Listen() override;
    bool IsShown() const override;

private:
    void PlatformChanged(GamePlatform) { Apply(); }
    void ModeChanged(GameMode) { Apply(); }

    GamePlatform showOnPlatforms = GamePlatform::All;
    GameMode showInGameModes = GameMode::All;

    BOOST_DESCRIBE_CLASS(UIShowOnPlatforms, (ShowRule), (), (), (showOnPlatforms, showInGameModes))
};

}  // namespace quib
