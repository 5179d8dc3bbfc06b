#pragma once

#include <vector>

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Combines several triggers: it is on if all of them are, or if any is.
class LogicalTriggerElement : public DummyElement,
                              public ISignalRecipient<TriggerSignal>,
                              public ISignalSender<TriggerSignal>,
                              public IHasNeeds {
public:
    enum class Mode { And = 0, Or = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(Mode, And, Or)

    void Receive(TriggerSignal& signal) override;
    void ReportNeeds(LevelNeeds& needs) const override;
    /// Off until a first trigger has come.
    bool GetValue() const;

    Mode mode = Mode::And;

protected:
    void OnAddedToGrid() override;
    void OnWillRemoveFromGrid() override;

private:
    struct Input {
        Ref<Tracked> sender;
        bool value;
    };
    void OnLevelReady();

    std::vector<Input> triggers;
    bool lastValue = false;

    BOOST_DESCRIBE_CLASS(LogicalTriggerElement, (DummyElement), (mode), (), ())
};

}  // namespace quib
