#pragma once

#include "battle/hud/BattleButton.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Ends the heroes' planning. It has to be held for a moment: a click does nothing, so that nobody gives away
/// a turn by mistake.
class UIEndTurnButton : public BattleButton,
                        public PointerDownHandler,
                        public PointerUpHandler,
                        public PointerExitHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent&) override { Abort(); }
    void OnPointerExit(const PointerEvent&) override { Abort(); }

    float pointerHoldTime = 0.4f;

protected:
    void OnDisabled() override;
    void OnFrame() override;
    bool CanBeUsed() const override;
    /// Also while the level is being uncovered.
    bool LooksUsable() const override;
    void OnClick() override {}

private:
    Routine Hold();
    void Abort();
    /// Those who show it hear of it, as if a key was held.
    void End(bool success);

    RoutineHandle holding;
    bool isHeld = false;

    BOOST_DESCRIBE_CLASS(UIEndTurnButton, (BattleButton), (pointerHoldTime), (), ())
};

}  // namespace quib
