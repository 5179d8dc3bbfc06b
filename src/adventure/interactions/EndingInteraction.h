#pragma once

#include <string>

#include "adventure/house/AdventureInteraction.h"
#include "game/catalog/GameLoadReference.h"
#include "game/save/GameProgression.h"

namespace quib {

/// The last adventure: asks whether to begin, then plays the comic and the credits.
class EndingInteraction : public AdventureInteraction {
public:
    Routine Interact() override;

    Requirements requirements;  // does nothing until they are met
    DialogueReference asks;
    std::string comic;
    GameLoadReference returnTo;  // after the credits

private:
    BOOST_DESCRIBE_CLASS(EndingInteraction, (AdventureInteraction), (requirements, asks, comic, returnTo), (),
                         ())
};

}  // namespace quib
