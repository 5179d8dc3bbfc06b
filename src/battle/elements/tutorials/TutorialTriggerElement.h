/*
 * Declares a grid element that watches for one event of the battle, named by `trigger`, and passes
 * it on as a TriggerSignal to connected recipients. Frames, phase changes, attacks, selections and
 * combos each have a handler, and Send takes the value to signal. Whether a combo is available is
 * told by a routine, whose handle the element keeps.
 */
#pragma once

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Sends a trigger when the player has done what a lesson waits for.
class TutorialTriggerElement : public DummyElement, public ISignalSender<TriggerSignal>, public IHasNeeds {
public:
    enum class Trigger {
        None = 0,
        PlayerZoomedOut = 1,
        QuibAttacked = 2,  // and hit
        ComboAttack = 3,
        ZendriAttacked = 4,
        PlayerSelected = 5,
        PlayerEndTurn = 6,
        PlayerMovedCamera = 7,
        ComboAvailable = 8,
    };
    // Reflection knows just the names listed here, so a new enumerator must be added to this list
    // too.
    BOOST_DESCRIBE_NESTED_ENUM(Trigger, None, PlayerZoomedOut, QuibAttacked, ComboAttack, ZendriAttacked,
                               PlayerSelected, PlayerEndTurn, PlayerMovedCamera, ComboAvailable)

    void OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) override;
    void ReportNeeds(LevelNeeds& needs) const override;

    Trigger trigger = Trigger::None;
    float zoomOutTarget = 0;     // camera size
    float distanceToPlayer = 0;  // from the camera

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void Send(bool value);
    void BeforePhaseChanged(Phase from, Phase to);
    void PhaseChanged(Phase from, Phase to);
    void StartLevel();
    void Attacked(PlayerElement& hero, const std::shared_ptr<ActionPattern::Context>& attack);
    void SelectionChanged(PlayerElement* from, PlayerElement* to);
    void CombinationsChanged(ActionPatternMask possible);
    Routine SendComboAvailability();

    uint32_t ignoreComboChangeFrame = 0;
    RoutineHandle telling;

    // Lists the three settings alone; the frame number and the routine handle are state of the
    // running battle.
    BOOST_DESCRIBE_CLASS(TutorialTriggerElement, (DummyElement), (trigger, zoomOutTarget, distanceToPlayer),
                         (), ())
};

}  // namespace quib
