#pragma once

#include "battle/grid/buffs/PlayerBuff.h"
#include "engine/events/Multicast.h"

namespace quib {

struct StepsBuffConfig : PlayerBuffConfig {
    ElementBuff* AddBuff(CellElement& target) const override;

    int extraSteps = 0;
    int maxExtraSteps = 0;  // 0: same as `extraSteps`

    BOOST_DESCRIBE_CLASS(StepsBuffConfig, (PlayerBuffConfig), (extraSteps, maxExtraSteps), (), ())
};

/// Steps in reserve, for paths longer than a turn allows.
class StepsBuff : public ElementBuff {
public:
    const StepsBuffConfig& Configuration() const override { return config; }

    int ExtraSteps() const { return extraSteps; }
    int MaxExtraSteps() const { return config.maxExtraSteps > 0 ? config.maxExtraSteps : config.extraSteps; }
    void SetExtraSteps(int value, bool animate = true);
    /// Takes all the steps or none. False if there aren't enough.
    bool UseSteps(int steps);
    void Refill(int steps, bool animate = true);
    Multicast<StepsBuff&, bool> OnExtraStepsChanged;  // whether to animate the change

    StepsBuffConfig config;

protected:
    void ApplyBuff() override;

private:
    int extraSteps = 0;

    BOOST_DESCRIBE_CLASS(StepsBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
