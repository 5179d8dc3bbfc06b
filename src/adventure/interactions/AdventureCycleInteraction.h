#pragma once

#include <string>
#include <vector>

#include "adventure/house/AdventureInteraction.h"

namespace quib {

class SoundDef;

/// Goes on by one with each use, and round and round: a lamp is on, then off. The saved game can keep it.
class AdventureCycleInteraction : public AdventureInteraction {
public:
    struct Cycle {
        std::string state;   // of the piece beside it; empty: it stays as it is
        Ref<Object> target;  // there only in this one
        Ref<SoundDef> sound;
        float resetAfter = 0;         // seconds, after which it begins again; 0: never
        bool suppressDialog = false;  // nothing is said as this one comes

        BOOST_DESCRIBE_CLASS(Cycle, (), (state, target, sound, resetAfter, suppressDialog), (), ())
    };

    /// The next one counts already when it is asked whether something is to be said.
    bool Prepare() override;
    Routine Interact() override;

    std::vector<Cycle> cycles;   // it begins with the first one
    std::string saveIdentifier;  // empty: it begins again with each visit

protected:
    void OnEnabled() override;

private:
    void SetCurrentCycle(size_t value);
    void UpdateTargets() const;
    Routine BeginAnew(float delay);

    size_t currentCycle = 0;
    RoutineHandle reset;

    BOOST_DESCRIBE_CLASS(AdventureCycleInteraction, (AdventureInteraction), (cycles, saveIdentifier), (), ())
};

}  // namespace quib
