/*
 * Combines the groups around an object and tells the rest of the UI when one changes. Changing a
 * flag, enabling or disabling goes through Changed, which has the canvases collected again and the
 * controls below updated. The alpha needs neither, because CanvasContents reads it anew at each
 * update.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/data/Describe.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Selectable.h"

namespace engine {

REGISTER_COMPONENT(CanvasGroup)

void CanvasGroup::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    Changed();
}

void CanvasGroup::SetBlocksPointers(bool value) {
    if (blocksPointers == value) return;
    blocksPointers = value;
    Changed();
}

void CanvasGroup::SetIgnoresParents(bool value) {
    if (ignoresParents == value) return;
    ignoresParents = value;
    Changed();
}

void CanvasGroup::Changed() {
    World::Current().Part<Canvases>().TreeChanged();
    UpdateControls(Owner());
}

void CanvasGroup::UpdateControls(const Object& object) {
    for (Selectable* control : object.AllInChildren<Selectable>())
        control->UpdateLook();
}

CanvasGroup::Sum CanvasGroup::Over(const Object& object) {
    Sum sum;
    for (const Object* above = &object; above; above = above->Parent()) {
        auto* group = above->Get<CanvasGroup>();
        if (!group || !group->IsActiveAndEnabled()) continue;
        sum.alpha *= group->alpha;
        sum.isInteractable &= group->interactable;
        sum.blocksPointers &= group->blocksPointers;
        // The group that ignores its parents still counts itself. With 0.5 inside 0.8 the alpha is
        // 0.4, but 0.5 if the inner one ignores its parents.
        if (group->ignoresParents) break;
    }
    return sum;
}

}  // namespace engine
