#pragma once

#include <vector>

#include "game/flow/GameState.h"
#include "ui/layout/ShowRule.h"

namespace quib {

/// Shows an object only in certain states of the game, such as in the house or in battles.
class UIShowInGameStates : public ShowRule {
protected:
    void Listen() override;
    bool IsShown() const override;

private:
    struct StateCondition {
        GameState gameState = GameState::Unknown;
        bool show = false;

        BOOST_DESCRIBE_CLASS(StateCondition, (), (gameState, show), (), ())
    };
    void StateChanged(GameState, GameState) { Apply(); }

    std::vector<StateCondition> gameStates;
    bool showInOtherStates = false;

    BOOST_DESCRIBE_CLASS(UIShowInGameStates, (ShowRule), (), (), (gameStates, showInOtherStates))
};

}  // namespace quib
