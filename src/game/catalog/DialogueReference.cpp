#include "game/catalog/DialogueReference.h"

namespace quib {

const DialogueReference& InputDialogueReference::Choose(InputType type) const {
    const DialogueReference& special = type == InputType::Gamepad            ? gamepadDialogue
                                       : type == InputType::MouseAndKeyboard ? keyboardDialogue
                                                                             : touchDialogue;
    return special.IsSet() ? special : dialogue;
}

}  // namespace quib
