#pragma once

#include <algorithm>
#include <functional>
#include <glm/gtc/quaternion.hpp>
#include <regex>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Object.h"

/// More functions for trees of objects, and for copying with a given placement.
namespace quib {

/// Finds all descendants that pass the test, parents before children.
template <class Test>
std::vector<Object*> FindAllInChildren(const Object& object, const Test& test,
                                       Include which = Include::Active) {
    std::vector<Object*> all;
    if (which == Include::Active && !object.IsActiveInTree()) return all;
    for (Object* child : object.Children()) {
        if (which == Include::Active && !child->IsActiveInTree()) continue;
        if (test(*child)) all.push_back(child);
        const std::vector<Object*> below = FindAllInChildren(*child, test, which);
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}
/// The first descendant of this name, or null.
Object* FindInChildren(const Object& object, std::string_view name, Include which = Include::Active);
/// The first descendant whose name contains a match, or null.
Object* FindInChildren(const Object& object, const std::regex& regex, Include which = Include::Active);

/// Only changes objects on `fromLayer`, unless that is negative.
void SetLayerRecursively(Object& object, int layer, int fromLayer = -1);
/// Destroys the matching components of the object and its descendants, but no objects. Joints go at once, so
/// that nothing pulls at the others any more.
void DestroyRecursive(Object& object, const std::function<bool(Component&)>& test = {});

/// Starts at the root.
std::vector<Object*> Parents(Object& object, bool includeCurrent = false);
/// Its position among the object's components.
int Index(const Component& component);

/// Converts a direction from one object's space to another's, ignoring scale.
glm::vec3 ToLocalDirection(const Transform& target, const Transform& source, glm::vec3 localDirection);
/// The length of the object's own axes in world space.
glm::vec3 GlobalLocalAxisScale(const Transform& target);
void SetWorldScale(Object& object, glm::vec3 scale);

inline constexpr glm::quat unturned{1, 0, 0, 0};

/// Keeps the original's place relative to the parent, or in the world.
Object& Instantiate(const Object& original, Object* parent = nullptr,
                    KeepPlace keep = KeepPlace::BelowParent);
Object& InstantiateLocal(const Object& original, Object* parent = nullptr,
                         glm::vec3 localPosition = glm::vec3(0), const glm::quat& localRotation = unturned,
                         glm::vec3 localScale = glm::vec3(1));
Object& InstantiateWorld(const Object& original, Object* parent, glm::vec3 position,
                         const glm::quat& rotation = unturned, glm::vec3 scale = glm::vec3(1));
/// Creates a sibling of `copyFrom`, with the same placement.
Object& InstantiateSibling(const Object& original, const Object& copyFrom);
/// The copy of a component in a copy of its object.
template <class T>
T& InCopy(Object& copy, const T& original) {
    return static_cast<T&>(*copy.Components()[Index(original)]);
}
/// Some editors name copies "Lamp(Clone)": this gives them their template's name.
void RemoveNameSuffix(Object& instance);

/// Returns the new state only once it has lasted for `switchDelay` seconds of game time. The caller keeps
/// `switchStart`, initially 0.
bool DelayedState(bool oldState, bool newState, float switchDelay, float& switchStart);

}  // namespace quib
