#pragma once

#include <string>
#include <vector>

#include "core/events/FEvent.h"
#include "engine/objects/Component.h"
#include "engine/physics/Collider.h"

namespace quib {

/// Puts all colliders on its object and below it into a named group that passes through other groups:
///
///     {"class": "CollisionGroup", "groupName": "ghosts", "ignoreGroups": "walls, doors"}
///
/// To add colliders to a group later, use exactly the same name, including capitals.
class CollisionGroup : public Component {
public:
    static constexpr int order = 10;  // after its colliders

    using Colliders = std::vector<Ref<Collider>>;

    static void Register(const std::string& groupName, const Colliders& colliders);
    static void Remove(const std::string& groupName, const Colliders& colliders);
    static void IgnoreCollisions(const std::string& groupName, bool ignore, const Colliders& colliders);
    static void IgnoreCollisions(bool ignore, const Colliders& colliders1, const Colliders& colliders2);
    /// Receives the group's name, whether colliders were added or removed, and the colliders.
    static FEvent<std::string, bool, Colliders>& GroupChanged();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void UpdateIgnore(const std::string& changedGroup, bool added, const Colliders& changed);

    std::string groupName;
    std::string ignoreGroups;
    Colliders colliders;  // those active when it was first enabled
    std::vector<std::string> splitGroups;

    BOOST_DESCRIBE_CLASS(CollisionGroup, (Component), (), (), (groupName, ignoreGroups))
};

}  // namespace quib
