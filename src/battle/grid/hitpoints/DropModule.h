#pragma once

#include "battle/grid/field/ElementModule.h"
#include "battle/grid/hitpoints/RecordedDeath.h"

namespace quib {

/// What the element drops when it dies, on top of the usual.
class DropModule : public ElementModule {
public:
    bool disableDrops = false;
    DropBonus guaranteed;

private:
    BOOST_DESCRIBE_CLASS(DropModule, (ElementModule), (disableDrops, guaranteed), (), ())
};

}  // namespace quib
