#pragma once

#include <glm/vec2.hpp>
#include <map>
#include <set>
#include <vector>

#include "app/player/Experience.h"
#include "app/player/Player.h"
#include "app/player/Situation.h"
#include "engine/basics/Random.h"

namespace quib {

class PlayerElement;

/// Plays battles as a person does: tries plans with the heroes' own controls, looks at what the field shows
/// for each, and keeps the best. He knows only what can be seen, and learns from attacks. The same seed plays
/// the same way.
class SkilledPlayer : public Player {
public:
    /// If not careful, he ignores all danger to the heroes.
    explicit SkilledPlayer(uint64_t seed, bool isCareful = true);

    void Plan(Battleground& battle) override;

private:
    struct Move {
        Ref<PlayerElement> hero;
        std::vector<glm::ivec2> steps{};  // each a direction
        glm::ivec2 look{0};               // zero: in the direction of his last step

        bool operator==(const Move&) const = default;
    };
    struct Idea {
        float value;
        std::vector<Move> plan;
        bool isTogether = false;  // the heroes end up side by side
    };

    void NoticeRepetition();
    std::vector<Move> MovesOf(PlayerElement& hero) const;
    bool IsWorthFacing(PlayerElement& hero, glm::ivec2 from, glm::ivec2 direction) const;

    void Remember(const std::vector<Move>& plan, float value);
    std::vector<Move> RecheckBestPlans();
    void FaceSameDirection(std::vector<Move>& plan);
    size_t PickAlternative(const std::vector<Idea>& all, size_t from);
    void Try(const std::vector<Move>& plan);
    void MoveHero(const Move& move);

    /// `isForeseen`: he has waited until the field shows the plan's outcome.
    float RatePlan(bool isForeseen);

    const bool isCareful;
    Random chance;
    Experience experience;
    std::set<std::vector<int>> seen;  // what the field looked like at the start of each of his turns
    int repetitionPenalty = 0;

    // Of this turn.
    Ref<Battleground> battle;
    Situation situation;
    std::vector<std::vector<Move>> moves;    // for each hero
    std::map<std::vector<int>, Idea> ideas;  // the best one for each combination of the heroes' places
    std::vector<Move> tried;                 // the plan being tried
};

}  // namespace quib
