#pragma once

#include "core/Engine.h"
#include "engine/events/Multicast.h"

namespace quib {

class CellElement;

struct EnemyQueueTurnEventArgs {
    CellElement& element;
    bool skipTurn = false;
};

/// What monsters derive from, besides their element: they ask before they queue for a turn.
class IQueuesForEnemyTurn {
public:
    Multicast<EnemyQueueTurnEventArgs&> OnBeforeQueueTurn;

protected:
    virtual ~IQueuesForEnemyTurn() = default;
};

}  // namespace quib
