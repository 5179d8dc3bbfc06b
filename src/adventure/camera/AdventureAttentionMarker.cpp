/*
 * Makes its object glow and bounce while it holds the camera. MarkerCoroutine shows the outline,
 * starts the endless Jump loop and then hands over to the base marker, which takes the camera and
 * listens for the end of the node. ReleaseCamera undoes all of it, whether the node ended or the
 * marker was disabled, and originalScale carries the resting size from one to the other.
 */
#include "adventure/camera/AdventureAttentionMarker.h"

#include "adventure/house/House.h"
#include "core/math/Vectors.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Copy.h"
#include "engine/objects/Object.h"
#include "presentation/effects/SpriteOutline.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(AdventureAttentionMarker)

Routine AdventureAttentionMarker::MarkerCoroutine() {
    // During a jump the scale lies away from its resting size, so a second trigger keeps the size
    // measured by the first.
    if (!jumping.IsRunning()) originalScale = Owner().transform.LocalScale();
    ShowOutline(true);
    Start(Jump(), jumping);
    return AdventureCameraMarker::MarkerCoroutine();
}

Routine AdventureAttentionMarker::Jump() {
    static constexpr float up = 0.3f, down = 0.5f, rest = 0.4f;
    // One round takes 0.3 + 0.4 + 0.5 + 0.4 = 1.6 seconds. The loop has no end of its own and
    // relies on ReleaseCamera to stop it.
    while (true) {
        ShowUsedEffect();
        Animate::To(Owner(), up, "localScale", originalScale * bounceScale)
            .Ease(EasingType::Back, EasingDirection::Out);
        co_await Wait::ForSeconds(up + rest);
        Animate::To(Owner(), down, "localScale", originalScale)
            .Ease(EasingType::Bounce, EasingDirection::Out);
        co_await Wait::ForSeconds(down + rest);
    }
}

/// The same effect as when the thing is used.
void AdventureAttentionMarker::ShowUsedEffect() const {
    const House* house = House::Main();
    const HouseInput* input = house ? house->PlayerInput() : nullptr;
    const auto* picture = Get<SpriteRenderer>();
    if (input && input->UsedEffect() && picture)
        Copy(*input->UsedEffect(), Owner().Parent())
            .transform.SetWorldPosition(XY(picture->Bounds().Center(), 0));
}

void AdventureAttentionMarker::ShowOutline(bool value) {
    auto* outline = Get<SpriteOutline>();
    if (!outline) return;
    // Fading out leaves the outline enabled, at thickness 0.
    if (value) outline->SetEnabled(true);
    Animate::To(*outline, 0.2f, "ThicknessMultiplier", value ? 1.0f : 0.0f);
}

void AdventureAttentionMarker::ReleaseCamera() {
    // A marker that is disabled without ever having jumped comes here too; its originalScale is
    // still the initial 1 and must not be applied.
    if (jumping.IsRunning() && Owner().IsActiveInTree()) {
        Animate::Stop(Owner(), "localScale");  // a jump that has just begun would outlast the way back
        Animate::To(Owner(), 0.2f, "localScale", originalScale);
        ShowOutline(false);
    }
    jumping.Stop();
    AdventureCameraMarker::ReleaseCamera();
}

}  // namespace quib
