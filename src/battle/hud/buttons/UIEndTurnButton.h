#pragma once

#include "battle/hud/buttons/BattleButton.h"
#include "engine/routines/Routine.h"

namespace engine {
class UiImage;
}

namespace quib {

class PlayerElement;
enum class Phase;

/// Ends the heroes' planning. It has to be held for a moment: a click does nothing, so nobody gives away a
/// turn by mistake. On it are the heads of those who will act, with the selected hero in front.
class UIEndTurnButton : public BattleButton, public PointerUpHandler, public PointerExitHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override { LetGo(event); }
    void OnPointerExit(const PointerEvent& event) override { LetGo(event); }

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
    std::string UnavailableReason() const override;

private:
    void PhaseChanged(Phase from, Phase to);
    void UpdateHeads();
    void UpdateHeadSelection();
    void HoldEnded(bool success);
    Routine Hold();
    void LetGo(const PointerEvent& event);
    void Abort();
    /// Tells the displays, as if a key had been held.
    void End(bool success);

    Ref<UiImage> quibImage, zendriImage;  // of two heroes
    Ref<UiImage> aloneImage;              // of a hero without a partner
    float selectedHeadScale = 1.1f;
    bool selectedHeadFront = true;

    RoutineHandle holding;
    Ref<const PlayerElement> selectedHead;  // as last shown
    bool isHeld = false;
    int holder = 0;  // the pointer

    BOOST_DESCRIBE_CLASS(UIEndTurnButton, (BattleButton), (pointerHoldTime, hourglass), (),
                         (quibImage, zendriImage, aloneImage, selectedHeadScale, selectedHeadFront))
};

}  // namespace quib
