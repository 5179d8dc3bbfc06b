#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "battle/flow/patterns/ActionPattern.h"
#include "battle/grid/Phase.h"
#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class CellElement;
class PlayerElement;
enum class DamageResult;
struct ElementAttack;
struct HitpointsEventArgs;

/// What becomes of one element on the field in one turn.
struct Fate {
    int lost = 0;            // what the heroes take of what his bar shows; bosses: what the whole turn does
    int held = 0;            // of that, by his shield
    int shieldLater = 0;     // what he has of one when the others have had their turn, too
    int harm = 0;            // heroes: what it takes of their blanket until the next turn, or less than 0 if
                             // hearts mend more. Others: what they take of it
    bool isStruck = false;   // or pushed, or taken away. Heroes: by others
    bool isWoken = false;    // by what the heroes do
    bool isStunned = false;  // likewise: he sits out his turn
    bool isIdle = false;     // heroes: whom he would strike is gone before it is his turn
    bool vanishes = false;   // while the others have their turn
    uint8_t harms = 0;       // a bit for each hero whom he hurts, in their order
    glm::ivec2 place{0};     // where he is when the heroes are done
};

/// What a plan changes about the cells that an element marks.
struct MarkCorrection {
    /// WillMark: those that look for heroes will mark it for the turn after this one.
    enum Kind { WontStrike, WillStrike, WillMark };

    int number;  // of the element, in the field
    glm::ivec2 place;
    Kind kind;
};

/// Everything that is told about a turn. It goes from one copy of the game to another as it lies in memory.
struct TurnOutcome {
    std::vector<Fate> fates;  // by number
    std::vector<MarkCorrection> corrections;

    std::string ToText() const;
    /// None if the turn couldn't be played.
    static TurnOutcome FromText(std::string_view text, size_t fateCount);
};

/// Sees a turn from the moment in which the heroes have been planned to its end, and tells what came of it
/// for each of these.
class TurnWitness : public Tracked {
public:
    using Field = std::vector<Ref<CellElement>>;

    explicit TurnWitness(const Field& field);

    bool IsTurnOver() const { return isTurnOver; }
    /// If the turn has no end, what has happened so far counts.
    TurnOutcome Tell();

private:
    /// The hitpoints as a bar shows them.
    struct Life {
        explicit Life(const CellElement* element);
        int HeldUntil(const Life& later) const;
        int LostUntil(const Life& later) const;

        int shield = 0, hitpoints = 0;
    };
    struct MarkedCell {
        int number;  // of whose mark it is, in the field
        glm::ivec2 place;

        bool operator<(const MarkedCell& other) const;
    };

    bool IsHero(size_t number) const;
    glm::ivec2 PlaceOf(size_t number) const;
    bool IsAsleep(size_t number) const;
    bool IsStunned(size_t number) const;
    std::set<MarkedCell> LookAtMarks() const;

    void PhaseWillChange(Phase from, Phase to);
    void HeroesAreDone();
    void OthersAreDone();
    void BossesAreDone();
    void CountLosses();
    Routine HeroStrikes();
    void HeroIsDone(PlayerElement& hero, const std::shared_ptr<ActionPattern::Context>& attack);
    void AttackTaken(const ElementAttack& attack, DamageResult result);
    void HeroIsStruck(const ElementAttack& attack);
    void BlanketChanged(const HitpointsEventArgs& change);
    void Blame(const ElementAttack& attack, int taken);

    const Field& field;
    std::vector<Fate> fates;
    std::vector<Life> lives;                  // at the beginning
    std::vector<bool> wasAsleep, wasStunned;  // then
    std::set<MarkedCell> announced, carriedOut;
    std::set<int> threatening;     // those who had marked cells, by number
    std::set<MarkedCell> strokes;  // of these, on other cells
    std::set<MarkedCell> gazes;    // what will be marked next by who looks for heroes
    int harm = 0;                  // to them
    bool hasStruck = false;        // the hero whose turn it is
    bool strikesLate = false;      // one of the heroes, when the others have their turn
    bool isTurnOver = false;
};

}  // namespace quib
