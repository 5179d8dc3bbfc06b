#pragma once

#include <vector>

#include "battle/grid/Phase.h"
#include "core/events/FEvent.h"
#include "engine/events/Multicast.h"
#include "engine/routines/AwaitedHooks.h"

namespace quib {

class CellElement;
class Grid;
class MovingElement;
enum class DamageResult;
struct ElementAttack;
struct LoadSettings;

/// What everything on the grid asks of the battle around it: whose turn it is, who else is there, and to be
/// called when its own time comes.
///
///     WhileEnabled(Battle().OnPhaseChanged, &LampElement::PhaseChanged);
///
/// The battle itself is built on top of the grid, and derives from this.
class GridBattle {
public:
    /// The one that is going on, or none.
    static GridBattle* Main();

    virtual ~GridBattle() = default;

    virtual Grid* CurrentGrid() const = 0;
    /// The two heroes. Either may be missing.
    virtual MovingElement* QuibPlayer() const = 0;
    virtual MovingElement* ZendriPlayer() const = 0;
    /// Quib if he is there.
    MovingElement* MainPlayer() const { return QuibPlayer() ? QuibPlayer() : ZendriPlayer(); }
    /// For Quib this is the guest hero, for anybody else Quib.
    MovingElement* OtherPlayer(const MovingElement* player) const {
        return !player ? nullptr : player == QuibPlayer() ? ZendriPlayer() : QuibPlayer();
    }

    // The end of a level: won, lost or left. The first one counts, and nothing else may end it any more.

    /// The level is won. It can say how the next one is loaded.
    void EndLevel(const LoadSettings* loadSettings = nullptr) {
        if (ClaimVictory()) CompleteLevel(loadSettings);
    }
    bool IsLevelEnding() const { return isLevelEnding; }
    bool IsVictoryClaimed() const { return isVictoryClaimed; }
    /// Ask this before you end a level, in whatever way, and do nothing if it is false: another end came
    /// first. Release the DeathLock only after that: it can kill the last monster, and nobody wins a level
    /// that is lost.
    bool ClaimLevelEnd() { return !std::exchange(isLevelEnding, true); }
    /// The same for an end that is a victory and shows something before it calls CompleteLevel. What was won
    /// is the player's from now on, even if the game is closed meanwhile.
    bool ClaimVictory();
    virtual void CompleteLevel(const LoadSettings* loadSettings = nullptr) = 0;
    Multicast<> OnVictoryClaimed;
    /// Everything that belonged to the last blow is over, and the level still stands: achievements judge it.
    Multicast<> OnVictory;

    // The phases of a turn. Most of what stands on the grid acts when the phase changes.

    Phase CurrentPhase() const { return phase; }
    /// Whatever the last phase was still doing stops. A faulty listener is logged and changes nothing.
    void SetCurrentPhase(Phase value);
    FEvent<Phase, Phase> OnBeforePhaseChanged{WhoReturns::Listens};  // from, to; nobody may change it now
    FEvent<Phase, Phase> OnPhaseChanged{WhoReturns::Listens};

    /// A level has been started, and not ended.
    bool IsLevelReady() const { return Phase::LevelStart <= phase && phase <= Phase::Hazards; }
    /// Calls it now if a level is ready, otherwise once when the next one is.
    template <class T, class Class>
    void OnLevelReady(T* object, void (Class::*action)()) {
        if (IsLevelReady())
            (static_cast<Class*>(object)->*action)();
        else
            onLevelStart.Subscribe(object, action);
    }
    template <class T, class Class>
    void RetireOnLevelReady(T* object, void (Class::*action)()) {
        onLevelStart.Unsubscribe(object, action);
    }

    // Work in the course of a turn. The next listener is asked when the routine of the last one has ended.

    AwaitedHooks<> OnAfterPlayerResolution;
    AwaitedHooks<> OnBeforeTrapsTurns;
    AwaitedHooks<> OnBeforeEnemyTurns;
    AwaitedHooks<> OnBeforeEnemyAttacks;  // forgets its listeners each time
    AwaitedHooks<> OnAfterEnemyTurns;
    AwaitedHooks<> OnAfterHazards;
    AwaitedHooks<> OnBeforeLevelEnd;

    enum class Priority { Normal, High };
    /// Runs at once while the players plan, otherwise when the battle comes to its queue: those with a high
    /// priority first. The number is for cancelling it.
    virtual int QueueCoroutine(Routine routine, Priority priority = Priority::Normal) = 0;
    /// Says whether it was still waiting.
    virtual bool CancelQueuedCoroutine(int number) = 0;

    /// The enemies' phase begins: elements that want a turn in it call QueueForEnemyTurn now.
    Multicast<> OnEnemyQueueTurn;
    void QueueForEnemyTurn(CellElement& element);

    /// The traps wait as long as there is one:
    ///
    ///     GridBattle::EventInProgress lookingAway(Battle());
    ///     co_await MoveCameraThere();
    class EventInProgress {
    public:
        explicit EventInProgress(GridBattle& battle) : battle(&battle) { ++battle.eventsInProgress; }
        EventInProgress(const EventInProgress&) = delete;
        ~EventInProgress() {
            if (battle) --battle->eventsInProgress;
        }

    private:
        Ref<GridBattle> battle;
    };
    int EventsInProgress() const { return eventsInProgress; }

    // All that stands on the grid, in the order in which it came. Elements register themselves.

    const std::vector<Ref<CellElement>>& AllElements() const { return elements; }
    /// All elements of a class, for code that knows it.
    template <class T>
    std::vector<Ref<T>> AllOf() const {
        std::vector<Ref<T>> found;
        for (const Ref<CellElement>& element : elements)
            if (auto* one = dynamic_cast<T*>(element.Get())) found.push_back(one);
        return found;
    }
    void RegisterElement(CellElement& element);
    void RemoveElement(CellElement& element);
    Multicast<CellElement&> OnElementAddedToGrid;

    /// Hitpoints have taken an attack, and this came of it. For statistics and achievements; probes don't
    /// count.
    Multicast<const ElementAttack&, DamageResult> OnAttackTaken;

    /// A hero has all the power for a special attack. What monsters leave of it begins again.
    Multicast<> OnSpecialAttackCharged;

protected:
    /// It then stays the main one until its object is gone. False if there is another one.
    bool BecomeMain();

    RoutineHandle phaseRoutine;  // of the current phase; the next one stops it
    std::vector<Ref<CellElement>> enemyTurnElements;

private:
    Phase phase = Phase::Other;
    bool isBeforeChange = false;
    bool isLevelEnding = false;  // until the next level starts
    bool isVictoryClaimed = false;
    FEvent<> onLevelStart;
    int eventsInProgress = 0;
    std::vector<Ref<CellElement>> elements;
};

/// The battle that is going on. Without one it throws.
GridBattle& Battle();

}  // namespace quib
