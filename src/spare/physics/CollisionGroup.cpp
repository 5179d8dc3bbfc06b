/*
 * Lets the colliders of a component pass through those of named groups. The current world's Groups
 * part holds the members of the groups and an event for changes to them. On being enabled, a
 * component registers its own colliders, ignores the members that are already there, and then
 * follows the event for those that join or leave later. So it doesn't matter which component is
 * enabled first.
 */
#include "spare/physics/CollisionGroup.h"

#include <algorithm>
#include <map>

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/physics/Physics.h"
#include "options/Texts.h"
#include "spare/text/TextExtensions.h"

namespace quib {

REGISTER_COMPONENT(CollisionGroup)

namespace {

struct Groups : WorldPart {
    // Searches one by one, since names match regardless of capitals, while the map's own lookup
    // heeds them.
    CollisionGroup::Colliders* Find(const std::string& name) {
        for (auto& [known, colliders] : groups)
            if (EqualsIgnoreCase(known, name)) return &colliders;
        return nullptr;
    }

    std::map<std::string, CollisionGroup::Colliders> groups;
    FEvent<std::string, bool, CollisionGroup::Colliders> changed;
};

Groups& All() {
    return World::Current().Part<Groups>();
}

}  // namespace

FEvent<std::string, bool, CollisionGroup::Colliders>& CollisionGroup::GroupChanged() {
    return All().changed;
}

void CollisionGroup::Register(const std::string& groupName, const Colliders& colliders) {
    Colliders* known = All().Find(groupName);
    // The first registration decides how the key is spelled. Later ones with other capitals join
    // the same entry.
    Colliders& group = known ? *known : All().groups[groupName];
    group.insert(group.end(), colliders.begin(), colliders.end());
    GroupChanged().Fire(groupName, true, colliders);
}

void CollisionGroup::Remove(const std::string& groupName, const Colliders& colliders) {
    Colliders* group = All().Find(groupName);
    if (!group) return;
    std::erase_if(*group, [&](const Ref<Collider>& collider) {
        // Also drops references that have become empty.
        return !collider || std::ranges::find(colliders, collider) != colliders.end();
    });
    GroupChanged().Fire(groupName, false, colliders);
}

void CollisionGroup::IgnoreCollisions(const std::string& groupName, bool ignore, const Colliders& colliders) {
    // An unknown group is no error, since the event reports its colliders once they register.
    if (const Colliders* group = All().Find(groupName)) IgnoreCollisions(ignore, colliders, *group);
}

void CollisionGroup::IgnoreCollisions(bool ignore, const Colliders& colliders1, const Colliders& colliders2) {
    // When colliders are being deactivated, restore their collisions too, since they may come back.
    const auto counts = [&](const Ref<Collider>& one) {
        return one && (!ignore || one->IsActiveAndEnabled());
    };
    for (const Ref<Collider>& one : colliders1)
        for (const Ref<Collider>& other : colliders2)
            if (counts(one) && counts(other))
                World::Current().Part<Physics>().SetIgnored(*one, *other, ignore);
}

void CollisionGroup::UpdateIgnore(const std::string& changedGroup, bool added, const Colliders& changed) {
    if (std::ranges::find(splitGroups, changedGroup) != splitGroups.end())
        IgnoreCollisions(added, colliders, changed);
}

void CollisionGroup::OnEnabled() {
    // Collected once and kept, so that OnDisabled undoes the same colliders. Only an empty list is
    // searched for again.
    if (colliders.empty())
        for (Collider* collider : Owner().AllInChildren<Collider>())
            colliders.push_back(collider);
    if (splitGroups.empty()) splitGroups = SplitCommaSeparated(ignoreGroups);
    if (colliders.empty()) return;
    // Registers before subscribing, so its own event doesn't reach it. If it ignores its own
    // group, the loop below already finds these colliders there.
    if (!groupName.empty()) Register(groupName, colliders);
    for (const std::string& name : splitGroups)
        IgnoreCollisions(name, true, colliders);
    if (!splitGroups.empty()) WhileEnabled(GroupChanged(), &CollisionGroup::UpdateIgnore);
}

void CollisionGroup::OnDisabled() {
    if (colliders.empty()) return;
    for (const std::string& name : splitGroups)  // before it leaves its own group, which may be one of them
        IgnoreCollisions(name, false, colliders);
    // The event also makes other components restore their collisions with these colliders.
    if (!groupName.empty()) Remove(groupName, colliders);
}

}  // namespace quib
