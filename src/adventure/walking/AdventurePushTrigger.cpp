/*
 * Shifts the player's character along the line from this object to pushTarget in each late frame,
 * while the overlap callbacks have isInTrigger set, a gamepad is in use and input isn't locked.
 */
#include "adventure/walking/AdventurePushTrigger.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "adventure/house/House.h"
#include "adventure/walking/AdventureCharacter.h"
#include "core/math/Vectors.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(AdventurePushTrigger)

void AdventurePushTrigger::SetInTrigger(const Collider& other, bool value) {
    if (House::WalkerWith(other)) isInTrigger = value;
}

std::optional<glm::vec2> AdventurePushTrigger::Push(glm::vec2 place, glm::vec2 start, glm::vec2 target,
                                                    float force, float seconds) {
    const float length = glm::distance(start, target);
    if (!(length > 0)) return std::nullopt;
    const glm::vec2 axis = (target - start) / length, across(-axis.y, axis.x);
    const float along = glm::dot(place - start, axis);
    // Behind the starting line, only the offset across the axis is kept. The strength below still
    // uses the original distance, so it fades on this side too.
    if (along < 0) place = start + across * glm::dot(place - start, across);  // back to the starting line
    // From (0, 0) to (4, 0), a character at (1, 2) gets strength 0.75; a force of 2 for 0.5
    // seconds moves it to (1.75, 2).
    const float strength = 1 - std::min(std::abs(along) / length, 1.0f);
    return place + axis * (strength * force * seconds);
}

void AdventurePushTrigger::OnLateFrame() {
    const House* house = House::Main();
    const HouseInput* lock = house ? house->PlayerInput() : nullptr;
    const InputManager* input = InputManager::Main();
    if (!isInTrigger || !pushTarget || !input || !input->UsingGamepad() || !lock ||
        lock->LockAdventureInput() || !AdventureCharacter::Main())
        return;
    Transform& walker = AdventureCharacter::Main()->Owner().transform;
    const auto pushed = Push(walker.WorldPosition(), Owner().transform.WorldPosition(),
                             pushTarget->transform.WorldPosition(), pushForce, World::Current().time.Delta());
    if (pushed) walker.SetWorldPosition(XY(*pushed, 0));
}

}  // namespace quib
