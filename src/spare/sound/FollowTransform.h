#pragma once

#include <glm/vec3.hpp>
#include <optional>
#include <vector>

#include "core/Engine.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

/// Keeps an object at the position of another each frame, without making it a child:
///
///     World::Current().Part<FollowTransform>().Start(mark, hero, {0, 2, 0});
class FollowTransform : public WorldPart {
public:
    FollowTransform();

    /// The offset is in the target's space.
    void Start(Object& source, Object& target, glm::vec3 offset = glm::vec3(0));
    /// Calls the listener if the target is destroyed.
    template <class Class>
    void Start(Object& source, Object& target, glm::vec3 offset, Class* listener,
               void (Class::*targetLost)());
    void Stop(const Object& source, const Object& target);

private:
    struct Follow {
        Ref<Object> source;
        Ref<Object> target;
        glm::vec3 offset;
        std::optional<Listener<void>> onTargetLost;
    };

    void MoveAll();

    std::vector<Follow> follows;
};

template <class Class>
void FollowTransform::Start(Object& source, Object& target, glm::vec3 offset, Class* listener,
                            void (Class::*targetLost)()) {
    follows.push_back({&source, &target, offset, Listener<void>(listener, targetLost)});
}

}  // namespace quib
