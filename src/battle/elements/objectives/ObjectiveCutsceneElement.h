/*
 * An objective that can lock the heroes, their attacks and the interface, each by its own flag,
 * from the start of its effect until it is removed.
 */
#pragma once

#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/flow/display/ActiveElements.h"

namespace quib {

/// While it is active, the player only watches.
class ObjectiveCutsceneElement : public ObjectiveElement {
public:
    ElementKind Kinds() const override { return ElementKind::Cutscene; }

    void ReportNeeds(LevelNeeds& needs) const override;

    bool lockPlayers = true;
    bool disableAttacks = true;
    bool hideUI = true;

protected:
    void BeginObjectiveEffect() override;
    void OnWillRemoveFromGrid() override;

private:
    // The flags are read in both directions, so they must not change between locking and
    // releasing.
    void Lock(bool value);

    ActiveElements::Override uiOverride;

    BOOST_DESCRIBE_CLASS(ObjectiveCutsceneElement, (ObjectiveElement), (lockPlayers, disableAttacks, hideUI),
                         (), ())
};

}  // namespace quib
