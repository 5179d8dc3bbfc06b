/*
 * Carries out camera movements frame by frame: a waiting movement becomes the current one, is
 * stepped until it arrives and is then told how it ended. RunMovement drives this, and SetView
 * applies each result and notes the place, so that a move made elsewhere is noticed and brought
 * back within the limits. Listeners may add movements when one ends, so the state is updated
 * before EndMovement is called.
 */
#include "battle/flow/camera/GroundCamera.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "battle/flow/camera/PointsOfInterest.h"
#include "engine/basics/Time.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Fingers.h"

namespace quib {

// A size of 7 becomes 3 and 15 becomes 4. Adding 1 keeps the logarithm defined down to a size of
// 0.
float GroundCamera::ZoomLinearToExp(float size) {
    return std::log2(size + 1);
}

float GroundCamera::ZoomExpToLinear(float value) {
    return std::exp2(value) - 1;
}

// The same as adding the delta to the logarithm: a size of 7 and a delta of 1 give 8 * 2 - 1 = 15.
float GroundCamera::ZoomWithExpDelta(float size, float delta) {
    return (size + 1) * std::exp2(delta) - 1;
}

void GroundCamera::OnEnabled() {
    rig = Get<CameraRig>();
    // Views only hold x and z, so SetView needs this to keep the camera at its height.
    height = Owner().transform.WorldPosition().y;
}

void GroundCamera::OnDisabled() {
    TerminateMovement(false, true);
}

// Where it is.

float GroundCamera::Size() const {
    return rig && rig->Cam() ? rig->Cam()->size : defaultPlayerZoom;
}

glm::vec2 GroundCamera::Place() const {
    return GroundOf(Owner().transform.WorldPosition());
}

float GroundCamera::Aspect() const {
    return rig && rig->Cam() ? rig->Cam()->Aspect() : 16.0f / 9;
}

void GroundCamera::SetView(const CameraView& view) {
    Owner().transform.SetWorldPosition({view.place.x, height, view.place.y});
    if (rig && rig->Cam()) rig->Cam()->size = view.size;
    lastPlace = view.place;
}

/// The outermost cells can always be moved out from under the displays.
CameraView GroundCamera::Constrained(CameraView view) const {
    if (limits.size == glm::vec2(0)) return view;
    // With an aspect of 16:9 and a share of 0.3, this is 0.533 by 0.3. On a field of 40 by 24 the
    // farthest zoom is then min(75, 80) / 2 = 37.5, where the free middle is as wide as the field.
    const glm::vec2 halfPerSize = glm::vec2(Aspect(), 1) * freeOfDisplays;
    const float farthest = std::min(limits.size.x / halfPerSize.x, limits.size.y / halfPerSize.y) / 2;
    view.size = std::min(view.size, std::max(farthest, whole ? whole->size : 0));
    // Half the field is the most, so that low can't exceed high, which clamp requires.
    const glm::vec2 half = glm::min(halfPerSize * view.size, limits.size / 2.0f);
    glm::vec2 low = limits.min + half, high = limits.min + limits.size - half;
    if (whole) {
        low = glm::min(low, whole->place);
        high = glm::max(high, whole->place);
    }
    view.place = glm::clamp(view.place, low, high);
    return view;
}

// Movements.

void GroundCamera::AddCameraMovement(Movement movement, bool addToQueue) {
    // A movement that may not queue ends at once if another is running. Otherwise it takes the
    // waiting place, and the one that was there ends uncompleted.
    if (!addToQueue && current) return movement->EndMovement(false);
    const Movement before = std::exchange(waiting, movement);
    if (before) before->EndMovement(false);  // a listener may add another one
    if (waiting == movement && movement->transitionTime <= 0 && !movement->customMovement) RunMovement();
}

void GroundCamera::TerminateMovement(bool completed, bool terminateWaiting) {
    // Both are taken out before anyone is told, so a movement added by a listener isn't
    // overwritten here.
    const Movement ended = std::exchange(current, nullptr);
    const Movement next = std::exchange(waiting, nullptr);
    if (next && !terminateWaiting) {
        current = next;
        current->origin = Place();
        current->startZoom = Size();
    }
    // If another movement follows, it takes over the speed, so the camera doesn't stop in between.
    if (!current) {
        moving.velocity = {};
        zooming.velocity = 0;
    }
    if (ended) ended->EndMovement(completed);
    if (next && terminateWaiting) next->EndMovement(false);
}

void GroundCamera::RunMovement() {
    if (waiting && (waiting->interrupt || !current)) TerminateMovement(false, false);
    if (!current) {
        if (glm::distance(Place(), lastPlace) > 1e-5f) SetView(Constrained(Now()));
        return;
    }
    const Movement running = current;  // its end may start another one
    bool hasArrived = running->IsOver();
    if (!hasArrived && running->customMovement) {
        hasArrived = !running->customMovement(*rig);
        SetView(Constrained(Now()));
    } else if (!hasArrived) {
        hasArrived = Step(*running);
    }
    // Custom code may have ended or replaced its own movement; its successor must not be ended
    // instead.
    if (hasArrived && current == running) TerminateMovement(true, false);
}

// What the movement leaves open stays as it is now. The zoom is clamped first, since the allowed
// places depend on it.
CameraView GroundCamera::GoalOf(const CameraMovement& movement) const {
    return Constrained({movement.destination.value_or(Place()),
                        std::clamp(movement.endZoom.value_or(Size()), zoomSizeMin, zoomSizeMax)});
}

CameraView GroundCamera::Goal() const {
    const Movement& last = waiting ? waiting : current;
    return last ? GoalOf(*last) : Now();
}

/// Returns whether the camera has arrived.
bool GroundCamera::Step(const CameraMovement& movement) {
    const CameraView now = Now(), goal = GoalOf(movement);
    const float smoothTime = movement.transitionTime / 3;
    const float seconds = World::Current().time.Delta(Clock::Scaled);
    const bool isAtOnce = movement.transitionTime <= 0;

    CameraView next = now;
    if (movement.endZoom)
        next.size = isAtOnce ? goal.size
                             : ZoomExpToLinear(zooming.Step(ZoomLinearToExp(now.size),
                                                            ZoomLinearToExp(goal.size), smoothTime, seconds));
    const auto& fingers = World::Current().Part<Fingers>().Down();
    if (movement.destination) {
        next.place = isAtOnce ? goal.place : moving.Step(now.place, goal.place, smoothTime, seconds);
    } else if (!fingers.empty() && rig->Cam()) {
        const Rect screen = rig->Cam()->PixelRect();  // the point under the finger stays there
        const glm::vec2 place = (fingers.front().place - screen.min) / screen.size;
        // With the finger at the middle of the right edge and an aspect of 16:9, zooming from 12
        // to 10 moves the view 1.78 * 2 = 3.56 to the right.
        next.place -= (2.0f * place - 1.0f) * glm::vec2(Aspect(), 1) * (next.size - now.size);
    }
    SetView(next);
    // The view isn't set to the goal exactly, so a smooth movement may rest slightly short of it.
    // What the movement leaves open counts as reached.
    const bool isZoomed = !movement.endZoom || std::abs(goal.size - next.size) < 0.01f;
    return isZoomed && (!movement.destination || glm::distance(goal.place, next.place) < 0.1f);
}

// Without a duration and with nothing else running, the returned movement has already ended.
GroundCamera::Movement GroundCamera::Zoom(float zoom, float duration) {
    auto movement =
        std::make_shared<CameraMovement>(std::nullopt, std::clamp(zoom, zoomSizeMin, zoomSizeMax), duration);
    AddCameraMovement(movement, true);
    return movement;
}

void GroundCamera::KeepPositionInCenter(glm::vec2 point) {
    if ((current && current != lastFollowMovement) || waiting) return;
    const glm::vec2 room = glm::vec2(Aspect(), 1) * Size() * gamepadNoFollowArea;
    // Moves just far enough: at a size of 10 the room in y is 2, so a point 5 away moves the
    // camera by 3. The target has to be an allowed place, or the camera might never get close
    // enough to end the movement.
    const glm::vec2 target = Constrained({glm::clamp(Place(), point - room, point + room), Size()}).place;
    if (target == Place()) return;
    // A follow movement that replaces another keeps its speed; after a rest it starts from zero.
    if (!current) following.velocity = {};
    lastFollowMovement = std::make_shared<CameraMovement>([this, target](CameraRig&) {
        const float seconds = World::Current().time.Delta(Clock::Scaled);
        SetView({following.Step(Place(), target, gamepadFollowSmoothTime, seconds), Size()});
        return glm::distance(Place(), target) > 0.03f;
    });
    AddCameraMovement(lastFollowMovement, true);
}

}  // namespace quib
