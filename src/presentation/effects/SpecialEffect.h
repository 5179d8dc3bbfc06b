#pragma once

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/routines/Routine.h"
#include "presentation/effects/EffectTarget.h"

namespace quib {

/// Something that happens to the whole view, or to the pace of the game, for a short while.
class SpecialEffect : public Asset {
public:
    /// How many seconds it adds to the effect it is a part of. Most just play on without adding any.
    virtual float Duration() const { return 0; }
    /// Does it, or says what there is to run.
    virtual Routine Perform(EffectTarget target) = 0;

    /// Performs it on the sequencer.
    void Trigger(const EffectTarget& target);

private:
    BOOST_DESCRIBE_CLASS(SpecialEffect, (Asset), (), (), ())
};

}  // namespace quib
