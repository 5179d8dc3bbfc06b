#include "app/playground/Wanderer.h"

#include <glm/geometric.hpp>

#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/Time.h"
#include "engine/input/ActionMap.h"
#include "engine/ui/AuthoredCall.h"
#include "presentation/audio/Sound.h"

namespace quib {

using namespace engine;

REGISTER_COMPONENT(Wanderer)
REGISTER_CALL(Wanderer, Leap)
REGISTER_CALL(Wanderer, Cheer)
REGISTER_CALL(Wanderer, SetSpeed)

void Wanderer::OnEnabled() {
    place = Island::ToFloor(Owner().transform.LocalPosition());
    WhileEnabled(World::Current().Part<Fingers>().OnTap, &Wanderer::Tapped);
    if (InputAction* action = leap.Resolve()) {
        WhileEnabled(action->OnPerformed, &Wanderer::LeapPressed);
        action->Map().SetEnabled(true);
    }
    Show("idle", true);
}

void Wanderer::OnDisabled() {
    clip = nullptr;
    shown.clear();
}

void Wanderer::Tapped(const Finger& finger) {
    const Camera* camera = Camera::Main();
    if (finger.startedOverUi || !camera) return;
    glm::vec2 tapped = Island::ToFloor(camera->ScreenToWorld(finger.place));
    if (!island->IsFloor(tapped)) return;
    target = tapped;
    mark->transform.SetLocalPosition({Island::ToPicture(tapped), 0});
    mark->SetActive(true);
}

void Wanderer::OnFrame() {
    bool isBusy = shown != "walk" && shown != "idle" && clip && !clip->IsOver();
    glm::vec2 direction = Direction();
    if (direction != glm::vec2(0) && (!isBusy || shown == "leap")) Walk(direction);
    if (!isBusy) Show(direction == glm::vec2(0) ? "idle" : "walk", true);
    TakeSteps();
}

/// Where he wants to go, on the floor.
glm::vec2 Wanderer::Direction() const {
    InputAction* action = move.Resolve();
    glm::vec2 stick = action ? action->Value() : glm::vec2(0);
    if (glm::length(stick) > 0.1f) return glm::normalize(Island::ToFloor(stick)) * glm::length(stick);
    return target ? glm::normalize(*target - place) : glm::vec2(0);
}

void Wanderer::Walk(glm::vec2 direction) {
    glm::vec2 way = direction * speed * World::Current().time.Delta();
    bool hasArrived = target && glm::length(*target - place) <= glm::length(way);
    glm::vec2 next = hasArrived ? *target : place + way;
    Face(direction);
    if (island->IsFloor(next)) place = next;
    if (hasArrived || !island->IsFloor(next)) {
        target = std::nullopt;
        mark->SetActive(false);
    }
    Owner().transform.SetLocalPosition({Island::ToPicture(place), 0});
}

void Wanderer::Face(glm::vec2 direction) {
    glm::vec2 seen = Island::ToPicture(direction);
    if (seen.x != 0) Owner().transform.SetLocalScale({seen.x < 0 ? -1 : 1, 1, 1});
    if (isBehind == (seen.y > 0)) return;
    isBehind = seen.y > 0;
    shown.clear();  // the same clip, from the other side
}

void Wanderer::Leap() {
    Show("leap", false);
    Sound::Play(*this, leapSound.Get());
}

void Wanderer::Cheer() {
    isBehind = false;
    Show("cheer", false);
    Sound::Play(*this, cheerSound.Get());
}

void Wanderer::Show(const std::string& name, bool loops) {
    if (shown == name && loops) return;
    auto* found = Assets::Get<SpriteClip>(figure + (isBehind ? "-back/" : "/") + name + ".clip");
    if (!found) return;
    shown = name;
    clip = &Ref(Get<Animator>())->Play(*found, loops);
    lastFrame = 0;
}

/// A foot comes down twice in a walk, and both do after a leap.
void Wanderer::TakeSteps() {
    int frame = clip ? clip->Frame() : 0;
    if (frame == lastFrame) return;
    lastFrame = frame;
    bool isStep = shown == "walk" ? frame == 0 || frame == 4 : shown == "leap" && frame == 8;
    if (!isStep) return;
    dust->Play();
    Sound::Play(*this, stepSound.Get());
}

}  // namespace quib
