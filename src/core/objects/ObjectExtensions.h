#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Where its parent is, not turned, and as large as it was made.
void Reset(Transform& transform);

/// The same point of the world, as the target sees it.
glm::vec3 ToLocalPoint(const Transform& target, const Transform& source, glm::vec3 localPoint);

/// False for none.
inline bool ActiveAndEnabled(const Ref<Component>& component) {
    return component && component->IsActiveAndEnabled();
}

/// For components that have something to do just before their object is destroyed.
class DestroyListener {
public:
    virtual void OnWillDestroy() = 0;

protected:
    ~DestroyListener() = default;
};

/// Tells all such components in it and below it. The caller destroys it afterwards.
void AnnounceEnd(Object& object);
/// Does both at once.
void DestroyNicely(Object& object);

}  // namespace quib
