/*
 * Finds a readable name for a tween's target, from the most exact to the most general: component,
 * object, asset, type.
 */
#include "tween/TweenTarget.h"

#include "engine/data/Asset.h"
#include "engine/fields/ComponentClass.h"
#include "engine/objects/Object.h"
#include "tween/TweenAccessors.h"

namespace quib {

std::string TweenTarget::Name() const {
    // Comes first, because the tracked pointer must not be used once the target is gone.
    if (!IsAlive()) return "none";
    if (auto* component = dynamic_cast<const Component*>(tracked))
        return component->Owner().Path() + ": " + component->Class().name;
    if (auto* object = dynamic_cast<const Object*>(tracked)) return object->Path();
    // Assets without a path fall through to the type, as do targets that aren't tracked at all.
    if (auto* asset = dynamic_cast<const Asset*>(tracked); asset && !asset->Path().empty())
        return asset->Path();
    return TweenAccessors::NameOf(*type);
}

}  // namespace quib
