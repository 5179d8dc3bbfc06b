/*
 * Sets the local scale of the player's character from one, two or three scalers. RoomChanged looks
 * up the character and, if just one of the first two scalers is set, applies its scale once. With
 * both, OnFrame computes the scale anew from the character's position through ScaleAt. Nothing is
 * scaled until a room is there, because the character is only looked up then.
 */
#include "adventure/depth/CharacterScalerManager.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "adventure/depth/CharacterScaler.h"
#include "adventure/house/House.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(CharacterScalerManager)

std::optional<float> CharacterScalerManager::ScaleAt(glm::vec2 place, ScalePoint first, ScalePoint second) {
    const glm::vec2 axis = second.place - first.place;
    const float square = glm::dot(axis, axis);
    // Written this way round so that NaN is refused too, not only two points in the same place.
    if (!(square > 0)) return std::nullopt;
    // Projects the place onto the line between the points, so steps across it change nothing. From
    // (0, 0) with scale 1 to (0, 4) with scale 0.5, the place (3, 1) gives 4 / 16 = 0.25 and a
    // scale of 0.875.
    const float position = std::clamp(glm::dot(place - first.place, axis) / square, 0.0f, 1.0f);
    return first.scale + (second.scale - first.scale) * position;
}

std::optional<float> CharacterScalerManager::ScaleAt(glm::vec2 place, ScalePoint first, ScalePoint second,
                                                     ScalePoint beside) {
    const std::optional<float> scale = ScaleAt(place, first, second);
    if (!scale) return std::nullopt;
    const glm::vec2 axis = glm::normalize(second.place - first.place);
    // Signed distance from the axis; positive on its left.
    const auto sideOf = [&](glm::vec2 point) {
        const glm::vec2 way = point - first.place;
        return axis.x * way.y - axis.y * way.x;
    };
    const float side = sideOf(place), thirdSide = sideOf(beside.place);
    // A third point on the line has no side, and a scale of 0 has no reciprocal, so both leave the
    // result of the first two.
    if (thirdSide == 0 || beside.scale == 0) return scale;
    const bool isSameSide = (side >= 0) == (thirdSide >= 0);
    const float most = isSameSide ? beside.scale : 1 / beside.scale;
    // The effect grows with the distance from the line up to that of the third point. With 0.8 at
    // 2 units, 1 unit to that side multiplies by 0.9, and 1 unit to the other by 1.125, half the
    // way to 1 / 0.8.
    return *scale * (1 + (most - 1) * std::min(std::abs(side / thirdSide), 1.0f));
}

void CharacterScalerManager::OnEnabled() {
    House* house = House::Main();
    if (!house) return;
    WhileEnabled(house->OnRoomChanged, &CharacterScalerManager::RoomChanged);
    // The room may have been entered before this was enabled.
    RoomChanged(house->CurrentRoomInstance());
}

void CharacterScalerManager::SetScale(float scale) const {
    playingCharacter->transform.SetLocalScale(glm::vec3(scale));
}

void CharacterScalerManager::RoomChanged(Room* room) {
    if (!room) return;
    const HouseWalker* character = House::Main()->Walker();
    playingCharacter = character ? &character->Owner() : nullptr;
    const bool hasBoth = characterScaler1 && characterScaler2;
    // Null if neither is set; the character then keeps its scale.
    const Ref<CharacterScaler>& only = characterScaler1 ? characterScaler1 : characterScaler2;
    if (playingCharacter && only && !hasBoth) SetScale(only->characterScale);
}

void CharacterScalerManager::OnFrame() {
    if (!playingCharacter || !characterScaler1 || !characterScaler2) return;
    const auto markOf = [](const CharacterScaler& scaler) {
        return ScalePoint{scaler.Owner().transform.WorldPosition(), scaler.characterScale};
    };
    const glm::vec2 place = playingCharacter->transform.WorldPosition();
    const ScalePoint first = markOf(*characterScaler1), second = markOf(*characterScaler2);
    const std::optional<float> scale = characterScalerP
                                           ? ScaleAt(place, first, second, markOf(*characterScalerP))
                                           : ScaleAt(place, first, second);
    if (scale) return SetScale(*scale);
    if (!std::exchange(hasWarned, true))
        LogWarning(
            "NaN value calculated for character scale. cs1DistanceWeight : NaN ; "
            "characterScaler1.characterScale : {0} ; characterScaler2.characterScale : {1}",
            first.scale, second.scale);
}

}  // namespace quib
