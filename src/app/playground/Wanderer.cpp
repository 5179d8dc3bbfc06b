/*
 * Moves a character over the island's tiles frame by frame, with clips, sounds and dust to match.
 * His place is kept in floor coordinates and converted only for display. A tap sets a target,
 * which Direction follows unless the stick is pushed, and Walk drops it on arrival or where the
 * floor ends.
 */
#include "app/playground/Wanderer.h"

#include <glm/geometric.hpp>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/input/ActionMap.h"
#include "engine/ui/AuthoredCall.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(Wanderer)
REGISTER_CALL(Wanderer, Leap)
REGISTER_CALL(Wanderer, Cheer)
REGISTER_CALL(Wanderer, SetSpeed)

void Wanderer::OnEnabled() {
    player = Get<SpriteAnimationPlayer>();
    place = Island::ToFloor(Owner().transform.LocalPosition());
    WhileEnabled(World::Current().Part<Fingers>().OnTap, &Wanderer::Tapped);
    if (InputAction* action = leap.Resolve()) {
        WhileEnabled(action->OnPerformed, &Wanderer::LeapPressed);
        action->Map().SetEnabled(true);
    }
}

void Wanderer::Tapped(const Finger& finger) {
    const Camera* camera = Camera::Main();
    if (finger.startedOverUi || !camera) return;
    const glm::vec2 tapped = Island::ToFloor(camera->ScreenToWorld(finger.place));
    if (!island->IsFloor(tapped)) return;
    target = tapped;
    mark->transform.SetLocalPosition({Island::ToPicture(tapped), 0});
    mark->SetActive(true);
}

void Wanderer::OnFrame() {
    const glm::vec2 direction = Direction();
    // He stands still while he cheers, but keeps his target for afterwards.
    const bool isWalking = direction != glm::vec2(0) && !player->IsPlaying(cheer);
    if (isWalking) Walk(direction);
    const Ref<SpriteClip>& idle = isWalking ? Seen().walk : Seen().idle;
    if (!player->IsIdle(idle)) player->PlayIdle(idle);
    if (!isWalking)
        steps.Stop();
    else if (!steps.IsRunning())
        Start(TakeSteps(), steps);
}

/// The direction he wants to walk in, in floor coordinates.
glm::vec2 Wanderer::Direction() const {
    const InputAction* action = move.Resolve();
    const glm::vec2 stick = action ? action->Value() : glm::vec2(0);
    // The stick points in picture coordinates. Converting it changes its length, so it is
    // normalised and given its old length again: half a push means half the speed.
    if (glm::length(stick) > 0.1f) return glm::normalize(Island::ToFloor(stick)) * glm::length(stick);
    // At the target there is no way left to normalise, so he stops.
    return target && *target != place ? glm::normalize(*target - place) : glm::vec2(0);
}

void Wanderer::Walk(glm::vec2 direction) {
    const glm::vec2 way = direction * speed * World::Current().time.Delta();
    // He lands exactly on the target once a step would reach it. At 2.5 tiles per second, a frame
    // of 0.02 seconds makes a step of 0.05 tiles.
    const bool hasArrived = target && glm::length(*target - place) <= glm::length(way);
    const glm::vec2 next = hasArrived ? *target : place + way;
    Face(direction);
    if (island->IsFloor(next)) place = next;
    if (hasArrived || !island->IsFloor(next)) {
        target = std::nullopt;
        mark->SetActive(false);
    }
    Owner().transform.SetLocalPosition({Island::ToPicture(place), 0});
}

void Wanderer::Face(glm::vec2 direction) {
    const glm::vec2 seen = Island::ToPicture(direction);
    // On a way straight up or down he keeps the side he last faced.
    if (seen.x != 0) Owner().transform.SetLocalScale({seen.x < 0 ? -1 : 1, 1, 1});
    isBehind = seen.y > 0;
}

void Wanderer::Leap() {
    leaping.Stop();
    Start(LeapAndLand(), leaping);
}

Routine Wanderer::LeapAndLand() {
    Sound::Play(*this, leapSound.Get());
    co_await player->PlayCoroutine(Seen().leap);
    // The landing makes its own step, as TakeSteps is silent during a leap.
    Step();
}

void Wanderer::Cheer() {
    isBehind = false;
    player->Play(cheer);
    Sound::Play(*this, cheerSound.Get());
}

/// The clip contains two steps.
Routine Wanderer::TakeSteps() {
    while (true) {
        if (!leaping.IsRunning()) Step();
        // The front clip sets the beat for both sides.
        co_await Wait::ForSeconds(float(front.walk->Length() / 2));
    }
}

void Wanderer::Step() {
    dust->Play();
    Sound::Play(*this, stepSound.Get());
}

}  // namespace quib
