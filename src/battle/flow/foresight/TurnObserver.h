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

/// What happens to one element in one turn.
struct ElementOutcome {
    int lost = 0;             // what the heroes take from its bar; for bosses, what the whole turn takes
    int absorbed = 0;         // the part absorbed by its shield
    int shieldAfterTurn = 0;  // its shield after the others' turn
    /// For a hero, what the heroes' blanket loses until the next turn, less what hearts heal. For others, how
    /// much they take from it.
    int harm = 0;
    bool isStruck = false;   // or pushed, or removed; for heroes, only by others
    bool isWoken = false;    // by the heroes' turn
    bool isStunned = false;  // by the heroes' turn, so it skips its own
    bool isToggled = false;  // a lamp that the heroes' turn puts on or out
    bool isIdle = false;     // heroes: the target has gone before they can strike
    bool vanishes = false;   // during the others' turn
    uint8_t hurtHeroes = 0;  // one bit for each hero it hurts, in their order
    glm::ivec2 place{0};     // where it is after the heroes' turn
};

/// A difference between the cells that an element marks and those it will strike.
struct MarkCorrection {
    /// WillMark: an element that looks for heroes will mark the cell for the following turn.
    enum Kind { WontStrike, WillStrike, WillMark };

    int number;  // the element's index in the field
    glm::ivec2 place;
    Kind kind;
};

/// The complete report on a turn. One copy of the game sends it to another as raw memory.
struct TurnOutcome {
    std::vector<ElementOutcome> elements;  // by index in the field
    std::vector<MarkCorrection> corrections;

    std::string ToText() const;
    /// Empty if the turn couldn't be played.
    static TurnOutcome FromText(std::string_view text, size_t elementCount);
};

/// Observes a turn, from the moment the plans are final to its end, and reports what happens to these
/// elements.
class TurnObserver : public Tracked {
public:
    using Field = std::vector<Ref<CellElement>>;

    explicit TurnObserver(const Field& field);

    bool IsTurnOver() const { return isTurnOver; }
    /// If the turn hasn't ended, reports what has happened so far.
    TurnOutcome Report();

private:
    /// The hitpoints as a bar shows them.
    struct Life {
        explicit Life(const CellElement* element);
        int HeldUntil(const Life& later) const;
        int LostUntil(const Life& later) const;

        int shield = 0, hitpoints = 0;
    };
    struct MarkedCell {
        int number;  // the marking element's index in the field
        glm::ivec2 place;

        bool operator<(const MarkedCell& other) const;
    };

    bool IsHero(size_t number) const;
    glm::ivec2 PlaceOf(size_t number) const;
    bool IsAsleep(size_t number) const;
    bool IsStunned(size_t number) const;
    bool IsLit(size_t number) const;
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
    std::vector<ElementOutcome> outcomes;
    std::vector<Life> lives;                  // at the start
    std::vector<bool> wasAsleep, wasStunned;  // at the start
    std::vector<bool> wasLit;                 // at the start
    std::set<MarkedCell> announced, carriedOut;
    std::set<int> threatening;          // indices of those who had marked cells
    std::set<size_t> struckLater;       // indices of heroes struck during the others' turn
    std::set<MarkedCell> unmarkedHits;  // their blows on cells they hadn't marked
    std::set<MarkedCell> gazeMarks;     // marks for the next turn by those who look for heroes
    int harm = 0;                       // to the heroes
    bool hasStruck = false;             // the hero whose turn it is has struck
    bool strikesLate = false;           // a hero strikes during the others' turn
    bool isTurnOver = false;
};

}  // namespace quib
