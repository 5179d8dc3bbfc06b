#pragma once

#include "battle/grid/attacks/RecordedDeath.h"
#include "battle/grid/modules/ElementModule.h"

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
