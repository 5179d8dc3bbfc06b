#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Object.h"

/// Walks through trees of objects, and copies with a place of their own. The game goes without.
namespace quib {

/// The first below it that passes the test, or all: parents before children.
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
/// Finds it by its name, or none.
Object* FindInChildren(const Object& object, std::string_view name, Include which = Include::Active);

/// Only those that are on `fromLayer`, unless that is below 0.
void SetLayerRecursively(Object& object, int layer, int fromLayer = -1);
/// Of it and all below it. Objects stay.
template <class Test>
void DestroyRecursive(Object& object, const Test& test) {
    for (Component* component : object.AllInChildren<Component>(Include::All))
        if (test(*component)) component->Destroy();
}

/// Begins at the top.
std::vector<Object*> Parents(Object& object, bool includeCurrent = false);
/// Among the components of its object.
int Index(const Component& component);

/// The direction as the target sees it, whatever the size of either.
glm::vec3 ToLocalDirection(const Transform& target, const Transform& source, glm::vec3 localDirection);
/// How long its own axes are in the world.
glm::vec3 GlobalLocalAxisScale(const Transform& target);
void SetWorldScale(Object& object, glm::vec3 scale);

Object& InstantiateLocal(const Object& original, Object* parent, glm::vec3 localPosition = glm::vec3(0),
                         glm::vec3 localScale = glm::vec3(1));
Object& InstantiateWorld(const Object& original, Object* parent, glm::vec3 position,
                         glm::vec3 scale = glm::vec3(1));
/// Where the other one is, beside it.
Object& InstantiateSibling(const Object& original, const Object& copyFrom);

/// Follows a state only when that has lasted for so many seconds of the game's time. The caller keeps
/// `switchStart`, which begins with 0.
bool DelayedState(bool oldState, bool newState, float switchDelay, float& switchStart);

}  // namespace quib
