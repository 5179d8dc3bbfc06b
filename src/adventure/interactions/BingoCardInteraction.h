#pragma once

#include "adventure/house/AdventureInteraction.h"

namespace quib {

/// The card with the stickers, which hangs on a wall.
class BingoCardInteraction : public AdventureInteraction {
public:
    Routine Interact() override;

private:
    BOOST_DESCRIBE_CLASS(BingoCardInteraction, (AdventureInteraction), (), (), ())
};

}  // namespace quib
