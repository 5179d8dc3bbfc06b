/*
 * Keeps the name of a script or node and passes it to the manager on a click.
 */
#include "story/dialogue/preview/DialogPreviewButton.h"

#include "engine/data/Describe.h"
#include "engine/ui/UiText.h"
#include "story/dialogue/preview/DialogPreviewManager.h"

namespace quib {

REGISTER_COMPONENT(DialogPreviewButton)

void DialogPreviewButton::Show(DialogPreviewManager& newManager, const std::string& newName, bool newIsNode) {
    manager = &newManager;
    name = newName;
    isNode = newIsNode;
    // A script shows only its file name: "a/b.txt" becomes "b.txt". Without a slash, npos + 1 is
    // 0, so the whole name stays. Clicks still send the full path.
    if (label) label->SetText(isNode ? name : name.substr(name.rfind('/') + 1));
}

void DialogPreviewButton::OnClick() {
    if (!manager) return;
    if (isNode)
        manager->ChangeNode(name);
    else
        manager->ChangeChapter(name);
}

}  // namespace quib
