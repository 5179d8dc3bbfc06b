#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/flow/foresight/TurnObserver.h"
#include "engine/events/Multicast.h"
#include "engine/frame/Rehearsal.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class Cell;

/// Foresees what the heroes' plans will lead to. It calculates nothing itself: whenever a plan changes, a
/// copy of the game takes it over, plays the turn to its end and reports back. So new rules are foreseen
/// automatically. If the system doesn't support copies, the field only shows the marks of the attacks.
///
/// Displays ask it in each frame. It also marks where elements that run or are pushed will stop, and corrects
/// the marks of monsters: a pushed one strikes other cells, and a dead one none. For monsters that look for
/// heroes, it marks where they will see them.
class Foresight : public Component {
public:
    /// Null while nothing is known. Also null for a boss who hides, since planning must not reveal him.
    static const ElementOutcome* Of(const CellElement& element);

    Multicast<CellElement&> OnHarmPredicted;  // the element that will do the harm

    Ref<Object> landingMark;  // a template, for heroes
    Ref<Object> stopMark;     // a template, for all others

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// Everything but the plans that the outcome depends on. Only changes when somebody takes a turn.
    struct FieldState {
        static FieldState Now();
        bool operator==(const FieldState&) const = default;

        TurnObserver::Field elements;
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
    void ClearCorrections() const;

    FieldState field;     // as the copy knows it
    TurnOutcome outcome;  // empty while nothing is known
    std::optional<Rehearsal> rehearsal;
    int failures = 0;  // in a row
    bool isOutdated = false;

    BOOST_DESCRIBE_CLASS(Foresight, (Component), (landingMark, stopMark), (), ())
};

}  // namespace quib
