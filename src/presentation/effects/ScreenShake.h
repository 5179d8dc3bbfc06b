#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "core/math/Envelope.h"
#include "presentation/effects/ShakenView.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

/// Shakes the view of the main camera, or the target if that is part of a menu. Stands still while the game
/// is paused, so it isn't for menus that pause it.
///
///     {"class": "ScreenShake", "shakes": [
///         {"strength": {"duration": 0.3, "strength": 0.2, "release": 1, "sustainLevel": 1}, "speed": 20}]}
class ScreenShake : public SpecialEffect {
public:
    struct Shake {
        Envelope strength;  // in world units, or those of the menu
        float speed = 0;    // higher is more nervous
        int repetitions = 1;

        BOOST_DESCRIBE_CLASS(Shake, (), (strength, speed, repetitions), (), ())
    };

    Routine Perform(EffectTarget target) override;

    std::vector<Shake> shakes;  // one after another

private:
    static Routine PerformOnce(Shake shake, ShakenView view);

    BOOST_DESCRIBE_CLASS(ScreenShake, (SpecialEffect), (shakes), (), ())
};

}  // namespace quib
