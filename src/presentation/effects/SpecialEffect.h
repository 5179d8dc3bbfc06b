#pragma once

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/routines/Routine.h"
#include "presentation/effects/EffectTarget.h"

namespace quib {

/// A short effect on the whole view, or on the pace of the game.
class SpecialEffect : public Asset {
public:
    /// Seconds this adds to the effect it is part of. Most special effects add none and just run on.
    virtual float Duration() const { return 0; }
    /// Performs the effect, or returns a routine that does.
    virtual Routine Perform(EffectTarget target) = 0;

    /// Performs it on Dovarozuv, so that it doesn't depend on its caller.
    void Trigger(const EffectTarget& target);

private:
    BOOST_DESCRIBE_CLASS(SpecialEffect, (Asset), (), (), ())
};

}  // namespace quib
