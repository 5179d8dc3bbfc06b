#include "workshop/cheats/UICheatToggle.h"

#include "engine/data/Describe.h"
#include "engine/ui/Toggle.h"
#include "ui/frames/FPSManager.h"
#include "workshop/cheats/Immortality.h"
#include "workshop/stats/StatsManager.h"

namespace quib {

REGISTER_COMPONENT(UIImmortalToggle)
REGISTER_COMPONENT(UIShowStatsToggle)
REGISTER_COMPONENT(UIAutomaticFPSToggle)

using Mode = FPSManager::Mode;

bool UICheatToggle::ShouldBeVisible() {
    toggle = elementContainer ? elementContainer->Get<Toggle>() : nullptr;
    return toggle && UICheatElement::ShouldBeVisible();
}

void UICheatToggle::OnEnabled() {
    UICheatElement::OnEnabled();
    if (!toggle) return;
    toggle->SetOnSilently(IsOn());
    WhileEnabled(toggle->OnChanged, &UICheatToggle::SetOn);
}

bool UIImmortalToggle::IsOn() const {
    return World::Current().Part<Immortality>().IsOn();
}

void UIImmortalToggle::SetOn(bool value) {
    World::Current().Part<Immortality>().SetOn(value);
}

bool UIShowStatsToggle::IsOn() const {
    return StatsManager::Instance() && StatsManager::Instance()->ShowStats();
}

void UIShowStatsToggle::SetOn(bool value) {
    if (StatsManager* manager = StatsManager::Instance()) manager->SetShowStats(value);
}

bool UIAutomaticFPSToggle::IsOn() const {
    return FPSManager::Instance() && HasAny(FPSManager::Instance()->FPSMode(), Mode::Automatic);
}

void UIAutomaticFPSToggle::SetOn(bool value) {
    FPSManager* governor = FPSManager::Instance();
    if (!governor) return;
    const Mode others = governor->FPSMode() & ~Mode::Automatic;
    governor->SetFPSMode(value ? others | Mode::Automatic : others);
}

}  // namespace quib
