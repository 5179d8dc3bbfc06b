#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/GridSignal.h"

namespace quib {

/// The end of the objectives of a level: reaching one that leads here wins it.
class ObjectiveFinalElement : public DummyElement,
                              public ISignalRecipient<ObjectiveSignal>,
                              public ISignalSender<ObjectiveEffectSignal>,
                              public IHasNeeds {
public:
    void TellNeeds(LevelNeeds& needs) const override;

    void Reach();
    void Receive(ObjectiveSignal&) override {}  // the ObjectiveGraph asks for links, and sends nothing

protected:
    void OnWillRemoveFromGrid() override;

private:
    BOOST_DESCRIBE_CLASS(ObjectiveFinalElement, (DummyElement), (), (), ())
};

}  // namespace quib
