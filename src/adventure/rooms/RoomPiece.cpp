/*
 * Swaps a room object's picture, collider shape and animation together whenever its named state
 * changes. Saved progress and the switch to day both go through SetState, which moves the index
 * `current` that the animation code reads. In OnFrame, a state with a look clip takes the sprite
 * over from the animation player while the house's walker is near, and Breathe hands it back.
 */
#include "adventure/rooms/RoomPiece.h"

#include <algorithm>
#include <cmath>

#include "adventure/house/House.h"
#include "engine/animation/SpriteClip.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"
#include "engine/physics/ShapeColliders.h"
#include "game/save/SaveKeeper.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(RoomPiece)

void RoomPiece::OnCreated() {
    if (!states.empty()) SetState(states.front().name);
}

void RoomPiece::OnEnabled() {
    Breathe();
    if (progresses.empty()) return;
    SaveKeeper& saves = SaveKeeper::Current();
    WhileEnabled(saves.OnLoaded, &RoomPiece::SaveLoaded);
    // OnLoaded reports only later loads, so a save that is already there is applied at once.
    if (saves.Save()) ShowProgress();
}

void RoomPiece::ShowProgress() {
    // Doesn't stop at the first match: a later entry overrides an earlier one. If none is met, the
    // present state stays.
    for (const Progress& one : progresses)
        if (GameProgression::AreRequirementsMet(one.requirements)) SetState(one.state);
}

const std::string& RoomPiece::CurrentState() const {
    static const std::string none;
    return states.empty() ? none : states[current].name;
}

const RoomPiece::State* RoomPiece::FindState(std::string_view name) const {
    const auto state = std::ranges::find(states, name, &State::name);
    return state == states.end() ? nullptr : &*state;
}

void RoomPiece::ShowDay() {
    isDay = true;
    // Without a "day" state, a piece in "open" is set to "open" again, which now resolves to
    // "open-day".
    if (!SetState("day") && FindState(CurrentState() + "-day")) SetState(CurrentState());
}

bool RoomPiece::SetState(std::string_view name) {
    const State* state = isDay ? FindState(std::string(name) + "-day") : nullptr;
    if (!state) state = FindState(name);
    if (!state) return false;
    current = size_t(state - states.data());
    Breathe();
    if (auto* renderer = Get<SpriteRenderer>()) Show(*renderer, state->picture);
    if (auto* collider = Get<PictureCollider>()) {
        collider->stillPicture = state->picture;
        collider->Reshape();
    }
    return true;
}

void RoomPiece::Show(SpriteRenderer& renderer, const Ref<Sprite>& picture) const {
    renderer.sprite = picture;
    if (!foot || !picture) return;
    const glm::vec2 size = picture->Size(), corner = picture->Corner();
    // Flips y from down to up. With foot (500, 800), corner (450, 600) and size (100, 200) this
    // gives (-50, 0): the lower edge is level with the foot.
    const glm::vec2 lowerLeft(corner.x - foot->x, foot->y - corner.y - size.y);
    renderer.offset = lowerLeft + picture->Pivot() * size;
}

// Animation

void RoomPiece::Breathe() {
    // Cleared even when the state changes during a look, so that OnFrame stops the idle clip
    // started below before it shows the new eyes.
    isLooking = false;
    auto* player = Get<SpriteAnimationPlayer>();
    if (!player || states.empty()) return;
    player->Stop();
    player->PlayIdle(states[current].idle);
}

void RoomPiece::PlayUsedAnimation() {
    auto* player = Get<SpriteAnimationPlayer>();
    if (player && !states.empty() && states[current].used) return player->Play(states[current].used);
    // The edges move by the same distance at any size, so small things seem to jump.
    static constexpr float seconds = 0.7f, way = 0.3f;
    const auto* renderer = Get<SpriteRenderer>();
    const glm::vec2 size = renderer ? renderer->Bounds().size : glm::vec2(1);
    // A piece 3 units wide and 2 high gets 0.3 / 3 = 0.1, so it starts 10% wider and 10% lower.
    // The 0.1 avoids a division by zero.
    const float part = std::clamp(way / std::max({size.x, size.y, 0.1f}), 0.05f, 0.25f);
    // Must come before the scale is read: a scale taken in mid-movement would become the one it
    // ends with.
    Animate::Finish(Owner(), "localScale");
    const glm::vec3 scale = Owner().transform.LocalScale();
    Animate::FromTo(Owner(), seconds, "localScale", scale * glm::vec3(1 + part, 1 - part, 1), scale)
        .Ease(EasingType::Elastic, EasingDirection::Out);
}

/// From -1, far left, to 1, far right. Null if nobody is near.
std::optional<float> RoomPiece::FindPasserby() const {
    static constexpr glm::vec2 sight(3.5f, 3);  // units
    const House* house = House::Main();
    const HouseWalker* passer = house ? house->Walker() : nullptr;
    if (!passer) return std::nullopt;
    // Scaled so that 1 is the edge of sight: a walker 1.75 units to the left gives x = -0.5.
    const glm::vec2 way =
        (passer->Owner().transform.WorldPosition() - Owner().transform.WorldPosition()) / glm::vec3(sight, 1);
    if (std::abs(way.x) > 1 || std::abs(way.y) > 1) return std::nullopt;
    return way.x;
}

void RoomPiece::OnFrame() {
    if (states.empty() || !states[current].look) return;
    const State& state = states[current];
    auto* player = Get<SpriteAnimationPlayer>();
    auto* renderer = Get<SpriteRenderer>();
    if (!player || !renderer || (state.used && player->IsPlaying(state.used))) return;
    const std::optional<float> where = FindPasserby();
    if (!where) {
        if (isLooking) Breathe();
        return;
    }
    if (!std::exchange(isLooking, true)) player->Stop();
    const float last = float(state.look->Frames() - 1);
    // With 5 frames, -1 gives frame 0, 0 gives frame 2 and 1 gives frame 4.
    renderer->sprite = state.look->SpriteAt(int(std::lround((*where + 1) / 2 * last)));
}

}  // namespace quib
