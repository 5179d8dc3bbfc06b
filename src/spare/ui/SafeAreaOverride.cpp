#include "spare/ui/SafeAreaOverride.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"

namespace quib {

REGISTER_COMPONENT(SafeAreaOverride)

Multicast<>& SafeAreaOverride::OnSafeAreaOverrideChanged() {
    struct Event : WorldPart {
        Multicast<> changed;
    };
    return World::Current().Part<Event>().changed;
}

void SafeAreaOverride::SetArea(const Rect& value) {
    if (area == value) return;
    area = value;
    if (IsActiveAndEnabled()) Apply();
    OnSafeAreaOverrideChanged()();
}

void SafeAreaOverride::OnEnabled() {
    WhileEnabled(World::Current().Part<Screen>().OnChanged, &SafeAreaOverride::Apply);
    Apply();
}

void SafeAreaOverride::OnDisabled() {
    World::Current().Part<Screen>().SetSafeArea(nullptr);
}

void SafeAreaOverride::Apply() {
    auto& screen = World::Current().Part<Screen>();
    const glm::vec2 pixels = screen.Pixels();
    const Rect safe{area.min * pixels, area.size * pixels};
    screen.SetSafeArea(&safe);
}

}  // namespace quib
