#pragma once

#include <optional>
#include <vector>

#include "engine/frame/World.h"
#include "engine/physics/Shape.h"
#include "engine/references/Ref.h"

namespace engine {

class Body;
class Collider;

/// Which areas lie where, and which of them overlap:
///
///     for (Collider* collider : world.Part<Physics>().At(finger)) ...
///
/// Nothing here falls or bounces: objects are moved by their transforms, and each answer sees them as they
/// stand now. Overlaps are looked at once a frame, before the frame hooks.
///
/// Layers are those of the objects, one bit for each.
class Physics : public WorldPart {
public:
    static constexpr int allLayers = -1;

    struct Hit : Shape::Hit {
        Collider* collider;
    };

    Physics();

    /// All that cover the point, in the order in which they were enabled. Valid until the next question.
    const std::vector<Collider*>& At(glm::vec2 point, int layers = allLayers);
    /// The first one that a ray comes upon, or none. Of two at the same distance, the one on the higher
    /// layer. What covers the start is hit there, against the direction.
    std::optional<Hit> Cast(glm::vec2 from, glm::vec2 direction, float distance,
                            int layers = allLayers) const;

    /// Whether the two go through each other without any overlap being told.
    void SetIgnored(const Collider& one, const Collider& other, bool value);
    bool AreIgnored(const Collider& one, const Collider& other) const;

    // For colliders and bodies.
    void Add(Collider& collider) { colliders.push_back(&collider); }
    void Remove(Collider& collider);
    void EndOverlapsOf(const Body& body);

private:
    /// Something is in a trigger.
    struct Overlap {
        Ref<Collider> trigger;
        Ref<Collider> other;

        bool operator==(const Overlap&) const = default;
    };

    struct News {
        Overlap overlap;
        bool hasBegun;
    };

    void UpdateOverlaps();
    std::vector<Overlap> FindOverlaps() const;
    template <class Condition>
    void EndOverlaps(const Condition& condition);
    void Tell(News told);

    std::vector<Collider*> colliders;  // a room has some fifty: going through all is the quickest
    std::vector<Collider*> found;
    std::vector<Overlap> overlaps;
    std::vector<std::pair<Identity, Identity>> ignored;
    std::vector<News> news;  // what handlers do while they are told comes after that
};

}  // namespace engine
