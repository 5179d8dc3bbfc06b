#pragma once

#include <glm/vec2.hpp>
#include <map>
#include <set>
#include <vector>

#include "app/player/Errands.h"
#include "app/player/Experience.h"
#include "app/player/FlightPlan.h"
#include "app/player/Player.h"
#include "app/player/PushPlan.h"
#include "app/player/WayMap.h"
#include "engine/basics/Random.h"

namespace quib {

class PlayerElement;

/// Plays battles as a person does: tries plans with the heroes' own controls, looks at what the field shows
/// for each, and keeps the one he likes best. He knows only what can be seen, and learns from blows. The same
/// seed plays the same way.
class Gamer : public Player {
public:
    /// Who isn't careful plays as well, but nothing that could hurt the heroes counts for him.
    explicit Gamer(uint64_t seed, bool isCareful = true);

    void Plan(Battleground& battle) override;

private:
    struct Move {
        Ref<PlayerElement> hero;
        std::vector<glm::ivec2> steps{};  // each a direction
        glm::ivec2 look{0};               // none: along his last step

        bool operator==(const Move&) const = default;
    };
    struct Idea {
        float value;
        std::vector<Move> plan;
        bool isTogether = false;  // the heroes end side by side
    };
    struct HeroView {
        Ref<PlayerElement> hero;
        WayMap ways;      // to what he has to do
        WayMap openWays;  // the same while the other one holds a door for him
        std::vector<Move> moves;
    };
    struct DoorView {
        struct Opener {
            glm::ivec2 place;
            bool isButton;  // counts as long as somebody stands there
            WayMap::Doors doors;
        };

        /// Those that stay shut if somebody uses this one.
        WayMap::Doors ShutAfter(const Opener& opener) const;

        WayMap::Doors shut;         // also those that are only held open
        WayMap::Doors shutForGood;  // nobody can hold them
        std::vector<Opener> openers;
    };
    struct Threat {
        Ref<CellElement> monster;
        WayMap ways;
    };

    void Look();
    void LookAtThings();
    bool IsHeldFor(const PlayerElement& hero, glm::ivec2 place) const;
    std::vector<WayMap::Place> PlacesForFlight(const PlayerElement& hero) const;
    void NoticeRepetition();
    DoorView LookAtDoors() const;
    std::vector<Move> MovesOf(PlayerElement& hero) const;
    bool IsWorthALook(PlayerElement& hero, glm::ivec2 from, glm::ivec2 direction) const;

    void Remember(const std::vector<Move>& plan, float value);
    std::vector<Move> BestOnSecondThought();
    void LookTheSameWay(std::vector<Move>& plan);
    size_t SomethingElse(const std::vector<Idea>& all, size_t from);
    void Try(const std::vector<Move>& plan);
    void Lead(const Move& move);

    // What he thinks of what he has planned. All in hitpoints, more or less.

    float Judge();
    int HurtByHazards(const CellElement& target) const;
    float JudgeBlows();
    float JudgePushes(const PlayerElement& hero, const CellElement& thing) const;
    bool IsInTheWay(const CellElement& element) const;
    float JudgeGazes() const;
    float JudgePlaces() const;
    float JudgePickups() const;
    float JudgeDangers() const;

    const bool isCareful;
    Random chance;
    Experience experience;
    std::set<std::vector<int>> seen;  // how the field has looked at the beginnings of his turns
    int boredom = 0;

    // Of this turn.
    Ref<Battleground> battle;
    Errands errands;
    FlightPlan flight;
    std::vector<glm::ivec2> buttons;  // that hold a door
    std::vector<HeroView> heroes;
    std::vector<Threat> threats;
    std::vector<std::pair<Ref<CellElement>, PushPlan>> things;  // to be pushed somewhere
    std::map<std::vector<int>, Idea> ideas;                     // the best one for each places of the heroes
    std::vector<Move> tried;                                    // is planned just now
    bool isForeseen = false;                                    // the field shows what will come of that
    std::vector<const CellElement*> beaten;                     // by that
};

}  // namespace quib
