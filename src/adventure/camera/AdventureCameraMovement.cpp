/*
 * Moves and zooms the camera late in the frame. The wish is built up in steps: Target gives the
 * character's place, GetWeightedTarget mixes in the registered weights, and CurrentTarget lets an
 * override target replace the result and applies the limits. OnLateFrame feeds this to two
 * springs, one for the position and one for the zoom in doublings, and writes their values to the
 * transform and the camera. The player's own zoom is kept apart in orthoSize, so it is still there
 * when an override ends.
 */
#include "adventure/camera/AdventureCameraMovement.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "adventure/house/House.h"
#include "core/math/Vectors.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "input/camera/CameraManager.h"

namespace quib {

REGISTER_COMPONENT(AdventureCameraMovement)

/// On a logarithmic scale, zooming in and out feels equally fast.
static float ToDoublings(float size) {
    // The added 1 keeps a size of 0 finite: sizes 0, 1, 3 and 7 become 0, 1, 2 and 3.
    return std::log2(size + 1);
}
static float FromDoublings(float doublings) {
    return std::exp2(doublings) - 1;
}

// Takes over the tuning only, so a spring in motion keeps its position and target.
template <class T>
static void CopySpringParameters(SpringImplicit<T>& spring, const SpringImplicit<T>& from) {
    spring.omega = from.omega;
    spring.zeta = from.zeta;
}

AdventureCameraMovement* AdventureCameraMovement::Main() {
    const CameraManager* manager = CameraManager::Main();
    return manager ? manager->GetController<AdventureCameraMovement>() : nullptr;
}

void AdventureCameraMovement::OnEnabled() {
    rig = Get<CameraRig>();
    cameraZ = Owner().transform.WorldPosition().z;
    orthoSize = defaultZoom;
    // Must come before Limited below, which reads the camera's current size.
    SetSize(defaultZoom);
    CopySpringParameters(currentMovementSpring, movementSpring);
    CopySpringParameters(currentZoomSpring, zoomSpring);
    currentMovementSpring.Reset(Limited(Target()));
    currentZoomSpring.Reset(ToDoublings(zoomRange.Clamp(orthoSize)));
}

// Where it wants to be

glm::vec2 AdventureCameraMovement::Target() const {
    const House* house = House::Main();
    const HouseWalker* character = house ? house->Walker() : nullptr;
    // Without a character, the camera's target is the place where it already is.
    if (!character) return Owner().transform.WorldPosition();
    const Object* followed = character->CameraTarget();
    return (followed ? *followed : character->Owner()).transform.WorldPosition();
}

AdventureCameraMovement::View AdventureCameraMovement::GetWeightedTarget() const {
    const glm::vec2 followed = Target();
    glm::vec2 position = followed;
    // A weighted mean in which the character and the player's zoom count 1. With the character at
    // x = 0 and a weight of influence 0.5 at x = 6, the result is 3 / 1.5 = 2. Position and zoom
    // have separate divisors because a weight may influence just one of them.
    float zoom = orthoSize, positionWeight = 1, zoomWeight = 1;
    for (const Ref<IAdventureCameraWeight>& weight : weights) {
        const float influence = weight ? weight->InfluenceFor(followed) : 0;
        if (influence == 0) continue;
        if (weight->InfluencesPosition()) {
            position += weight->Position() * influence;
            positionWeight += influence;
        }
        if (weight->InfluencesZoom()) {
            zoom += weight->Zoom() * influence;
            zoomWeight += influence;
        }
    }
    return {position / positionWeight, zoom / zoomWeight};
}

AdventureCameraMovement::View AdventureCameraMovement::CurrentTarget() const {
    View target = GetWeightedTarget();
    if (overrideTarget) {
        if (overrideTarget->OverridePosition()) target.position = overrideTarget->Position();
        if (overrideTarget->OverrideZoom()) target.zoom = overrideTarget->Zoom();
        // Returns before the clamping below, so both position and zoom may lie outside the usual
        // range.
        if (overrideTarget->IgnoreLimits()) return target;
    }
    return {Limited(target.position), zoomRange.Clamp(target.zoom)};
}

Rect AdventureCameraMovement::CurrentLimits() const {
    const House* house = House::Main();
    return house ? house->CameraLimits() : Rect();
}

glm::vec2 AdventureCameraMovement::ApplyLimits(glm::vec2 position, const Rect& limits, float size,
                                               float aspect) {
    if (limits == Rect()) return position;
    // The size is half the height of the view: size 5 at aspect 1.6 sees 8 units to each side. In
    // a room from x = 0 to 20, the centre stays between 8 and 12. In a room only 10 wide, the
    // bounds would be 8 and 2, which std::clamp does not allow, so the middle, 5, is taken.
    const glm::vec2 half(size * aspect, size);
    const glm::vec2 from = limits.min + half, to = limits.Max() - half, middle = limits.Center();
    return {to.x > from.x ? std::clamp(position.x, from.x, to.x) : middle.x,
            to.y > from.y ? std::clamp(position.y, from.y, to.y) : middle.y};
}

// Works with the size the camera has now, not the one it is zooming to, so a position has to be
// limited again after the size changes.
glm::vec2 AdventureCameraMovement::Limited(glm::vec2 position) const {
    const Camera* camera = rig ? rig->Cam() : nullptr;
    return camera ? ApplyLimits(position, CurrentLimits(), camera->size, camera->Aspect()) : position;
}

// Movement

void AdventureCameraMovement::OnLateFrame() {
    const House* house = House::Main();
    if (house && house->CurrentRoom() && !house->CurrentRoomInstance()) return;  // a room is loading
    const View target = CurrentTarget();
    // Copied anew each time, so that the usual springs return once an override with its own is
    // gone.
    CopySpringParameters(currentMovementSpring, movementSpring);
    CopySpringParameters(currentZoomSpring, zoomSpring);
    if (overrideTarget) {
        if (const auto* spring = overrideTarget->MovementSpring())
            CopySpringParameters(currentMovementSpring, *spring);
        if (const auto* spring = overrideTarget->ZoomSpring())
            CopySpringParameters(currentZoomSpring, *spring);
    }
    const float seconds = World::Current().time.Delta();
    // A NaN would never leave the spring.
    if (!IsNaN(target.position)) currentMovementSpring.target = target.position;
    // The logarithm needs a size above -1. A NaN fails this comparison as well, and the spring
    // keeps its old target.
    if (target.zoom > -1) currentZoomSpring.target = ToDoublings(target.zoom);
    const glm::vec2 position = currentMovementSpring.Step(seconds);
    // The size is set before the position, because Limited reads it.
    SetSize(FromDoublings(currentZoomSpring.Step(seconds)));
    // On the way back into the room, the position may lag behind the zoom.
    const bool isFree = overrideTarget && overrideTarget->IgnoreLimits();
    Place(isFree ? position : Limited(position));
    if (onReached && HasReached(target)) NotifyReached(true);
}

// Only what the override target really overrides has to arrive: the position to within 0.1 units
// (the squared distance is compared with 0.01), the zoom to within 0.01. The position is that of
// the spring, before OnLateFrame limits it.
bool AdventureCameraMovement::HasReached(const View& target) const {
    const glm::vec2 way = target.position - currentMovementSpring.position;
    const Camera* camera = rig ? rig->Cam() : nullptr;
    const bool isThere = !overrideTarget || !overrideTarget->OverridePosition() || glm::dot(way, way) < 0.01f;
    const bool isAsClose = !overrideTarget || !overrideTarget->OverrideZoom() || !camera ||
                           std::abs(target.zoom - camera->size) < 0.01f;
    return isThere && isAsClose;
}

// Resets the springs too; otherwise the next frame would go on from their old state and pull the
// camera away again.
void AdventureCameraMovement::SnapToTarget() {
    const View target = CurrentTarget();
    currentMovementSpring.Reset(target.position);
    currentZoomSpring.Reset(ToDoublings(target.zoom));
    SetSize(target.zoom);
    Place(target.position);
}

void AdventureCameraMovement::Place(glm::vec2 position) const {
    Owner().transform.SetWorldPosition(XY(position, cameraZ));
}

void AdventureCameraMovement::SetSize(float size) const {
    if (Camera* camera = rig ? rig->Cam() : nullptr) camera->size = size;
}

// Override target

void AdventureCameraMovement::SetCustomTarget(IAdventureCameraOverrideTarget* target,
                                              const std::optional<OnReached>& reached) {
    // Comes first, since a change of target tells the old listener and empties the slot that the
    // new one then takes.
    SetOverrideTarget(target);
    if (target) onReached = reached;
}

void AdventureCameraMovement::SetOverrideTarget(IAdventureCameraOverrideTarget* value) {
    if (overrideTarget == value) return;
    NotifyReached(false);
    overrideTarget = value;
}

void AdventureCameraMovement::NotifyReached(bool arrived) {
    // Emptied before the call, so that a listener which sets another target is not told a second
    // time, and the listener it registers is not wiped out.
    const auto told = std::exchange(onReached, std::nullopt);
    if (told && told->IsAlive()) (*told)(arrived);
}

namespace {

// Lives in the frame of MoveToTarget and goes when that routine is destroyed, which is why
// NotifyReached asks IsAlive before it calls.
struct Arrival : Tracked {
    void Notify(bool) { isOver = true; }
    bool isOver = false;
};

}  // namespace

// Ends on arrival and equally when another target takes over, since Notify ignores its argument. A
// null target returns the camera to the character without waiting.
Routine AdventureCameraMovement::MoveToTarget(Ref<IAdventureCameraOverrideTarget> target) {
    Arrival arrival;
    SetCustomTarget(target.Get(), OnReached(&arrival, &Arrival::Notify));
    if (target) co_await Until([&] { return arrival.isOver; });
}

// Zoom

void AdventureCameraMovement::ZoomTo(float zoom, bool immediate) {
    if (overrideTarget) return;
    orthoSize = zoomRange.Clamp(zoom);
    // Without immediate, OnLateFrame lets the spring glide to the new orthoSize.
    if (!immediate) return;
    currentZoomSpring.Reset(ToDoublings(orthoSize));
    SetSize(orthoSize);
}

void AdventureCameraMovement::DirectZoom(float delta) {
    if (overrideTarget) return;
    const float weighted = GetWeightedTarget().zoom;
    // In doublings, a delta of 0.25 takes size 3 from 2 to 2.25, which is a size of about 3.76.
    // The step is measured on the weighted zoom, which is what the player sees, and its clamped
    // difference goes into orthoSize.
    const float wanted = zoomRange.Clamp(FromDoublings(ToDoublings(weighted) + delta));
    orthoSize += wanted - weighted;
    currentZoomSpring.Reset(ToDoublings(wanted));
    SetSize(wanted);
}

void AdventureCameraMovement::CameraZoom(float ratio) {
    if (overrideTarget) return;
    const float weighted = GetWeightedTarget().zoom;
    // With a range up to 5.4, a weighted zoom of 4 and a ratio of 1.5 ask for 6, get 5.4 and so
    // add 1.4. The spring is left to follow.
    orthoSize += zoomRange.Clamp(weighted * ratio) - weighted;
}

// Weights

void AdventureCameraMovement::RegisterWeight(IAdventureCameraWeight& weight) {
    // A weight registered twice would count twice in the mean.
    if (std::ranges::find(weights, Ref(&weight)) == weights.end()) weights.push_back(&weight);
}

void AdventureCameraMovement::RemoveWeight(IAdventureCameraWeight& weight) {
    std::erase(weights, Ref(&weight));
}

}  // namespace quib
