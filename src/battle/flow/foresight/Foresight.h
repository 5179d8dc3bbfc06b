#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <string>
#include <vector>

#include "battle/grid/Phase.h"
#include "core/Engine.h"
#include "engine/frame/Rehearsal.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class Cell;
class CellElement;

/// What will come of the heroes' plans. Nobody reckons it: each time that a plan changes, a copy of the game
/// takes it over, plays the turn to its end and tells. So whatever is added to the rules is foreseen, too.
///
/// Whoever shows something of it asks in each frame. It marks by itself where somebody will stop who runs or
/// is pushed, and corrects the marks of the monsters: who is pushed strikes other cells, and who dies none.
class Foresight : public Component {
public:
    /// Of one element.
    struct Fate {
        int lost = 0;           // what the heroes take of what its bar shows
        bool isStruck = false;  // or pushed, or taken away. Heroes: when the others have their turn
        glm::ivec2 place{0};    // when the heroes are done
    };
    /// None as long as it isn't known.
    static const Fate* Of(const CellElement& element);

    Ref<Object> landingMark;  // a template, for a hero
    Ref<Object> stopMark;     // and for all others

protected:
    void OnEnabled() override;

private:
    class Witness;
    /// Of a cell that somebody has marked or will strike.
    struct Correction {
        int number;  // of whom, in the field
        glm::ivec2 place;
        int isStruck;
    };
    /// Somebody on the field, as long as nobody has a turn.
    struct Standing {
        Ref<CellElement> element;
        const Cell* cell;
        int hitpoints;

        bool operator==(const Standing&) const = default;
    };

    void PhaseChanged(Phase from, Phase to);
    void PlansChanged() { isOutdated = true; }
    void FrameOver();
    static std::vector<Standing> LookAtField();
    void Ask();
    std::string PlayTurn(const std::string& plans) const;
    void Take(const std::string& told);
    void MarkLandings();
    void CorrectMarks(std::string_view told);
    void TakeBackCorrections() const;

    std::vector<Standing> field;  // as the copy knows it
    std::vector<Fate> fates;      // of those; none as long as nothing is known
    std::optional<Rehearsal> rehearsal;
    int failures = 0;  // in a row
    bool isOutdated = false;

    BOOST_DESCRIBE_CLASS(Foresight, (Component), (landingMark, stopMark), (), ())
};

}  // namespace quib
