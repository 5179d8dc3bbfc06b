#pragma once

#include <string>
#include <vector>

#include "battle/grid/field/GridBattle.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

class Battleground;
class PlayerElement;
struct HitpointsDepletedEventArgs;

/// The course of a level, from its first word to its last turn. A component on the grid's object, created
/// anew whenever the level starts. It hosts everything that happens in the level, so nothing of an earlier
/// level is still running in this one.
///
/// Each phase is a routine. It ends when the phase changes, for whatever reason, together with everything it
/// awaits itself. What others do for a phase still runs to its end, and is only awaited while they exist.
class LevelRun : public Component {
public:
    Routine Begin();

    /// The player has finished planning.
    Routine ResolvePlayers();
    Routine RunTrapsPhase();
    Routine RunHazardsPhase();

    // Routines waiting for their place in the turn; see GridBattle::QueueCoroutine.

    int Queue(Routine routine, GridBattle::Priority priority);
    bool CancelQueued(int number);
    void ClearQueue() { queue.clear(); }

    /// Calls the listeners one by one, waiting for the routine of each, until the phase changes.
    Routine RunHook(ListenerList<Routine>::Snapshot listeners, Phase phase);
    /// Awaits the routine as a part of the caller. It also ends if `host` disappears.
    static Routine RunOn(Ref<Component> host, Routine routine);
    static Routine PlaySkippableDialogue(DialogueReference dialogue);

    int timesAsked = 0;  // how often the player has asked for an explanation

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
    Routine RestartLevel();
    void MainPlayerDied(const HitpointsDepletedEventArgs& depletion);
    Routine LoseLevel(Ref<PlayerElement> fallen, std::string killedBy);

    std::vector<Queued> queue;
    int lastNumber = 0;
    bool triggerComboTuto = false;

    BOOST_DESCRIBE_CLASS(LevelRun, (Component), (), (), ())
};

}  // namespace quib
