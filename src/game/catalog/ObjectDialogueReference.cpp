/*
 * Registers the component that ties an object to a dialogue.
 */
#include "game/catalog/ObjectDialogueReference.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ObjectDialogueReference)

}  // namespace quib
