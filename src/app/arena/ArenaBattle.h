#pragma once

#include "battle/grid/BattleDriver.h"
#include "battle/grid/field/Grid.h"
#include "engine/objects/Component.h"

namespace quib {

class ArenaHero;
struct HitpointsDepletedEventArgs;

/// A battle in which nobody takes turns: the player does what he likes. After each deed the phases pass as
/// after a turn, so that switches switch and sleepers notice who stands beside them. While something burns,
/// the hazards come by the clock.
class ArenaBattle : public Component, public BattleDriver {
public:
    static constexpr int order = -10;  // the elements of its grid ask for it while they are enabled

    /// The one that is going on. Without one it throws.
    static ArenaBattle& Current() { return dynamic_cast<ArenaBattle&>(Battle()); }

    Grid* CurrentGrid() const override { return grid.Get(); }
    MovingElement* QuibPlayer() const override;
    MovingElement* ZendriPlayer() const override;
    std::vector<ArenaHero*> Heroes() const;

    /// Somebody has done something.
    void PassTurn();
    /// Something has just been lit: it burns for a while before the hazards come.
    void LetBurn();

    /// It is won if a hero is left to cheer.
    void CompleteLevel(const LoadSettings* = nullptr) override;
    Multicast<bool> OnDecided;
    /// Builds the level again from its data.
    void StartAnew();

    int QueueCoroutine(Routine routine, Priority = Priority::Normal) override;
    bool CancelQueuedCoroutine(int) override { return false; }  // none has to wait

protected:
    void OnEnabled() override;
    void OnFirstFrame() override { StartLevel(); }

private:
    void StartLevel();
    void SomebodyDied(const HitpointsDepletedEventArgs&);
    Routine PassTurns();
    bool IsSomethingBurning() const;
    Routine BringHazards();

    Ref<Grid> grid;
    float burningSeconds = 1;    // until the hazards come
    float hazardsSeconds = 0.5;  // in which what has caught fire from others can be seen

    bool isTurnDue = false;
    RoutineHandle turns;
    RoutineHandle hazards;

    BOOST_DESCRIBE_CLASS(ArenaBattle, (Component), (), (), (grid, burningSeconds, hazardsSeconds))
};

}  // namespace quib
