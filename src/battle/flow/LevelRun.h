#pragma once

#include <vector>

#include "battle/grid/field/GridBattle.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

class Battleground;
class PlayerElement;
struct HitpointsDepletedEventArgs;

/// The course of a level, from its first word to its last turn. It is a component beside the level's grid,
/// new each time that the level starts, and hosts all that happens in it: so nothing of an earlier level is
/// still under way in this one.
///
/// Each phase is a routine. It ends when the phase changes, for whatever reason, and with it all that it
/// awaits itself. What others do for a phase goes on to its end, and is waited for only as long as they live.
class LevelRun : public Component {
public:
    Routine Begin();

    /// The player has decided.
    Routine ResolvePlayers();
    Routine ActTraps();
    Routine ActHazards();

    // What waits for its time in the turn; see GridBattle::QueueCoroutine.

    int Queue(Routine routine, GridBattle::Priority priority);
    bool CancelQueued(int number);
    void ForgetQueue() { queue.clear(); }

    /// Each one when the last one's routine has ended; until the phase changes.
    Routine RunHook(ListenerList<Routine>::Snapshot listeners, Phase phase);
    /// Awaits it as a part of the caller that also ends if its own host does.
    static Routine RunOn(Ref<Component> host, Routine routine);
    static Routine Tell(DialogueReference dialogue);

    int timesAsked = 0;  // what this level is about

protected:
    void OnEnabled() override;

private:
    struct Queued {
        int number;
        GridBattle::Priority priority;
        Routine routine;
    };

    Routine RunQueue(GridBattle::Priority priority, Phase phase);
    Routine RunQueues(Phase phase);
    Routine MoveAndAttackTogether(std::vector<Ref<PlayerElement>> heroes);
    Routine MoveAndAttackInTurn(std::vector<Ref<PlayerElement>> heroes);
    Routine BeginAnew();
    void MainPlayerDied(const HitpointsDepletedEventArgs& depletion);

    std::vector<Queued> queue;
    int lastNumber = 0;
    bool triggerComboTuto = false;

    BOOST_DESCRIBE_CLASS(LevelRun, (Component), (), (), ())
};

}  // namespace quib
