#pragma once

#include "battle/grid/field/ElementModule.h"
#include "battle/grid/hitpoints/RecordedDeath.h"

namespace quib {

/// What the element leaves when it dies, besides what all leave.
class DropModule : public ElementModule {
public:
    bool disableDrops = false;
    DropBonus guaranteed;

private:
    BOOST_DESCRIBE_CLASS(DropModule, (ElementModule), (disableDrops, guaranteed), (), ())
};

}  // namespace quib
