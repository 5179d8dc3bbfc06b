#pragma once

namespace quib {

class Battleground;

/// Plays battles in the tests.
class Player {
public:
    virtual ~Player() = default;

    /// Plans the heroes' turn. Called when the player can decide.
    virtual void Plan(Battleground& battle) = 0;
};

}  // namespace quib
