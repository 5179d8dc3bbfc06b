#pragma once

#include <string>
#include <vector>

#include "adventure/house/AdventureInteraction.h"

namespace quib {

class SoundDef;

/// Steps through a cycle of states, one with each use: a lamp goes on, then off. The saved game can remember
/// the state.
class AdventureCycleInteraction : public AdventureInteraction {
public:
    struct Cycle {
        std::string state;   // of the RoomPiece beside it; empty: unchanged
        Ref<Object> target;  // active only in this state
        Ref<SoundDef> sound;
        float resetAfter = 0;         // seconds until it returns to the first state; 0: never
        bool suppressDialog = false;  // skips the dialogue when this state begins

        BOOST_DESCRIBE_CLASS(Cycle, (), (state, target, sound, resetAfter, suppressDialog), (), ())
    };

    /// Advances the cycle before the dialogue, since the new state decides whether there is one.
    bool Prepare() override;
    Routine Interact() override;

    std::vector<Cycle> cycles;   // starts with the first
    std::string saveIdentifier;  // empty: starts over with each visit

protected:
    void OnEnabled() override;

private:
    void SetCurrentCycle(size_t value);
    void UpdateTargets() const;
    Routine ResetAfterDelay(float delay);

    size_t currentCycle = 0;
    RoutineHandle reset;

    BOOST_DESCRIBE_CLASS(AdventureCycleInteraction, (AdventureInteraction), (cycles, saveIdentifier), (), ())
};

}  // namespace quib
