/*
 * Registers the component that links marks on the card with level buttons.
 */
#include "ui/bingo/BingoCompletionReference.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(BingoCompletionReference)

}  // namespace quib
