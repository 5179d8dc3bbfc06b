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

class CellElement;

/// What will come of the heroes' plans. Nobody reckons it: each time that a plan changes, a copy of the game
/// plays the turn to its end and tells. So whatever is added to the rules is foreseen, too.
///
/// Whoever shows something of it asks in each frame. It marks by itself where somebody will stop who runs or
/// is pushed.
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

    void PhaseChanged(Phase from, Phase to);
    void PlansChanged() { isOutdated = true; }
    void FrameOver();
    std::string PlayTurn() const;
    void Take(const std::string& told);
    void MarkLandings();

    std::vector<Ref<CellElement>> elements;
    std::vector<Fate> fates;              // of those
    std::vector<Ref<CellElement>> asked;  // about them is
    std::optional<Rehearsal> rehearsal;
    bool isOutdated = false;

    BOOST_DESCRIBE_CLASS(Foresight, (Component), (landingMark, stopMark), (), ())
};

}  // namespace quib
