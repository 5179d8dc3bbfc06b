/*
 * Walks the objectives of a level from its start and decides which are reached, hidden, optional
 * or final. Each pass has two stages: Discover follows the signal links and builds the nodes, then
 * Ask updates objectives from their ancestors and calls MarkOptional at dead ends. The counters in
 * the nodes hold for one pass only. UpdateObjectives repeats the pass while new requests come in,
 * then announces the result and ends the level if an objective that leads to the end is reached.
 */
#include "battle/elements/objectives/ObjectiveGraph.h"

#include <algorithm>

#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveFinalElement.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/log/Log.h"

namespace quib {

void ObjectiveGraph::ResetLevelState() {
    startObjective = finalObjective = nullptr;
    objectives.clear();
}

static std::string PlaceOf(const ObjectiveElement& objective) {
    return objective.MainCell() ? objective.MainCell()->Text() : "nowhere";
}

void ObjectiveGraph::UpdateObjectives(ObjectiveElement& start, glm::ivec2 triggerCoords) {
    if (startObjective && startObjective != &start)
        return LogError("Multiple start objectives in level {0} @ {1} and {2} @ {3}",
                        startObjective->Owner().Name(), PlaceOf(*startObjective), start.Owner().Name(),
                        PlaceOf(start));
    startObjective = &start;
    UpdateObjectives(triggerCoords);
}

/// An objective that becomes active may reach others at once. That causes another update, but not a nested
/// one.
void ObjectiveGraph::UpdateObjectives(glm::ivec2 triggerCoords) {
    // Set before the check for a running update, so that a request made during a pass leaves a
    // mark. The loop clears it before each pass, not after, or such a request would be lost.
    needsAnotherUpdate = true;
    if (isUpdating) return;
    isUpdating = true;
    while (std::exchange(needsAnotherUpdate, false))
        if (startObjective) UpdateAllObjectives(triggerCoords);
    isUpdating = false;
    OnObjectivesChanged();
    if (!finalObjective) LogObjectives();
    if (!finalObjective || Battle().IsLevelEnding()) return;
    LogInfo("Reached final objective {0}!", finalObjective->Owner().Name());
    Battle().EndLevel();
}

void ObjectiveGraph::LogObjectives() const {
    std::string all;
    for (const Ref<ObjectiveElement>& one : objectives)
        if (one) all += "\n- " + one->Owner().Name() + " @ " + PlaceOf(*one);
    LogInfo("Probed objectives in level:{0}", all);
}

void ObjectiveGraph::UpdateAllObjectives(glm::ivec2 triggerCoords) {
    objectives.clear();
    nodes.clear();
    finalObjective = nullptr;
    // Must finish first, because Ask compares its counts with complete ancestor lists.
    Discover(*startObjective, nullptr);
    Ask(*startObjective, triggerCoords, 0);
    std::ranges::stable_sort(objectives, {},
                             [](const Ref<ObjectiveElement>& one) { return one ? one->SortOrder() : 0; });
}

void ObjectiveGraph::Discover(ObjectiveElement& objective, ObjectiveElement* ancestor) {
    // With links 1 to 2, 1 to 3, 2 to 4 and 3 to 4, objective 4 is found twice: both ancestors are
    // recorded, but its own links are followed once.
    const auto [place, isNew] = nodes.try_emplace(&objective);
    if (ancestor) place->second.ancestors.push_back(ancestor);
    if (!isNew) return;
    objectives.push_back(&objective);
    objective.ReachIfOtherControls();
    for (const auto& recipient : objective.ISignalSender<ObjectiveSignal>::recipients) {
        auto* element = dynamic_cast<CellElement*>(recipient.Get());
        if (auto* end = dynamic_cast<ObjectiveFinalElement*>(element)) nodes[&objective].end = end;
        auto* next = dynamic_cast<ObjectiveElement*>(element);
        if (!next) continue;
        nodes[&objective].descendants.push_back(next);
        Discover(*next, &objective);
    }
}

/// Updates each objective after all those that lead to it.
void ObjectiveGraph::Ask(ObjectiveElement& objective, glm::ivec2 triggerCoords, int generation) {
    Node& node = nodes[&objective];
    // In that example the call from 2 counts 1 of 2 and returns, and the call from 3 goes on. The
    // start has no ancestors, so its first call passes.
    if (++node.askedBy < int(node.ancestors.size())) return;
    objective.ancestryGeneration = generation;

    auto isReached = [](const ObjectiveElement* one) {
        return (one->State() & ObjectiveState::SelfAndAncestorsReached) ==
               ObjectiveState::SelfAndAncestorsReached;
    };
    auto isHidden = [](const ObjectiveElement* one) { return one->IsHidden(); };
    // On the start's empty list all_of is true and any_of is false. The branches without needsAll
    // therefore test isStart, so that the start counts as reached and not hidden either way.
    const bool needsAll = objective.allAncestorObjectives, isStart = node.ancestors.empty();
    const bool areReached = needsAll ? std::ranges::all_of(node.ancestors, isReached)
                                     : isStart || std::ranges::any_of(node.ancestors, isReached);
    const bool areHidden = needsAll ? std::ranges::any_of(node.ancestors, isHidden)
                                    : !isStart && std::ranges::all_of(node.ancestors, isHidden);
    objective.UpdateFromAncestors(areReached, areHidden, triggerCoords);

    if (node.descendants.empty() && !node.end) MarkOptional(objective);
    for (ObjectiveElement* next : node.descendants)
        Ask(*next, triggerCoords, generation + 1);
    if (node.end && isReached(&objective)) {
        node.end->Reach();
        finalObjective = &objective;
    }
}

void ObjectiveGraph::MarkOptional(ObjectiveElement& objective) {
    objective.SetOptional();
    for (ObjectiveElement* ancestor : nodes[&objective].ancestors) {
        Node& node = nodes[ancestor];
        // If 1 leads to dead end 3 and also to 2, which leads to the end, 1 counts 1 of 2 optional
        // descendants and stays required.
        if (++node.optionalDescendants == int(node.descendants.size()) && !node.end) MarkOptional(*ancestor);
    }
}

void ObjectiveGraph::LevelEnds(const ObjectiveElement& objective) {
    if (startObjective != &objective) return;
    objectives.clear();
    OnObjectivesChanged();
}

}  // namespace quib
