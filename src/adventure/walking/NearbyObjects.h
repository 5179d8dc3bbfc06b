#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class IInteractive;

/// What a character can reach, as it came into reach.
class NearbyObjects {
public:
    /// False if it was known, or not.
    bool Add(IInteractive& object);
    bool Remove(IInteractive& object);
    bool IsEmpty() const { return objects.empty(); }

    /// If several are equally near, the one that came last. None if nothing is in reach.
    IInteractive* FindNearest(glm::vec2 place);

private:
    std::vector<Ref<IInteractive>> objects;
};

}  // namespace quib
