#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class IInteractive;

/// The things within a character's reach, in the order in which they came into it.
class NearbyObjects {
public:
    /// Add: false if it is already there. Remove: false if it wasn't.
    bool Add(IInteractive& object);
    bool Remove(IInteractive& object);
    bool IsEmpty() const { return objects.empty(); }

    /// Null if nothing is in reach. Of equally near things, the latest wins.
    IInteractive* FindNearest(glm::vec2 place);

private:
    std::vector<Ref<IInteractive>> objects;
};

}  // namespace quib
