// Which hotspot is selected with a stick or keys: the one the player's character stands before and looks at.

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <limits>

#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/hotspots/AdventureHotspotProximity.h"
#include "engine/physics/ShapeColliders.h"

namespace quib {

static glm::vec2 WayOf(float angle) {
    return {std::cos(angle), std::sin(angle)};
}

static const Collider* ReachOf(const Object& thing) {
    const auto* proximity = thing.GetInChildren<AdventureHotspotProximity>();
    return proximity ? proximity->Get<Collider>() : nullptr;
}

/// How much nearer a thing counts because its picture is right ahead. He looks along a strip as wide as
/// himself, where the middle counts most.
static float Sight(const Collider& picture, glm::vec2 place, glm::vec2 ahead) {
    static constexpr float farthest = 1.8f, step = 0.1f, waist = 0.4f;
    // To either side, he walks into things with his body rather than his feet.
    place.y += waist * std::abs(ahead.x);
    if (glm::distance(place, picture.ClosestPointTo(place)) >= farthest) return 0;
    const glm::vec2 left(-ahead.y, ahead.x);
    float nearest = farthest;
    for (const float aside : {0.0f, 0.2f, -0.2f, 0.4f, -0.4f}) {
        const float detour = std::abs(aside);
        for (float way = detour; way + detour < nearest; way += step)
            if (picture.Covers(place + ahead * way + left * aside)) nearest = way + detour;
    }
    return farthest - nearest;
}

float AdventureHotspot::DistanceTo(glm::vec2 point) const {
    if (carrier && carrier->IsActiveAndEnabled()) {
        static constexpr float onTop = 0.01f;
        const AdventureHotspot* second = carrier->SecondaryHotspot();
        float distance = carrier->DistanceTo(point);
        if (second && second->IsActiveAndEnabled()) distance = std::min(distance, second->DistanceTo(point));
        return distance - onTop;
    }
    const Collider* reach = ReachOf(Owner());
    if (!reach) return std::numeric_limits<float>::infinity();
    const float distance = glm::distance(point, reach->ClosestPointTo(point));
    // A picture on the wall is used from one spot, and is easily missed from elsewhere. What stands before it
    // must win there.
    const float detour = dynamic_cast<const CircleCollider*>(reach) ? 1.4f : 1;
    // A small share of the distance to its own place breaks ties.
    static constexpr float part = 0.05f;
    const Object* place = WalkTo();
    const float toPlace = place ? glm::distance(point, glm::vec2(place->transform.WorldPosition())) : 0;
    return detour * distance + part * toPlace - Attraction(point, distance);
}

/// From 1 if the thing lies straight ahead on this way to -1 if it is behind.
float AdventureHotspot::Faced(glm::vec2 place, glm::vec2 ahead) const {
    const glm::vec2 way = glm::vec2(Owner().transform.WorldPosition()) - place;
    const float distance = glm::length(way);
    return distance > 0 ? glm::dot(way, ahead) / distance : 0;
}

/// Things that he looks at win over nearer ones behind him, and the first one ahead wins over those behind
/// it. Where he can use a thing and looks straight at it, he means it, even if it hangs high above another
/// one. Besides, the way into the next battle wins over its neighbours.
float AdventureHotspot::Attraction(glm::vec2 from, float distance) const {
    static constexpr float turned = 0.6f, meant = 1.44f, wayOn = 0.5f;
    static constexpr float straight = 0.92f, close = 0.45f;  // the nearest of eight directions is straight
    const float progress = HasProgressed() ? wayOn : 0;
    const AdventureCharacter* character = AdventureCharacter::Main();
    if (!character) return progress;
    const glm::vec2 ahead = WayOf(character->FaceAngle());
    const float faced = Faced(from, ahead);
    const auto* picture = Get<PictureCollider>();
    const float sight = picture ? Sight(*picture, from, ahead) : 0;
    const bool isMeant = faced > straight && distance < close;
    return turned * faced + std::max(sight, isMeant ? meant : 0) + progress;
}

bool AdventureHotspot::IsDoorAhead(glm::vec2 place, glm::vec2 way) const {
    static constexpr float close = 0.45f;
    const Collider* reach = outcome.action == HotspotAction::LoadRoom ? ReachOf(Owner()) : nullptr;
    const auto* picture = Get<PictureCollider>();
    return reach && picture && glm::distance(place, reach->ClosestPointTo(place)) < close &&
           glm::dot(picture->ClosestPointTo(place) - place, way) >= 0;
}

}  // namespace quib
