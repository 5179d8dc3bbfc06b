#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/flow/foresight/TurnWitness.h"
#include "engine/events/Multicast.h"
#include "engine/frame/Rehearsal.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class Cell;

/// What will come of the heroes' plans. Nobody reckons it: each time that a plan changes, a copy of the game
/// takes it over, plays the turn to its end and tells. So whatever is added to the rules is foreseen, too.
/// Where the system makes no copies nothing is known, and the field shows what the attacks mark.
///
/// Whoever shows something of it asks in each frame. It marks by itself where somebody will stop who runs or
/// is pushed, and corrects the marks of the monsters: who is pushed strikes other cells, and who dies none.
/// Of who looks for heroes it marks where he will see them.
class Foresight : public Component {
public:
    /// None as long as it isn't known, and of a boss who hides: a plan must not find him.
    static const Fate* Of(const CellElement& element);

    Multicast<CellElement&> OnHarmForetold;  // by whom

    Ref<Object> landingMark;  // a template, for a hero
    Ref<Object> stopMark;     // and for all others

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// As it is as long as nobody has a turn.
    struct FieldState {
        static FieldState Now();
        bool operator==(const FieldState&) const = default;

        TurnWitness::Field elements;
        std::vector<const Cell*> cells;
        std::vector<int> hitpoints;
    };

    void PhaseChanged(Phase from, Phase to);
    void PlansChanged() { isOutdated = true; }
    void FrameOver();
    void Ask();
    std::string PlayTurn(const std::string& plans) const;
    void Take(const std::string& told);
    void MarkLandings();
    void CorrectMarks();
    void TakeBackCorrections() const;

    FieldState field;     // as the copy knows it
    TurnOutcome outcome;  // empty as long as nothing is known
    std::optional<Rehearsal> rehearsal;
    int failures = 0;  // in a row
    bool isOutdated = false;

    BOOST_DESCRIBE_CLASS(Foresight, (Component), (landingMark, stopMark), (), ())
};

}  // namespace quib
