/*
 * Turns one chosen action of the player into triggers for the linked recipients. It follows the
 * phases from the moment it is enabled, and StartLevel adds the event that belongs to the chosen
 * action. The two camera actions are polled in OnFrame instead. It keeps no record of having sent,
 * so recipients can hear the same value repeatedly.
 */
#include "battle/elements/tutorials/TutorialTriggerElement.h"

#include <glm/geometric.hpp>

#include "battle/elements/UntilHeroReleased.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/patterns/ActionPattern.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(TutorialTriggerElement)

void TutorialTriggerElement::OnEnabled() {
    DummyElement::OnEnabled();
    // This event comes before the phase changes, so the frame is noted before the new turn's
    // combinations are reported.
    if (trigger == Trigger::ComboAvailable)
        WhileEnabled(Battle().OnBeforePhaseChanged, &TutorialTriggerElement::BeforePhaseChanged);
    WhileEnabled(Battle().OnPhaseChanged, &TutorialTriggerElement::PhaseChanged);
}

void TutorialTriggerElement::OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient,
                                                  bool connected) {
    if (!connected) return;
    // A new recipient learns at once that nothing has happened yet. The initial mark lets it tell
    // this from a real event.
    TriggerSignal signal{{.sender = this, .directSender = this}, false};
    signal.initial = true;
    recipient.Receive(signal);
}

void TutorialTriggerElement::Send(bool value) {
    TriggerSignal signal{{.sender = this}, value};
    Signals::SendSignal(*this, signal);
}

/// Ignores the combinations that a new turn brings, as the player hasn't done anything for them.
void TutorialTriggerElement::BeforePhaseChanged(Phase, Phase to) {
    // If the turn begins in frame 100, a change in frame 100 is ignored and one in frame 101
    // counts.
    if (to == Phase::PlayerPlanification) ignoreComboChangeFrame = World::Current().time.Frame();
}

void TutorialTriggerElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelStart) StartLevel();
    // Needs no subscription of its own, as the phase itself tells that the turn has ended.
    if (to == Phase::PlayerResolution && trigger == Trigger::PlayerEndTurn) Send(true);
}

void TutorialTriggerElement::StartLevel() {
    Battleground& battle = Battleground::Current();
    auto hearAttacks = [&](PlayerElement* hero) {
        // A level may lack one of the heroes, who is then simply not heard.
        if (hero) WhileEnabled(hero->AfterAttack, &TutorialTriggerElement::Attacked);
    };
    switch (trigger) {
        case Trigger::QuibAttacked: return hearAttacks(battle.QuibPlayer());
        case Trigger::ZendriAttacked: return hearAttacks(battle.ZendriPlayer());
        case Trigger::ComboAttack:
            // Either hero may carry out the combined attack, so both are heard.
            hearAttacks(battle.QuibPlayer());
            return hearAttacks(battle.ZendriPlayer());
        case Trigger::PlayerSelected:
            return WhileEnabled(battle.Commander()->OnSelectionChanged,
                                &TutorialTriggerElement::SelectionChanged);
        case Trigger::ComboAvailable:
            return WhileEnabled(battle.heroes.OnPossiblePlayerCombinationsChange,
                                &TutorialTriggerElement::CombinationsChanged);
        // Already covered by PhaseChanged and OnFrame.
        case Trigger::PlayerEndTurn:
        case Trigger::PlayerZoomedOut:
        case Trigger::PlayerMovedCamera: return;
        case Trigger::None:
            LogError("TutorialTriggerElement: No or invalid trigger selected: {0}", NameOf(trigger));
    }
}

void TutorialTriggerElement::Attacked(PlayerElement&, const std::shared_ptr<ActionPattern::Context>& attack) {
    if (!attack) return;
    // A combined attack counts by its type, even without a target. An attack of one hero has to
    // have a target, whatever its type.
    const bool isMeant = trigger == Trigger::ComboAttack
                             ? attack->pattern->patternType == ActionPatternType::ComboAttack
                             : attack->HasTarget();
    if (isMeant) Send(true);
}

void TutorialTriggerElement::SelectionChanged(PlayerElement*, PlayerElement* to) {
    // A mere deselection passes null and isn't reported.
    if (to) Send(true);
}

void TutorialTriggerElement::CombinationsChanged(ActionPatternMask) {
    if (World::Current().time.Frame() != ignoreComboChangeFrame) Start(SendComboAvailability(), telling);
}

/// Combinations that a finger only passes on its way don't count.
Routine TutorialTriggerElement::SendComboAvailability() {
    co_await UntilHeroReleased();
    // Asked anew after the wait, so the state at the release counts. This can also send false,
    // which tells recipients that the combination is gone again.
    Send(HasAny(Battleground::Current().heroes.PossiblePlayerCombinations(), ActionPatternMask::AllCombos));
}

void TutorialTriggerElement::OnFrame() {
    const bool isZoom = trigger == Trigger::PlayerZoomedOut;
    if (!isZoom && trigger != Trigger::PlayerMovedCamera) return;
    const Battleground* battle = Battleground::Main();
    const auto* camera = CameraMovementManagerXZ::Instance();
    // Compares by the order of the phases: what the camera does before the player's planning
    // doesn't count.
    if (!battle || !camera || battle->CurrentPhase() < Phase::PlayerPlanification) return;
    if (isZoom) {
        // Sent again in each frame while the camera is this far out, so recipients must cope with
        // repeats.
        if (camera->Size() >= zoomOutTarget) Send(true);
    } else if (const PlayerElement* hero = battle->MainPlayer()) {
        const glm::vec3 place = hero->Owner().transform.WorldPosition();
        // Height is left out: a hero at (3, 5, 4) is 5 away from a camera place of (0, 0). This,
        // too, repeats in each frame.
        if (glm::distance(camera->Place(), glm::vec2(place.x, place.z)) >= distanceToPlayer) Send(true);
    }
}

void TutorialTriggerElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
    // Without a choice StartLevel would subscribe to nothing and log an error.
    needs.Require(trigger != Trigger::None, "it doesn't say what it waits for");
}

}  // namespace quib
