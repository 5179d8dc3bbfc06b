/*
 * Shows one child at a time, either in turn or fixed to a name. OnEnabled collects the children
 * and hides them, and from then on Show switches only the one at currentIndex.
 */
#include "battle/hud/windows/TutoWindowSwitcher.h"

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(TutoWindowSwitcher)

void TutoWindowSwitcher::OnEnabled() {
    switchGOs.clear();
    // The list stays empty, which makes the other methods leave the children alone.
    if (Owner().Children().size() < 2) return;
    for (Object* child : std::vector(Owner().Children())) {
        switchGOs.push_back(child);
        child->SetActive(false);
    }
    // There may be fewer children than last time: index 5 of 3 becomes 2.
    currentIndex %= int(switchGOs.size());
    // Passes a copy, as ShowOnly assigns its argument to the same string.
    ShowOnly(std::string(only));
}

void TutoWindowSwitcher::ShowOnly(std::string_view name) {
    only = name;
    if (switchGOs.empty()) return;
    Show(false);
    // If no child has the name, the current one stays.
    for (size_t i = 0; i < switchGOs.size(); ++i)
        if (switchGOs[i] && switchGOs[i]->Name() == only) currentIndex = int(i);
    Show(true);
}

void TutoWindowSwitcher::OnFrame() {
    if (switchGOs.empty() || !only.empty()) return;
    timeFromLastSwitch += World::Current().time.Delta();
    if (timeFromLastSwitch < switchInterval) return;
    Show(false);
    currentIndex = (currentIndex + 1) % int(switchGOs.size());
    Show(true);
    timeFromLastSwitch = 0;
}

void TutoWindowSwitcher::Show(bool isShown) const {
    if (const Ref<Object>& current = switchGOs[currentIndex]) current->SetActive(isShown);
}

void TutoWindowSwitcher::OnDisabled() {
    for (const Ref<Object>& child : switchGOs)
        if (child) child->SetActive(true);
}

}  // namespace quib
