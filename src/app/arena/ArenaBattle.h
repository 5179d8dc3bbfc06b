#pragma once

#include "battle/grid/BattleDriver.h"
#include "battle/grid/field/Grid.h"
#include "engine/objects/Component.h"

namespace quib {

class ArenaHero;

/// A battle in which nobody takes turns. The player does what he likes; after each deed traps, monsters and
/// hazards have their phases as after a turn, so that switches switch, sleepers notice who stands beside
/// them, and fire burns.
class ArenaBattle : public Component, public BattleDriver {
public:
    static constexpr int order = -10;  // the elements of its grid ask for it while they are enabled

    Grid* CurrentGrid() const override { return grid.Get(); }
    MovingElement* QuibPlayer() const override;
    MovingElement* ZendriPlayer() const override;
    std::vector<ArenaHero*> Heroes() const;

    /// The phases after a deed pass. Those of an earlier one, if they are still passing, hurry up.
    void PassTurn();

    void EndLevel() override;
    /// Builds the level again from its data.
    void StartAnew();

    int QueueCoroutine(Routine routine, Priority = Priority::Normal) override;
    bool CancelQueuedCoroutine(int) override { return false; }  // none has to wait

protected:
    void OnEnabled() override;
    void OnFirstFrame() override { StartLevel(); }

private:
    void StartLevel();
    Routine PassTurns();

    Ref<Grid> grid;
    float burningSeconds = 1;  // until the hazards come

    bool isTurnDue = false;
    RoutineHandle turns;

    BOOST_DESCRIBE_CLASS(ArenaBattle, (Component), (), (), (grid, burningSeconds))
};

}  // namespace quib
