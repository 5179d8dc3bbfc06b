#pragma once

#include "battle/grid/Phase.h"
#include "battle/grid/field/CellElement.h"
#include "game/catalog/DialogueReference.h"
#include "game/flow/DialogueMarkers.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

/// Counts down one turn at a time from its arrival, charges in the last turns, and then the level is lost.
/// Each stage can have a dialogue, in which the marker "SpaceMine" plays what the mine does.
class SpaceMineElement : public CellElement, public IDialogueMarker {
public:
    int RemainingTurns() const { return remainingTurns; }
    bool IsCharging() const { return remainingTurns <= chargeTurns; }
    /// Called when its countdown on the screen is touched. Doesn't wait.
    void MoveCameraToMine();

    const std::string& MarkerId() const override;
    ExecuteAt ExecuteInDialogue() const override { return ExecuteAt::EndOfLine; }
    Routine MarkerCoroutine() override;

    bool CanTraverseDisabledCells() const override { return true; }

    int turnsToExplosion = 10;
    int chargeTurns = 3;
    int graceAfterDeaths = 3;  // after this many deaths by a mine in this level
    int graceTurns = 3;        // the countdown has this many extra turns

    // Where the camera looks, relative to the mine. A zoom of 0 or less keeps the current one. Times are in
    // seconds.
    float appearCameraZoom = -1;
    glm::vec2 appearCameraOffset{0};
    float appearCameraDuration = 1;
    float cameraZoom = -1;
    glm::vec2 cameraOffset{0};
    float cameraDuration = 1;

    DialogueReference appearDialogue;
    float appearHoldAfter = 1;
    DialogueReference chargeStartDialogue;
    float chargeStartHoldBefore = 1;
    float chargeStartHoldAfter = 1;
    DialogueReference chargeDialogue;
    float chargeHold = 1;
    DialogueReference explosionDialogue;
    float fadeToWhiteDelay = 0;
    float fadeToWhiteDuration = 0;
    float fadeToWhiteHold = 0;
    float afterDamageHold = 0;

    Ref<SpriteClip> hiddenIdle, fall, impact, idle, charge, chargeIdle, explosion;

protected:
    void OnEnabled() override;
    void OnAddedToGrid() override;
    void OnWillRemoveFromGrid() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void QueueArrival() { Queue(PlayStage(appearDialogue, Appear())); }
    void Queue(Routine stage);
    Routine PlayStage(DialogueReference dialogue, Routine animation);
    Routine MoveCamera(glm::vec2 offset, float zoom, float duration);

    Routine Appear();
    Routine BeginCharge();
    Routine ContinueCharging();
    Routine Explode();
    Routine EndLevel();

    int remainingTurns = 0;
    int queuedStage = 0;  // its number in the battle's queue
    Routine stageAnimation;
    Ref<SpriteAnimationPlayer> player;

    BOOST_DESCRIBE_CLASS(SpaceMineElement, (CellElement),
                         (turnsToExplosion, chargeTurns, graceAfterDeaths, graceTurns, appearCameraZoom,
                          appearCameraOffset, appearCameraDuration, cameraZoom, cameraOffset, cameraDuration,
                          appearDialogue, appearHoldAfter, chargeStartDialogue, chargeStartHoldBefore,
                          chargeStartHoldAfter, chargeDialogue, chargeHold, explosionDialogue,
                          fadeToWhiteDelay, fadeToWhiteDuration, fadeToWhiteHold, afterDamageHold, hiddenIdle,
                          fall, impact, idle, charge, chargeIdle, explosion),
                         (), ())
};

}  // namespace quib
