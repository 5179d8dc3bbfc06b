#pragma once

#include <set>

#include "app/player/Player.h"

namespace quib {

class PlayerElement;

/// A player who doesn't think. He drags heroes with a finger, as people do. A level that he wins has asked
/// nothing.
class Simpleton : public Player {
public:
    enum Kind {
        Straight,  // walks up to the nearest monster each turn, whatever the marks say
        Runner,    // goes to the exit, whoever stands there
        Stander,   // walks up to the nearest monster once, then only ends turns
        Idle,      // only ends turns
    };

    explicit Simpleton(Kind kind) : kind(kind) {}

    void Plan(Battleground& battle) override;

private:
    void Lead(Battleground& battle, PlayerElement& hero);

    const Kind kind;
    std::set<const PlayerElement*> arrived;  // beside a monster, at some time
};

}  // namespace quib
