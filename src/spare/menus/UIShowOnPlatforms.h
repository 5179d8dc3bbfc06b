#pragma once

#include "game/catalog/GameFlags.h"
#include "ui/layout/ShowRule.h"

namespace quib {

/// There on these platforms, in these kinds of the game.
class UIShowOnPlatforms : public ShowRule {
protected:
    void Listen() override;
    bool IsShown() const override;

private:
    void PlatformChanged(GamePlatform) { Apply(); }

    GamePlatform showOnPlatforms = GamePlatform::All;
    GameMode showInGameModes = GameMode::All;

    BOOST_DESCRIBE_CLASS(UIShowOnPlatforms, (ShowRule), (), (), (showOnPlatforms, showInGameModes))
};

}  // namespace quib
