#pragma once

#include "battle/elements/objectives/ObjectiveElement.h"

namespace quib {

struct HitpointsDepletedEventArgs;

/// Reached when everything made from these templates has died, including what comes later:
///
///     {"class": "ObjectiveKillAllElement", "description": "TidyUp", "targets": ["elements/chomper.json"]}
class ObjectiveKillAllElement : public ObjectiveElement {
public:
    int TotalTriggers() const override { return totalTargets; }
    int RemainingTriggers() const override { return int(remainingTargets.size()); }
    int ClearedTriggers() const override { return totalTargets - RemainingTriggers(); }
    void ReportNeeds(LevelNeeds& needs) const override;
    /// Whether this element still has to die.
    bool IsRemainingTarget(const CellElement& element) const;

    std::vector<Ref<Tracked>> targets;  // templates, or groups of them

protected:
    void OnAddedToGrid() override;
    void OnWillRemoveFromGrid() override;
    bool StopWaitingForVanished() override;

private:
    bool IsWanted(const CellElement& element) const;
    bool RegisterTarget(CellElement& element);
    void OnElementAddedToGrid(CellElement& element);
    void OnHitpointsDepleted(const HitpointsDepletedEventArgs& depletion);

    std::vector<Ref<CellElement>> remainingTargets;
    int totalTargets = 0;

    BOOST_DESCRIBE_CLASS(ObjectiveKillAllElement, (ObjectiveElement), (targets), (), ())
};

}  // namespace quib
