/*
 * Finds or creates the objects that hold what is made at run time, and copies templates below
 * them. Each container is looked up by name once and then remembered in a part of the world. The
 * InstantiateAt functions share CopyTo, which places the copy in the callback that Copy gets.
 */
#include "core/objects/Containers.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "engine/frame/World.h"
#include "engine/objects/Copy.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

/// Caches them: finding one by name means searching all scenes.
struct KnownContainers : WorldPart {
    Ref<Object> instantiated, singletons, persistent;
};

Object& GetContainer(Ref<Object> KnownContainers::* container, const char* name) {
    // A reference into the world's part, so the assignments below fill the cache itself.
    Ref<Object>& known = World::Current().Part<KnownContainers>().*container;
    // Looks for an existing object first, so that a second one of the same name is created only if
    // none is found.
    if (!known) known = World::Current().scenes.FindObject(name);
    if (!known) known = &Object::Create(name);
    return *known;
}

Object& CopyTo(const Object& original, glm::vec3 position, const glm::quat& rotation) {
    Object& container = Containers::Instantiated();
    return Copy(original, [&](Object& copy) {
        // The parent comes first, so that the world position and rotation set next hold wherever
        // the container is.
        copy.SetParent(&container);
        copy.transform.SetWorldPosition(position);
        copy.transform.SetWorldRotation(rotation);
    });
}

}  // namespace

Object& Containers::Instantiated() {
    return GetContainer(&KnownContainers::instantiated, "~ Instantiated");
}

Object& Containers::Singletons() {
    return GetContainer(&KnownContainers::singletons, "~ Singletons");
}

Object& Containers::Persistent() {
    Object& persistent = GetContainer(&KnownContainers::persistent, "~ Persistent");
    Scenes& scenes = World::Current().scenes;
    Scene& first = *scenes.Loaded().front();  // which is never unloaded
    // The container may have been found or created in another scene, and would be unloaded with
    // that one.
    if (persistent.HomeScene() != &first) scenes.Move(persistent, first);
    return persistent;
}

Object& Containers::CreateInstance(const Object& original, Object* container) {
    return Copy(original, container);
}

Component& Containers::CreateInstance(const Component& original, Object* container) {
    const auto& components = original.Owner().Components();
    // The copy's components are in the same order, so the index finds the counterpart: the third
    // component has index 2 in both. Searching by type could hit another component of the same
    // class.
    const auto index = std::ranges::find(components, &original) - components.begin();
    Component* instance = nullptr;
    Copy(original.Owner(), [&](Object& copy) {
        copy.SetParent(container);
        // Remembered here because Copy returns the object and not the component.
        instance = copy.Components()[index];
    });
    return *instance;
}

Object& Containers::InstantiateAt(const Object& original, glm::vec3 position) {
    // The quaternion takes w first, so this is no rotation.
    return CopyTo(original, position, glm::quat(1, 0, 0, 0));
}

Object& Containers::InstantiateAt(const Object& original, const Transform& target) {
    return CopyTo(original, target.WorldPosition(), target.WorldRotation());
}

}  // namespace quib
