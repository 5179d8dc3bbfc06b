/*
 * Takes the camera when a dialogue triggers the marker and gives it back when the node completes
 * or the marker is disabled. Both ways lead to ReleaseCamera, so it must bear being called twice,
 * or without MarkerCoroutine before it.
 */
#include "adventure/camera/AdventureCameraMarker.h"

#include "adventure/camera/AdventureCameraMovement.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

REGISTER_COMPONENT(AdventureCameraMarker)

glm::vec2 AdventureCameraMarker::Position() const {
    return Owner().transform.WorldPosition();
}

Routine AdventureCameraMarker::MarkerCoroutine() {
    if (auto* camera = AdventureCameraMovement::Main()) camera->SetCustomTarget(this);
    // Triggered twice within a node, the marker would otherwise be subscribed twice.
    untilNodeEnds.EndAll();
    if (DialoguePlayer* player = DialoguePlayer::Main())
        untilNodeEnds.Add(player->OnNodeComplete(), this, &AdventureCameraMarker::NodeComplete);
    return {};
}

void AdventureCameraMarker::OnDisabled() {
    AdventureDialogueMarker::OnDisabled();
    ReleaseCamera();
}

void AdventureCameraMarker::ReleaseCamera() {
    untilNodeEnds.EndAll();
    auto* camera = AdventureCameraMovement::Main();
    // Another target may have taken over since, and that one keeps the camera.
    if (camera && camera->OverrideTarget() == this) camera->SetCustomTarget(nullptr);
}

}  // namespace quib
