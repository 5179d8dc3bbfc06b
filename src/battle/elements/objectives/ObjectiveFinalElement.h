#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/GridSignal.h"

namespace quib {

/// The end of a level's objectives. Reaching one that leads here wins the level.
class ObjectiveFinalElement : public DummyElement,
                              public ISignalRecipient<ObjectiveSignal>,
                              public ISignalSender<ObjectiveEffectSignal>,
                              public IHasNeeds {
public:
    void ReportNeeds(LevelNeeds& needs) const override;

    void Reach();
    void Receive(ObjectiveSignal&) override {}  // the ObjectiveGraph follows these links, but sends nothing

protected:
    void OnWillRemoveFromGrid() override;

private:
    BOOST_DESCRIBE_CLASS(ObjectiveFinalElement, (DummyElement), (), (), ())
};

}  // namespace quib
