#pragma once

#include <glm/vec2.hpp>
#include <map>
#include <set>
#include <string>

#include "battle/grid/attacks/DamageResult.h"
#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class Battleground;
class Cell;
class CellElement;
class PlayerElement;
struct ElementAttack;

/// What a player learns by watching a battle: how much an attack hurts, and how far monsters come.
class Experience : public Tracked {
public:
    struct KnownAttack {
        int damage = 10;
        int reach = 4;             // steps, from where the monster stood when the turn was planned
        bool isAnnounced = false;  // it marks the cell one turn earlier
    };

    /// Call it when the player can decide again. Remembers everybody's place.
    void TurnBegins(Battleground& battle);

    const KnownAttack& Of(const CellElement& monster) const;
    /// Whether it has hurt a hero before.
    bool Knows(const CellElement& monster) const;
    /// With the attack that he has planned.
    int DamageOf(const PlayerElement& hero) const;

private:
    void AttackTaken(const ElementAttack& attack, DamageResult result);

    Ref<Battleground> watched;
    // By the monsters' identities: a new one may get the same address as a dead one.
    std::map<uint64_t, glm::ivec2> places;
    std::set<std::pair<uint64_t, const Cell*>> warnings;  // their marks, and the cells
    std::map<std::string, KnownAttack> knownAttacks;      // by the names of monsters and traps
    std::map<std::string, int> heroDamage;                // by hero and attack
};

}  // namespace quib
