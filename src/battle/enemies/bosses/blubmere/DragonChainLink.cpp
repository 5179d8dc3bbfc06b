/*
 * Swaps a link's picture for a falling copy that starts with the same place, turn, size and
 * drawing order.
 */
#include "battle/enemies/bosses/blubmere/DragonChainLink.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "battle/grid/modules/AnimationModule.h"
#include "core/objects/Containers.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

REGISTER_COMPONENT(DragonChainLink)

static glm::vec3 WorldScale(const Transform& transform) {
    // The length of an axis column is the world scale along that axis, so a mirrored axis also
    // gives a positive number.
    const glm::mat4 axes = transform.ToWorldMatrix();
    return {glm::length(glm::vec3(axes[0])), glm::length(glm::vec3(axes[1])),
            glm::length(glm::vec3(axes[2]))};
}

void DragonChainLink::Break() {
    auto* picture = Get<SpriteRenderer>();
    if (picture) picture->SetEnabled(false);
    const auto* figure = Owner().GetInParents<AnimationModule>();
    if (!instantiateOnBreak || !figure) return;

    const Transform& own = Owner().transform;
    Object& falling = Containers::CreateInstance(*instantiateOnBreak, figure->visualRoot.Get());
    falling.transform.SetWorldPosition(own.WorldPosition());
    // The root stays upright within the figure; only the piece found below takes over the link's
    // rotation.
    falling.transform.SetLocalAngle(0);
    if (Object* piece = falling.Find(matchRotationPath)) {
        piece->transform.SetWorldPosition(own.WorldPosition());
        piece->transform.SetWorldRotation(own.WorldRotation());
        // Dividing by the root's world scale cancels what the piece inherits from it: a link of
        // scale 2 under a root of 0.5 needs a local 4.
        piece->transform.SetLocalScale(WorldScale(own) / WorldScale(falling.transform));
    }
    auto* group = falling.Get<SortingGroup>();
    if (!group || !picture) return;
    group->sortingLayer = picture->sortingLayer;
    group->sortingOrder = picture->sortingOrder;
}

}  // namespace quib
