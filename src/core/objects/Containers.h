#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

/// Where objects go that are created while the game runs: copies of templates, below an object that keeps
/// them together:
///
///     Spark& spark = Containers::CreateInstance(*sparkTemplate, &Owner());
///
/// A template is an object or one of its components. For a component, the whole object is copied and you get
/// the copy of that component. All hooks have run on return.
namespace quib::Containers {

/// For copies without an owner. It belongs to the scene that was active when it was created, and is unloaded
/// with it, and so are the copies.
Object& Instantiated();

/// For things that exist only once. Unloaded with its scene, too.
Object& Singletons();
/// Stays for the whole game.
Object& Persistent();

/// As a container, this means the top of the active scene.
inline constexpr Object* None = nullptr;

/// The copy keeps the template's local position, rotation and scale.
Object& CreateInstance(const Object& original, Object* container);
Component& CreateInstance(const Component& original, Object* container);

/// Below Instantiated, at this point of the world and without rotation, whatever the template's was.
Object& InstantiateAt(const Object& original, glm::vec3 position);
/// At the target's current position, with its rotation.
Object& InstantiateAt(const Object& original, const Transform& target);

template <class T>
T& CreateInstance(const T& original, Object* container) {
    return static_cast<T&>(CreateInstance(static_cast<const Component&>(original), container));
}
template <class T>
T& CreateInstance(const T& original) {
    return CreateInstance(original, &Instantiated());
}

}  // namespace quib::Containers
