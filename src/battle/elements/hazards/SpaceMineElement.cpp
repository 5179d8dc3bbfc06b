/*
 * Runs a countdown that drops by one whenever the player's planning ends, and queues the matching
 * stage in the Hazards phase. Each stage goes through PlayStage, which pairs a dialogue with a
 * routine for the mine's action. That routine waits in stageAnimation until either the dialogue's
 * marker or the end of PlayStage takes it. The stages report to SpaceMines as the mine appears,
 * changes and goes. At zero, EndLevel plays the explosion and strikes the main hero.
 */
#include "battle/elements/hazards/SpaceMineElement.h"

#include "battle/elements/hazards/SpaceMines.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"
#include "game/flow/DialoguePlayer.h"
#include "game/flow/LoadingScreen.h"

namespace quib {

REGISTER_COMPONENT(SpaceMineElement)

constexpr const char* remainingTurnsDialogueVariable = "$SpaceMineRemainingTurns";

void SpaceMineElement::OnEnabled() {
    if (turnsToExplosion <= 0) {
        LogError("SpaceMineElement: Turns To Explosion need to be > 0");
        return SetEnabled(false);
    }
    // With 3 and 3 the first turn would leave 2, which is already below chargeTurns, and
    // BeginCharge would be skipped. With 4 and 3 it leaves 3, and the charge begins properly.
    if (chargeTurns >= turnsToExplosion) {
        LogError("SpaceMineElement: Charge Turns must be at least one turn less than Turns To Explosion");
        return SetEnabled(false);
    }
    CellElement::OnEnabled();
    player = Owner().GetInChildren<SpriteAnimationPlayer>();
    if (!player) player = &Owner().Add<SpriteAnimationPlayer>();
    player->PlayIdle(hiddenIdle);
}

void SpaceMineElement::OnAddedToGrid() {
    CellElement::OnAddedToGrid();
    // A mine that OnEnabled has switched off for bad settings never starts its countdown.
    if (!IsEnabled()) return;
    const Battleground& battle = Battleground::Current();
    SpaceMines& mines = SpaceMines::Current();
    // Must run before the count is read, or deaths from another level would grant extra turns
    // here.
    mines.ForgetDeathsElsewhere(battle.Level(), battle.LastLevel());
    // With the defaults, the countdown starts at 10 after two deaths and at 13 after three.
    remainingTurns = turnsToExplosion + (mines.PlayerDeathCount() >= graceAfterDeaths ? graceTurns : 0);
    WhileOnGrid(Battle().OnPhaseChanged, &SpaceMineElement::PhaseChanged);
    DialogueMarkers::Current().Register(*this);
    Battle().OnLevelReady(this, &SpaceMineElement::QueueArrival);  // at once if the level has already started
}

void SpaceMineElement::OnWillRemoveFromGrid() {
    CellElement::OnWillRemoveFromGrid();
    if (GridBattle* battle = GridBattle::Main()) {
        // Otherwise a mine removed before the level is ready would still queue its arrival.
        battle->RetireOnLevelReady(this, &SpaceMineElement::QueueArrival);
        // The number is set only while a stage waits in the queue. PlayStage zeroes it at its
        // start, so a stage that is already running isn't cancelled.
        if (queuedStage) battle->CancelQueuedCoroutine(queuedStage);
    }
    stageAnimation = {};  // a routine that was never started would keep the mine alive
    DialogueMarkers::Current().Unregister(*this);
    SpaceMines::Current().Remove(*this);
}

// The count drops before the Hazards phase of the same turn. With the defaults of 10 and 3, the
// counts 9 to 4 only report the change, 3 begins the charge, 2 and 1 continue it, and 0 ends the
// level. Below 0 nothing is queued, so the end comes just once.
void SpaceMineElement::PhaseChanged(Phase from, Phase to) {
    if (from == Phase::PlayerPlanification) --remainingTurns;
    if (to != Phase::Hazards || remainingTurns < 0) return;
    if (remainingTurns == 0)
        Queue(EndLevel());
    else if (remainingTurns == chargeTurns)
        Queue(PlayStage(chargeStartDialogue, BeginCharge()));
    else if (remainingTurns < chargeTurns)
        Queue(PlayStage(chargeDialogue, ContinueCharging()));
    else
        SpaceMines::Current().OnMineChanged(*this);
}

void SpaceMineElement::Queue(Routine stage) {
    queuedStage = Battle().QueueCoroutine(std::move(stage));
}

// Dialogues.

/// The mine acts at the marker in the dialogue, or else afterwards.
Routine SpaceMineElement::PlayStage(DialogueReference dialogue, Routine animation) {
    queuedStage = 0;
    // Kept in a member so that MarkerCoroutine can take it while the dialogue is running.
    stageAnimation = std::move(animation);
    if (dialogue.IsSet()) {
        if (DialoguePlayer* dialogues = DialoguePlayer::Main())
            dialogues->SetVariable(remainingTurnsDialogueVariable, float(remainingTurns));
        co_await AwaitIfAny(PlayDialogue(dialogue, DialoguePlayer::Skip::Allowed));
    }
    // If the marker has taken the routine, this one is empty and the stage isn't played twice.
    co_await AwaitIfAny(std::exchange(stageAnimation, {}));
}

const std::string& SpaceMineElement::MarkerId() const {
    static const std::string id = "SpaceMine";
    return id;
}

// Hands the routine over and leaves the member empty. A second marker in the same dialogue
// therefore logs the error and gets nothing to play.
Routine SpaceMineElement::MarkerCoroutine() {
    if (!stageAnimation) LogError("SpaceMineElement: no marker routine is set");
    return std::exchange(stageAnimation, {});
}

// Works on the ground plane: a mine at x 4 and z 7 with an offset of (1, -2) is viewed at (5, 5).
// The result is shared with the camera manager so that a caller can wait for it; it is null if
// there is no camera.
static std::shared_ptr<CameraMovement> LookAt(const Object& mine, glm::vec2 offset, float zoom,
                                              float duration) {
    auto* camera = CameraMovementManagerXZ::Instance();
    if (!camera) return {};
    const glm::vec3 place = mine.transform.WorldPosition();
    auto movement = std::make_shared<CameraMovement>(glm::vec2(place.x, place.z) + offset,
                                                     zoom > 0 ? std::optional(zoom) : std::nullopt, duration);
    camera->AddCameraMovement(movement, true);
    return movement;
}

void SpaceMineElement::MoveCameraToMine() {
    LookAt(Owner(), cameraOffset, cameraZoom, cameraDuration);
}

Routine SpaceMineElement::MoveCamera(glm::vec2 offset, float zoom, float duration) {
    if (const auto movement = LookAt(Owner(), offset, zoom, duration)) co_await *movement;
}

// Its stages.

Routine SpaceMineElement::Appear() {
    co_await MoveCamera(appearCameraOffset, appearCameraZoom, appearCameraDuration);
    // The mine may have been removed during the camera movement. The other stages check this too
    // before they touch the player or SpaceMines.
    if (!MainCell()) co_return;
    player->PlayIdle(idle);
    player->Play(fall);
    co_await AwaitIfAny(player->QueueCoroutine(impact));
    if (!MainCell()) co_return;
    // Announced only after the impact, so a mine that is removed while falling never appears in
    // the list.
    SpaceMines::Current().Add(*this);
    co_await Wait::ForSeconds(appearHoldAfter);
}

Routine SpaceMineElement::BeginCharge() {
    co_await MoveCamera(cameraOffset, cameraZoom, cameraDuration);
    co_await Wait::ForSeconds(chargeStartHoldBefore);
    if (!MainCell()) co_return;
    player->PlayIdle(chargeIdle);
    player->Play(charge);
    SpaceMines::Current().OnMineChanged(*this);
    co_await Wait::ForSeconds(chargeStartHoldAfter);
}

Routine SpaceMineElement::ContinueCharging() {
    co_await MoveCamera(cameraOffset, cameraZoom, cameraDuration);
    if (!MainCell()) co_return;
    SpaceMines::Current().OnMineChanged(*this);
    co_await Wait::ForSeconds(chargeHold);
}

// Returns an empty routine without a loading screen, which the callers skip through AwaitIfAny.
static Routine FadeWhite(float duration, bool isIn) {
    LoadingScreen* screen = LoadingScreen::Main();
    if (!screen) return {};
    const LoadSettings white{.fadeIn = duration, .fadeOut = 1, .backgroundColor = {1, 1, 1, 1}};
    return isIn ? screen->FadeIn(white) : screen->FadeOut(white);
}

// Ends with the screen still white. EndLevel brings the picture back once the hero has been hit.
Routine SpaceMineElement::Explode() {
    co_await MoveCamera(cameraOffset, cameraZoom, cameraDuration);
    if (!MainCell()) co_return;
    SpaceMines::Current().OnMineChanged(*this);
    player->PlayIdle(hiddenIdle);
    player->Play(explosion);
    co_await Wait::ForSeconds(fadeToWhiteDelay);
    co_await AwaitIfAny(FadeWhite(fadeToWhiteDuration, true));
    co_await Wait::ForSeconds(fadeToWhiteHold);
    // The mine leaves the list here, before the damage, and its later removal from the grid finds
    // nothing left to announce.
    SpaceMines::Current().Remove(*this);
}

/// Continues while the level ends because of it, or the screen would stay white.
Routine SpaceMineElement::EndLevel() {
    co_await PlayStage(explosionDialogue, Explode());
    if (!Battle().IsLevelEnding()) {  // it may have been won meanwhile
        // Counted here and not on the hero's side, so only deaths by a mine bring the extra turns
        // closer.
        SpaceMines::Current().CountPlayerDeath();
        if (PlayerElement* hero = Battleground::Current().MainPlayer())
            hero->ReceiveAttack({.damage = 9999, .origin = this, .attacker = this});
    }
    co_await Wait::ForSeconds(afterDamageHold);
    co_await AwaitIfAny(FadeWhite(fadeToWhiteDuration, false));
}

}  // namespace quib
