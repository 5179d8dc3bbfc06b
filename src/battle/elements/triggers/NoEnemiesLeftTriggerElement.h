#pragma once

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Sends a trigger after each turn as long as no monster is left that has to be beaten.
class NoEnemiesLeftTriggerElement : public DummyElement,
                                    public ISignalSender<TriggerSignal>,
                                    public IHasNeeds {
public:
    void ReportNeeds(LevelNeeds& needs) const override;

    bool ignoreMinions = true;
    bool ignoreSpawners = false;  // the invisible ones

protected:
    void OnAddedToCell() override;

private:
    void CheckEnemiesLeft();
    void PhaseChanged(Phase from, Phase to);
    Routine AfterPlayerResolution();

    BOOST_DESCRIBE_CLASS(NoEnemiesLeftTriggerElement, (DummyElement), (ignoreMinions, ignoreSpawners), (), ())
};

}  // namespace quib
