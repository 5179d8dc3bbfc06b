/*
 * Turns the short text form of a dialogue into a project and a node, and picks the version that
 * fits the player's input device.
 */
#include "game/catalog/DialogueReference.h"

#include <stdexcept>

#include "engine/data/Assets.h"
#include "engine/frame/World.h"

namespace quib {

void DialogueReference::ReadText(const std::string& text) {
    *this = {};
    if (text.empty()) return;
    // Only the first slash splits: "Vorn/1-push" gives the file "dialogue/Vorn.txt" and the node
    // "1-push".
    const size_t slash = text.find('/');
    if (slash == text.npos) throw std::runtime_error("expected a dialogue such as \"Vorn/1-push\"");
    project = Assets::Get<DialogueProject>("dialogue/" + text.substr(0, slash) + ".txt");
    nodeName = text.substr(slash + 1);
    // Without a project the node goes unchecked, and IsSet stays false.
    if (project && !project->HasNode(nodeName)) throw std::runtime_error("there is no dialogue " + text);
}

void InputDialogueReference::ReadText(const std::string& text) {
    *this = {};
    dialogue.ReadText(text);
    const std::string forButtons = dialogue.nodeName + "-buttons";
    if (!dialogue.project || !dialogue.project->HasNode(forButtons)) return;
    // touchDialogue stays unset, so Choose falls back to the plain dialogue for touch.
    gamepadDialogue = keyboardDialogue = dialogue;
    gamepadDialogue.nodeName = keyboardDialogue.nodeName = forButtons;
}

const DialogueReference& InputDialogueReference::Choose(InputType type) const {
    const DialogueReference& special = type == InputType::Gamepad            ? gamepadDialogue
                                       : type == InputType::MouseAndKeyboard ? keyboardDialogue
                                                                             : touchDialogue;
    return special.IsSet() ? special : dialogue;
}

}  // namespace quib
