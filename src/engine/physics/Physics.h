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
/// Nothing here falls or bounces: objects are moved by their transforms, and each answer uses their current
/// places. Overlaps are checked once a frame, before the frame hooks.
///
/// Layers are those of the objects, one bit each.
class Physics : public WorldPart {
public:
    static constexpr int allLayers = -1;

    struct Hit : Shape::Hit {
        Collider* collider;
    };

    Physics();

    /// All that cover the point, in the order in which they were enabled. Valid until the next call.
    const std::vector<Collider*>& At(glm::vec2 point, int layers = allLayers);
    /// The first collider that a ray hits, or nullopt. At the same distance the higher layer wins. If a
    /// collider covers the start, the hit is there, and its normal points against the direction.
    std::optional<Hit> Cast(glm::vec2 from, glm::vec2 direction, float distance,
                            int layers = allLayers) const;

    /// Ignored pairs pass through each other, and their overlaps aren't reported.
    void SetIgnored(const Collider& one, const Collider& other, bool value);
    bool AreIgnored(const Collider& one, const Collider& other) const;

    // For colliders and bodies.
    void Add(Collider& collider) { colliders.push_back(&collider); }
    void Remove(Collider& collider);
    void EndOverlapsOf(const Body& body);

private:
    /// `other` is in the trigger.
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
    void Notify(News told);

    std::vector<Collider*> colliders;  // a room has some fifty: a plain loop is the quickest
    std::vector<Collider*> found;
    std::vector<Overlap> overlaps;
    std::vector<std::pair<Identity, Identity>> ignored;
    std::vector<News> news;  // to be told; handlers may cause more, which are told after the current one
};

}  // namespace engine
