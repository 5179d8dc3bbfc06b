#pragma once

#include <vector>

namespace quib {

class Battleground;
class CellElement;
class Experience;
class PlayerElement;
struct Situation;

/// How good the plan is that the field shows now, roughly in hitpoints.
class PlanRating {
public:
    /// `isForeseen`: the field also shows the plan's outcome.
    PlanRating(const Situation& situation, const Experience& experience, bool isForeseen);

    /// If not careful, it ignores all danger to the heroes.
    float Value(bool isCareful);

private:
    float RateAttacks();
    float RatePushes(const PlayerElement& hero, const CellElement& thing) const;
    float RateBossAims() const;
    float RatePositions() const;
    float RatePickups() const;
    float RateDangers() const;

    template <class IsMeant>
    bool IsAnyHero(IsMeant isMeant) const;
    bool IsInTheWay(const CellElement& element) const;
    int DamageByHazards(const CellElement& target) const;
    int ExpectedMonsterDamage() const;
    int DamageByCells(PlayerElement& hero) const;

    const Situation& situation;
    const Experience& experience;
    const bool isForeseen;
    const Battleground& battle;
    std::vector<const CellElement*> beaten;  // by the blows
};

}  // namespace quib
