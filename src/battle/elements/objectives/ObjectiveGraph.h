#pragma once

#include <glm/vec2.hpp>
#include <map>
#include <vector>

#include "battle/grid/LevelPart.h"
#include "engine/events/Multicast.h"

namespace quib {

class ObjectiveElement;
class ObjectiveFinalElement;

/// What the player has to do in a level, and in which order. Level data links objectives to those that follow
/// them, and the last ones to an ObjectiveFinalElement:
///
///     "links": [{"from": "1", "signal": "ObjectiveSignal", "to": "2"},
///               {"from": "2", "signal": "ObjectiveSignal", "to": "0"}]
///
/// The start is the objective to which no other leads. Whenever one is reached, the graph is updated from
/// there: objectives whose predecessors are reached become active, and if the end is reached the level is
/// won. Whatever doesn't lead to the end is optional.
class ObjectiveGraph : public LevelPart {
public:
    static ObjectiveGraph& Current() { return World::Current().Part<ObjectiveGraph>(); }

    /// In the order in which they are shown.
    const std::vector<Ref<ObjectiveElement>>& CurrentObjectives() const { return objectives; }
    /// After each update, and when the level has ended.
    Multicast<> OnObjectivesChanged;
    bool HasReachedFinalObjective() const { return bool(finalObjective); }

    /// `triggerCoords` is where the cause of the update happened; (0, 0): nowhere.
    void UpdateObjectives(ObjectiveElement& start, glm::ivec2 triggerCoords);
    /// The same from the known start.
    void UpdateObjectives(glm::ivec2 triggerCoords);
    /// Clears the objectives at the end of the level. Ignored for all but the start.
    void LevelEnds(const ObjectiveElement& objective);

protected:
    void ResetLevelState() override;

private:
    struct Node {
        std::vector<ObjectiveElement*> ancestors, descendants;
        ObjectiveFinalElement* end = nullptr;
        int askedBy = 0;  // ancestors updated so far
        int optionalDescendants = 0;
    };

    void UpdateAllObjectives(glm::ivec2 triggerCoords);
    void LogObjectives() const;
    void Discover(ObjectiveElement& objective, ObjectiveElement* ancestor);
    void Ask(ObjectiveElement& objective, glm::ivec2 triggerCoords, int generation);
    void MarkOptional(ObjectiveElement& objective);

    Ref<ObjectiveElement> startObjective, finalObjective;
    std::vector<Ref<ObjectiveElement>> objectives;
    std::map<const ObjectiveElement*, Node> nodes;  // only valid during an update
    bool isUpdating = false;
    bool needsAnotherUpdate = false;
};

}  // namespace quib
