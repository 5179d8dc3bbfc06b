/*
 * Subscribes to the heroes' hitpoint changes and turns each loss into zero while switched on.
 * FindHeroes runs in every frame, so heroes that appear later are covered too.
 */
#include "workshop/cheats/Immortality.h"

#include <algorithm>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {

Immortality::Immortality() {
    World::Current().OnFrame.Subscribe(this, &Immortality::FindHeroes);
}

void Immortality::SetOn(bool value) {
    isOn = value;
    FindHeroes();
}

void Immortality::FindHeroes() {
    const HeroBattle* battle = isOn ? HeroBattle::Main() : nullptr;
    if (!battle) return;
    std::erase(heroes, nullptr);
    for (const Ref<PlayerElement>& hero : battle->heroes.All()) {
        HitpointsModule* module = hero ? hero->Hitpoints() : nullptr;
        // Each container is subscribed to only once.
        if (!module || std::ranges::find(heroes, &module->Container()) != heroes.end()) continue;
        heroes.push_back(&module->Container());
        module->Container().OnHitpointsWillChange.Subscribe(this, &Immortality::Protect);
    }
}

void Immortality::Protect(HitpointsEventArgs& change) {
    // The subscription outlasts switching off, hence the check. A change of -3 becomes 0, one of 2
    // stays.
    if (isOn) change.hitpointsDelta = std::max(change.hitpointsDelta, 0);
}

}  // namespace quib
