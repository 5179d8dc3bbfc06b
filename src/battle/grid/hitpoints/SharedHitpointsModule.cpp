/*
 * Keeps one hitpoints container per named group and hands it to the modules that ask under that
 * name. The groups live in a part of the current world, so a container outlasts the level in which
 * it was made. A new level merely marks the groups; the first member that creates its container
 * then writes its own values into the old one. Enabling joins the element to the container's
 * group, disabling takes it out again.
 */
#include "battle/grid/hitpoints/SharedHitpointsModule.h"

#include "battle/grid/LevelPart.h"
#include "engine/data/Describe.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {
namespace {

struct HitpointsGroup {
    std::shared_ptr<HitpointsContainer> container;
    int hitpoints = 0;  // as set by the first member
    int maxHitpoints = 0;
    // Set at a level's reset and cleared by the first member after it, so one member resets the
    // values and later ones are merely compared with them.
    bool isOfEarlierLevel = false;
};

struct HitpointsGroups : LevelPart {
    void ResetLevelState() override {
        for (auto& [name, group] : groups)
            group.isOfEarlierLevel = true;
    }

    StoredDictionary<std::string, HitpointsGroup> groups;
};

}  // namespace

REGISTER_COMPONENT(SharedHitpointsModule)

HitpointsContainer* SharedHitpointsModule::GetSharedContainer(const std::string& hitpointsGroup) {
    const HitpointsGroup* group = World::Current().Part<HitpointsGroups>().groups.Find(hitpointsGroup);
    return group ? group->container.get() : nullptr;
}

int SharedHitpointsModule::GetSharedMaximum(const std::string& hitpointsGroup) {
    const HitpointsGroup* group = World::Current().Part<HitpointsGroups>().groups.Find(hitpointsGroup);
    return group ? group->maxHitpoints : 0;
}

std::shared_ptr<HitpointsContainer> SharedHitpointsModule::CreateContainer() {
    // Without a group name the module gets a container of its own, not one shared under the empty
    // name.
    if (hitpointsGroup.empty()) return HitpointsModule::CreateContainer();
    HitpointsGroup& group = World::Current().Part<HitpointsGroups>().groups[hitpointsGroup];
    if (!group.container) {
        group = {std::make_shared<HitpointsContainer>(hitpoints, maxHitpoints), hitpoints, maxHitpoints};
        group.container->ignoresDeathLock = ignoreDeathLock;
    } else if (std::exchange(group.isOfEarlierLevel, false)) {
        // The container is refilled in place, not replaced, because pointers from
        // GetSharedContainer may still be held.
        group.hitpoints = hitpoints;
        group.maxHitpoints = maxHitpoints;
        group.container->ignoresDeathLock = ignoreDeathLock;
        group.container->SetMaxHitpoints(maxHitpoints);
        group.container->ChangeHitpoints(hitpoints, {.skipAnimations = true});
    } else if (group.hitpoints != hitpoints || group.maxHitpoints != maxHitpoints ||
               group.container->ignoresDeathLock != ignoreDeathLock) {
        LogWarning(
            "Inconsistent shared hitpoints configuration: Hitpoints: {0} != {1}, MaxHitpoints: {2} != {3} "
            "(on {4})",
            hitpoints, group.hitpoints, maxHitpoints, group.maxHitpoints, Owner().Name());
    }
    return group.container;
}

void SharedHitpointsModule::OnModuleEnable() {
    if (!Check(!hitpointsGroup.empty(), "SharedHitpointsModule: Hitpoints Group cannot be empty (on {0})",
               Owner().Name()))
        return SetEnabled(false);
    HitpointsModule::OnModuleEnable();
    Container().AddToGroup(*Element());
}

void SharedHitpointsModule::OnModuleDisable() {
    // The same test as in OnModuleEnable: an element without a group name was never added, so
    // there is nothing to remove.
    if (!hitpointsGroup.empty()) Container().RemoveFromGroup(*Element());
}

}  // namespace quib
