#pragma once

#include "game/catalog/GameFlags.h"
#include "ui/layout/ShowRule.h"

namespace quib {

/// Shows an object only in certain game modes.
class UIShowInGameModes : public ShowRule {
protected:
    void Listen() override;
    bool IsShown() const override;

private:
    void ModeChanged(GameMode) { Apply(); }

    GameMode showInModes = GameMode::All;

    BOOST_DESCRIBE_CLASS(UIShowInGameModes, (ShowRule), (), (), (showInModes))
};

}  // namespace quib
