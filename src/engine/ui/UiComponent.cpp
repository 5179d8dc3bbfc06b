#include "engine/ui/UiComponent.h"

#include "engine/ui/UiRect.h"

namespace engine {

UiRect& UiComponent::Area() {
    if (!area) area = Get<UiRect>();
    if (!area) area = &Owner().Add<UiRect>();
    return *area;
}

}  // namespace engine
