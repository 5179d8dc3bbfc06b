/*
 * Searches the attacks in listed order and skips empty references, so a gap in the list does no
 * harm.
 */
#include "battle/flow/heroes/Profile.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(PlayerProfile)

ActionPattern* Profile::PatternForType(ActionPatternType type) const {
    for (const Ref<ActionPattern>& pattern : actionPatterns)
        if (pattern && pattern->patternType == type) return pattern.Get();
    return nullptr;
}

}  // namespace quib
