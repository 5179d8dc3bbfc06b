/*
 * Searches object trees, changes layers and components throughout them, converts directions and
 * scales between spaces, and makes copies with a chosen placement. The copies placed in the world
 * rely on SetWorldScale, which measures with GlobalLocalAxisScale. DelayedState stands apart and
 * keeps its timer in a variable of the caller.
 */
#include "spare/objects/TreeExtensions.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/basics/Time.h"
#include "engine/frame/World.h"
#include "engine/objects/Copy.h"
#include "spare/physics/RigidBody.h"

namespace quib {

// Collects all matches before taking the first, so each call walks the whole tree that `which`
// admits. The object itself is not tested.
Object* FindInChildren(const Object& object, std::string_view name, Include which) {
    const auto all = FindAllInChildren(object, [&](const Object& one) { return one.Name() == name; }, which);
    return all.empty() ? nullptr : all.front();
}

Object* FindInChildren(const Object& object, const std::regex& regex, Include which) {
    const auto all = FindAllInChildren(
        object, [&](const Object& one) { return std::regex_search(one.Name(), regex); }, which);
    return all.empty() ? nullptr : all.front();
}

void DestroyRecursive(Object& object, const std::function<bool(Component&)>& test) {
    const std::vector<Component*> all = object.AllInChildren<Component>(Include::All);
    for (Component* component : all)
        if (dynamic_cast<RigidJoint*>(component) && (!test || test(*component))) component->DestroyNow();
    // The list still holds the joints from the first pass, so IsAlive keeps them from being
    // destroyed twice. A joint that the test refused is tested again here, so the test should give
    // the same answer both times.
    for (Component* component : all)
        if (component->IsAlive() && (!test || test(*component))) component->Destroy();
}

void SetLayerRecursively(Object& object, int layer, int fromLayer) {
    if (fromLayer < 0 || object.Layer() == fromLayer) object.SetLayer(layer);
    // Children are visited even when their parent is on another layer and stays unchanged.
    for (Object* child : object.Children())
        SetLayerRecursively(*child, layer, fromLayer);
}

std::vector<Object*> Parents(Object& object, bool includeCurrent) {
    std::vector<Object*> parents;
    for (Object* one = includeCurrent ? &object : object.Parent(); one; one = one->Parent())
        parents.push_back(one);
    // The walk goes upwards: for root > arm > hand, starting at hand gives arm, root, which is
    // turned into root, arm. A root without includeCurrent gives an empty list.
    std::ranges::reverse(parents);
    return parents;
}

// Returns -1 if the owner doesn't list the component.
int Index(const Component& component) {
    const auto& all = component.Owner().Components();
    const auto found = std::ranges::find(all, &component);
    return found == all.end() ? -1 : int(found - all.begin());
}

glm::vec3 ToLocalDirection(const Transform& target, const Transform& source, glm::vec3 localDirection) {
    // Goes through world space. With a source turned 90 degrees about z and an unturned target,
    // (1, 0, 0) becomes (0, 1, 0).
    return glm::inverse(target.WorldRotation()) * (source.WorldRotation() * localDirection);
}

// Measures how far each unit axis reaches from the origin in world space, parents included.
// Distances have no sign, so mirroring is lost.
glm::vec3 GlobalLocalAxisScale(const Transform& target) {
    const glm::vec3 origin = target.WorldPosition();
    return {glm::distance(origin, target.ToWorld({1, 0, 0})),
            glm::distance(origin, target.ToWorld({0, 1, 0})),
            glm::distance(origin, target.ToWorld({0, 0, 1}))};
}

void SetWorldScale(Object& object, glm::vec3 scale) {
    // With its own scale at 1, the object measures only what its parents contribute. If they scale
    // by 2 and 6 is wanted, unit is 2 and the local scale becomes 3.
    object.transform.SetLocalScale(glm::vec3(1));
    const glm::vec3 unit = GlobalLocalAxisScale(object.transform);
    // An axis that the parents flatten to 0 can't be compensated, so its value is used undivided.
    for (int i = 0; i < 3; ++i)
        if (unit[i] != 0) scale[i] /= unit[i];
    object.transform.SetLocalScale(scale);
}

Object& Instantiate(const Object& original, Object* parent, KeepPlace keep) {
    if (keep == KeepPlace::BelowParent) return Copy(original, parent);
    // World placement is applied after the parent is set, so that the parent's own placement
    // doesn't add to it.
    return Copy(original, [&](Object& copy) {
        copy.SetParent(parent);
        copy.transform.SetWorldPosition(original.transform.WorldPosition());
        copy.transform.SetWorldRotation(original.transform.WorldRotation());
        SetWorldScale(copy, GlobalLocalAxisScale(original.transform));
    });
}

Object& InstantiateLocal(const Object& original, Object* parent, glm::vec3 localPosition,
                         const glm::quat& localRotation, glm::vec3 localScale) {
    return Copy(original, [&](Object& copy) {
        copy.SetParent(parent);
        copy.transform.SetLocalPosition(localPosition);
        copy.transform.SetLocalRotation(localRotation);
        copy.transform.SetLocalScale(localScale);
    });
}

Object& InstantiateWorld(const Object& original, Object* parent, glm::vec3 position,
                         const glm::quat& rotation, glm::vec3 scale) {
    return Copy(original, [&](Object& copy) {
        copy.SetParent(parent);
        copy.transform.SetWorldPosition(position);
        copy.transform.SetWorldRotation(rotation);
        SetWorldScale(copy, scale);
    });
}

Object& InstantiateSibling(const Object& original, const Object& copyFrom) {
    return Copy(original, [&](Object& copy) {
        copy.SetParent(copyFrom.Parent());
        // Local values are enough, because both objects have the same parent.
        copy.transform.CopyLocalFrom(copyFrom.transform);
    });
}

void RemoveNameSuffix(Object& instance) {
    static constexpr std::string_view suffix = "(Clone)";
    const std::string& name = instance.Name();
    // Removes one suffix per call: "Lamp(Clone)(Clone)" becomes "Lamp(Clone)".
    if (name.ends_with(suffix)) instance.SetName(name.substr(0, name.size() - suffix.size()));
}

// `switchStart` is 0 while no switch is pending, and otherwise the time at which the new state was
// first seen. With a delay of 0.5 and a change first seen at 10.0, a call at 10.5 still returns
// the old state, and the first call after that returns the new one. The caller must pass the
// returned state back as `oldState` and keep calling, since time is only compared here.
bool DelayedState(bool oldState, bool newState, float switchDelay, float& switchStart) {
    const float now = World::Current().time.Now();
    if (oldState == newState) {
        // Going back to the old state cancels a pending switch, so the next change waits for the
        // full delay again.
        switchStart = 0;
    } else if (switchDelay == 0 || (switchStart != 0 && now > switchStart + switchDelay)) {
        switchStart = 0;
        return newState;
    } else if (switchStart == 0) {
        switchStart = now;
    }
    return oldState;
}

}  // namespace quib
