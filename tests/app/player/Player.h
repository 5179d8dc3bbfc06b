#pragma once

namespace quib {

class Battleground;

/// Somebody who plays battles in the tests.
class Player {
public:
    virtual ~Player() = default;

    /// What the heroes do this turn. The player may decide now.
    virtual void Plan(Battleground& battle) = 0;
};

}  // namespace quib
