#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

/// Where the things go that are made while the game runs: copies of templates, below an object that keeps
/// them together:
///
///     Spark& spark = Containers::CreateInstance(*sparkTemplate, &Owner());
///
/// A template is an object, or a component of one: then the whole object is copied, and you get the copy of
/// that component. All its hooks have run on return.
namespace quib::Containers {

/// For copies without an owner. It belongs to the scene that was active when it was made, and goes with it,
/// as do they.
Object& Instantiated();

/// For things of which there is one; it goes with the scene, too.
Object& Singletons();
/// Stays for the whole game.
Object& Persistent();

/// As a container, this means the top of the active scene.
inline constexpr Object* None = nullptr;

/// The copy stands in the container as the template stood below its own parent.
Object& CreateInstance(const Object& original, Object* container);
Component& CreateInstance(const Component& original, Object* container);

/// Below Instantiated, at this point of the world, and not turned whatever the template was.
Object& InstantiateAt(const Object& original, glm::vec3 position);
/// Where that one is now, and turned like it.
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
