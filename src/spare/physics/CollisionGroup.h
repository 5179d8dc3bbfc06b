#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "engine/physics/Collider.h"

namespace quib {

/// Gives all colliders on its object and below it a common name, and lets them go through those of other
/// groups:
///
///     {"class": "CollisionGroup", "groupName": "ghosts", "ignoreGroups": "walls, doors"}
///
/// To join a group later, write its name exactly as it stands here, capitals included.
class CollisionGroup : public Component {
public:
    using Colliders = std::vector<Ref<Collider>>;

    static void Register(const std::string& groupName, const Colliders& colliders);
    static void Remove(const std::string& groupName, const Colliders& colliders);
    static void IgnoreCollisions(const std::string& groupName, bool ignore, const Colliders& colliders);
    static void IgnoreCollisions(bool ignore, const Colliders& colliders1, const Colliders& colliders2);
    /// Its name, whether they came or went, and who.
    static Multicast<std::string, bool, Colliders>& GroupChanged();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void UpdateIgnore(const std::string& changedGroup, bool added, const Colliders& changed);

    std::string groupName;
    std::string ignoreGroups;
    Colliders colliders;  // those that were active when it was enabled for the first time
    std::vector<std::string> splitGroups;

    BOOST_DESCRIBE_CLASS(CollisionGroup, (Component), (), (), (groupName, ignoreGroups))
};

}  // namespace quib
