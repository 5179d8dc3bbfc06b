/*
 * Stands in for the real battle: phases change when a test sets them, and a completed level is
 * merely counted. Routines queued during PlayerPlanification start at once, while in other phases
 * they wait in `queue` until RunQueue starts them or CancelQueuedCoroutine takes them out. Tests
 * set the grid and the heroes directly as members.
 */
#pragma once

#include <utility>
#include <vector>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"

namespace quib {

/// A battle without turns: tests change the phase themselves, and check what the battle was asked to do.
class TestBattle : public Component, public GridBattle {
public:
    Grid* CurrentGrid() const override { return grid.Get(); }
    MovingElement* QuibPlayer() const override { return quib; }
    MovingElement* ZendriPlayer() const override { return zendri; }
    void CompleteLevel(const LoadSettings*) override { ++wins; }

    int QueueCoroutine(Routine routine, Priority priority = Priority::Normal) override {
        if (CurrentPhase() == Phase::PlayerPlanification)
            Start(std::move(routine));
        else
            queue.push_back({++lastNumber, priority, std::move(routine)});
        return lastNumber;
    }
    bool CancelQueuedCoroutine(int number) override {
        // False if no waiting routine has this number, for instance because RunQueue has already
        // taken it.
        return std::erase_if(queue, [&](const Queued& one) { return one.number == number; }) > 0;
    }

    /// Runs everything in the queue, highest priority first.
    void RunQueue() {
        // Taken out first, because a starting routine may queue another one. That one then waits
        // for the next RunQueue instead of changing the list during the loop. One pass per
        // priority keeps the order of queueing within each.
        std::vector<Queued> waiting = std::move(queue);
        queue.clear();
        for (Priority priority : {Priority::High, Priority::Normal})
            for (Queued& one : waiting)
                if (one.priority == priority) Start(std::move(one.routine));
    }

    using GridBattle::phaseRoutine;
    const std::vector<Ref<CellElement>>& EnemyTurnElements() const { return enemyTurnElements; }

    Ref<Grid> grid;
    MovingElement* quib = nullptr;
    MovingElement* zendri = nullptr;
    int wins = 0;

protected:
    void OnEnabled() override { BecomeMain(); }

private:
    struct Queued {
        int number;
        Priority priority;
        Routine routine;
    };

    std::vector<Queued> queue;
    int lastNumber = 0;

    BOOST_DESCRIBE_CLASS(TestBattle, (Component), (), (), ())
};

/// registered only once, however many files include this
inline const bool isTestBattleRegistered = AddClass(DescribeComponent<TestBattle>("TestBattle"));

}  // namespace quib
