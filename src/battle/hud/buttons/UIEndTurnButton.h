#pragma once

#include "battle/hud/buttons/BattleButton.h"
#include "engine/routines/Routine.h"

namespace quib {

enum class Phase;

/// Ends the heroes' planning. It has to be held for a moment: a click does nothing, so nobody gives away a
/// turn by mistake.
class UIEndTurnButton : public BattleButton, public PointerUpHandler, public PointerExitHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent&) override { Abort(); }
    void OnPointerExit(const PointerEvent&) override { Abort(); }

    float pointerHoldTime = 0.4f;
    Ref<Object> hourglass;  // turned over for each turn

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    bool CanBeUsed() const override;
    /// Also while the level is being uncovered.
    bool LooksUsable() const override;
    void OnClick() override {}
    std::string WhyNot() const override;

private:
    void PhaseChanged(Phase from, Phase to);
    void HoldEnded(bool success);
    Routine Hold();
    void Abort();
    /// Tells the displays, as if a key had been held.
    void End(bool success);

    RoutineHandle holding;
    bool isHeld = false;

    BOOST_DESCRIBE_CLASS(UIEndTurnButton, (BattleButton), (pointerHoldTime, hourglass), (), ())
};

}  // namespace quib
