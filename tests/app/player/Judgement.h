#pragma once

#include <vector>

namespace quib {

class Battleground;
class CellElement;
class Experience;
class PlayerElement;
struct Situation;

/// What somebody thinks of the plan that the field shows just now. All in hitpoints, more or less.
class Judgement {
public:
    /// `isForeseen`: the field also shows what will come of it.
    Judgement(const Situation& situation, const Experience& experience, bool isForeseen);

    /// Unless careful, it ignores what could hurt the heroes.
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
