#pragma once

#include "adventure/house/AdventureInteraction.h"

namespace quib {

/// Shows the bingo card, which hangs on a wall.
class BingoCardInteraction : public AdventureInteraction {
public:
    Routine Interact() override;

private:
    BOOST_DESCRIBE_CLASS(BingoCardInteraction, (AdventureInteraction), (), (), ())
};

}  // namespace quib
