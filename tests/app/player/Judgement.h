#pragma once

#include <vector>

namespace quib {

class Battleground;
class CellElement;
class Experience;
class PlayerElement;
struct Situation;

/// How good the plan is that the field shows now, roughly in hitpoints.
class Judgement {
public:
    /// `isForeseen`: the field also shows the plan's outcome.
    Judgement(const Situation& situation, const Experience& experience, bool isForeseen);

    /// If not careful, it ignores all danger to the heroes.
    float Value(bool isCareful);

private:
    float OfBlows();
    float OfPushes(const PlayerElement& hero, const CellElement& thing) const;
    float OfGazes() const;
    float OfPlaces() const;
    float OfPickups() const;
    float OfDangers() const;

    template <class IsMeant>
    bool IsAnyHero(IsMeant isMeant) const;
    bool IsInTheWay(const CellElement& element) const;
    int HurtByHazards(const CellElement& target) const;
    int BitesOfMonsters() const;
    int HurtByCells(PlayerElement& hero) const;

    const Situation& situation;
    const Experience& experience;
    const bool isForeseen;
    const Battleground& battle;
    std::vector<const CellElement*> beaten;  // by the blows
};

}  // namespace quib
