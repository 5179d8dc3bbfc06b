/*
 * Turns a stored path into the action it names, or null if a step of the lookup fails.
 */
#include "engine/input/ActionReference.h"

#include "engine/data/Assets.h"
#include "engine/input/InputActions.h"

namespace engine {

InputAction* ActionReference::Resolve() const {
    // "input/actions.json/Battle/endTurn" splits at its last two slashes, so the file's own path
    // may contain more. If nameAt is 0, nameAt - 1 wraps around, which the check below catches.
    size_t nameAt = path.rfind('/');
    size_t mapAt = path.rfind('/', nameAt - 1);
    if (nameAt == path.npos || nameAt == 0 || mapAt == path.npos) return nullptr;
    auto* actions = Assets::Get<InputActions>(path.substr(0, mapAt));
    ActionMap* map = actions ? actions->FindMap(path.substr(mapAt + 1, nameAt - mapAt - 1)) : nullptr;
    return map ? map->Find(path.substr(nameAt + 1)) : nullptr;
}

}  // namespace engine
