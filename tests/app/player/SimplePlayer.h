#pragma once

#include <set>

#include "app/player/Player.h"

namespace quib {

class PlayerElement;

/// A player who doesn't think. He drags heroes with a finger, as people do. A level that he wins is too easy.
class SimplePlayer : public Player {
public:
    enum Kind {
        Straight,  // walks up to the nearest monster each turn, and ignores all marks
        Runner,    // goes to the exit, and ignores everybody on the way
        Stander,   // walks up to the nearest monster once, then only ends turns
        Idle,      // only ends turns
    };

    explicit SimplePlayer(Kind kind) : kind(kind) {}

    void Plan(Battleground& battle) override;

private:
    void MoveHero(Battleground& battle, PlayerElement& hero);

    const Kind kind;
    std::set<const PlayerElement*> arrived;  // have been next to a monster
};

}  // namespace quib
