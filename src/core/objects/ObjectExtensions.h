#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Sets the local position and rotation to 0, and the scale to 1, or only some of them.
void Reset(Transform& transform, bool position = true, bool rotation = true, bool scale = true);

/// Converts a point from the source's coordinates to the target's.
glm::vec3 ToLocalPoint(const Transform& target, const Transform& source, glm::vec3 localPoint);

/// False for null.
inline bool ActiveAndEnabled(const Ref<Component>& component) {
    return component && component->IsActiveAndEnabled();
}

/// Does nothing for null.
inline void Show(const Ref<Object>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}

/// For components that have something to do just before their object is destroyed or hidden.
class DestroyWarning {
public:
    virtual void OnBeforeDestroy() = 0;

protected:
    ~DestroyWarning() = default;
};

/// Tells all such components on the object and below it. The caller then destroys or hides it.
void AnnounceEnd(Object& object);
/// Does both.
void DestroyWithWarning(Object& object);

}  // namespace quib
