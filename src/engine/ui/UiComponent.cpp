/*
 * Looks up the object's rectangle on first use and remembers it.
 */
#include "engine/ui/UiComponent.h"

#include "engine/ui/UiRect.h"

namespace engine {

UiRect& UiComponent::Area() {
    if (!area) area = &UiRect::Of(Owner());
    return *area;
}

}  // namespace engine
