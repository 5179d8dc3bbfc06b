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

/// Foresees what will come of the heroes' plans. It calculates nothing: whenever a plan changes, a copy of
/// the game takes it over, plays the turn to its end and reports. So new rules are foreseen, too. Where the
/// system makes no copies nothing is known, and the field shows what the attacks mark.
///
/// Displays ask it in each frame. It marks by itself where those who run or are pushed will stop, and
/// corrects the marks of the monsters: one that is pushed strikes other cells, and one that dies none. Of
/// those that look for heroes it marks where they will see them.
class Foresight : public Component {
public:
    /// None as long as it isn't known, and of a boss who hides: a plan must not find him.
    static const Fate* Of(const CellElement& element);

    Multicast<CellElement&> OnHarmForetold;  // by this element

    Ref<Object> landingMark;  // a template, for a hero
    Ref<Object> stopMark;     // and for all others

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// Stays the same until somebody takes a turn.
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
