#pragma once

#include "core/Engine.h"
#include "engine/events/Multicast.h"

namespace quib {

class CellElement;

struct EnemyQueueTurnEventArgs {
    CellElement& element;
    bool skipTurn = false;
};

/// Implemented by monsters: they ask listeners before they queue for a turn.
class IQueuesForEnemyTurn {
public:
    Multicast<EnemyQueueTurnEventArgs&> OnBeforeQueueTurn;

protected:
    virtual ~IQueuesForEnemyTurn() = default;
};

}  // namespace quib
