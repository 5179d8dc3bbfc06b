#pragma once

#include "adventure/walking/AdventureCharacter.h"

namespace quib {

/// Stands on the object that plays the clips of an AdventureCharacter, and lets them be heard:
///
///     "events": [{"frame": 4, "call": "StepSound"}]
class AdventureAnimationEvents : public Component {
public:
    void StepSound();

protected:
    void OnEnabled() override;

private:
    Ref<AdventureCharacter> character;

    BOOST_DESCRIBE_CLASS(AdventureAnimationEvents, (Component), (), (), ())
};

}  // namespace quib
