/*
 * Moves on to the next entry of a list at each use, and starts over after the last. Prepare
 * chooses and saves the entry before the dialogue, and Interact then shows it, plays its sound and
 * may start a timer back to the first. The handle in reset lets either of them stop that timer.
 */
#include "adventure/interactions/AdventureCycleInteraction.h"

#include <cstdlib>

#include "adventure/rooms/RoomPiece.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/save/SaveKeeper.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(AdventureCycleInteraction)

void AdventureCycleInteraction::OnEnabled() {
    const GameSave* save = SaveKeeper::Current().Save();
    int saved = 0;
    // An empty list would mean dividing by zero. A saved number beyond the list is wrapped into
    // it: with 3 cycles, 7 becomes 1 and -2 becomes 2.
    if (save && !cycles.empty() && !saveIdentifier.empty() &&
        save->TryGetAdventureVariable(saveIdentifier, saved))
        currentCycle = size_t(std::abs(saved % int(cycles.size())));
    UpdateTargets();
}

bool AdventureCycleInteraction::Prepare() {
    reset.Stop();  // or it could start over during the dialogue
    if (cycles.empty()) return false;
    // The targets don't change yet; that waits for Interact.
    SetCurrentCycle((currentCycle + 1) % cycles.size());
    return cycles[currentCycle].suppressDialog;
}

Routine AdventureCycleInteraction::Interact() {
    reset.Stop();
    if (cycles.empty()) return {};
    UpdateTargets();
    const Cycle& cycle = cycles[currentCycle];
    Sound::Play(*this, cycle.sound.Get());
    if (cycle.resetAfter > 0) Start(ResetAfterDelay(cycle.resetAfter), reset);
    return {};
}

Routine AdventureCycleInteraction::ResetAfterDelay(float delay) {
    co_await Wait::ForSeconds(delay);
    // Saved as well, so the first entry is also the one restored later.
    SetCurrentCycle(0);
    UpdateTargets();
}

void AdventureCycleInteraction::SetCurrentCycle(size_t value) {
    currentCycle = value;
    GameSave* save = SaveKeeper::Current().Save();
    if (save && !saveIdentifier.empty()) save->SetAdventureVariable(saveIdentifier, int(currentCycle));
}

void AdventureCycleInteraction::UpdateTargets() const {
    // Switches off the targets of all other entries, whichever was shown before.
    for (size_t i = 0; i < cycles.size(); ++i)
        if (cycles[i].target) cycles[i].target->SetActive(i == currentCycle);
    auto* piece = Get<RoomPiece>();
    if (piece && !cycles.empty()) piece->SetState(cycles[currentCycle].state);
}

}  // namespace quib
