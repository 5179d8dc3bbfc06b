/*
 * Keeps the elements that want an icon, in order of their latest registration.
 */
#include "battle/grid/elements/OutScreenTargets.h"

#include "battle/grid/elements/MovingElement.h"
#include "engine/log/Log.h"

namespace quib {

void OutScreenTargets::RegisterTarget(MovingElement& target) {
    if (!Check(target.outScreenIcon != UIOutScreenIconType::None,
               "Element {0} does not want a out of screen icon", target.Owner().Name()))
        return;
    // Registering again moves the element to the end instead of listing it twice.
    RemoveTarget(target);
    targets.push_back(&target);
}

void OutScreenTargets::RemoveTarget(MovingElement& target) {
    std::erase(targets, Ref(&target));
}

}  // namespace quib
