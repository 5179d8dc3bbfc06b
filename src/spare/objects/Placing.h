/*
 * Leads all overloads to one function that copies an object and sets its world position and
 * rotation. A component goes there by way of its owner, and InCopy then picks its counterpart from
 * the copy. The InstantiateAt forms only fill in what the caller leaves out.
 */
#pragma once

#include "core/objects/Containers.h"
#include "spare/objects/TreeExtensions.h"

/// More ways to tell a copy its place in the world. The template is an object, or one of its components.
/// Without a container, the copy goes below Instantiated.
namespace quib::Containers {

Object& CreateInstance(const Object& original, Object* container, glm::vec3 position,
                       const glm::quat& rotation);
// For an Object, overload resolution prefers the plain function above, so this template serves
// components.
template <class T>
T& CreateInstance(const T& original, Object* container, glm::vec3 position, const glm::quat& rotation) {
    // InCopy looks the component up by index, so the copy must keep its components in the
    // original's order.
    return InCopy(CreateInstance(original.Owner(), container, position, rotation), original);
}
template <class T>
T& CreateInstance(const T& original, glm::vec3 position, const glm::quat& rotation) {
    return CreateInstance(original, &Instantiated(), position, rotation);
}

// A null container is passed on as it is, not replaced by Instantiated.
template <class T>
T& InstantiateAt(const T& original, Object* container, glm::vec3 position,
                 const glm::quat& rotation = unturned) {
    return CreateInstance(original, container, position, rotation);
}
// Takes only the position from the target.
template <class T>
T& InstantiateAt(const T& original, Object* container, const Transform& target, const glm::quat& rotation) {
    return CreateInstance(original, container, target.WorldPosition(), rotation);
}
// Takes position and rotation from the target, but not its scale.
template <class T>
T& InstantiateAt(const T& original, Object* container, const Transform& target) {
    return InstantiateAt(original, container, target, target.WorldRotation());
}

template <class T>
T& InstantiateAt(const T& original, glm::vec3 position, const glm::quat& rotation = unturned) {
    return InstantiateAt(original, &Instantiated(), position, rotation);
}
template <class T>
T& InstantiateAt(const T& original, const Transform& target, const glm::quat& rotation) {
    return InstantiateAt(original, &Instantiated(), target, rotation);
}
template <class T>
T& InstantiateAt(const T& original, const Transform& target) {
    return InstantiateAt(original, &Instantiated(), target);
}

}  // namespace quib::Containers
