#include "spare/ui/ExpandHitArea.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ExpandHitArea)

void ExpandHitArea::OnCreated() {
    Area().SetPlace(UiPlace::Fill);
    Area().SetAnchoredPosition({0, 0});
    Area().SetSizeDelta(expandParentHitArea);
}

}  // namespace quib
