#pragma once

#include <vector>

#include "battle/grid/Phase.h"
#include "core/events/FEvent.h"
#include "engine/events/Multicast.h"
#include "engine/routines/RoutineEvent.h"

namespace quib {

class CellElement;
class Grid;
class MovingElement;
enum class DamageResult;
struct ElementAttack;
struct LoadSettings;

/// What the elements know of the battle around them: whose turn it is, who else is there, and when to act.
///
///     WhileEnabled(Battle().OnPhaseChanged, &LampElement::PhaseChanged);
///
/// The battle itself is built on top of the grid, and derives from this.
class GridBattle {
public:
    /// The current battle, or null.
    static GridBattle* Main();

    virtual ~GridBattle() = default;

    virtual Grid* CurrentGrid() const = 0;
    /// The two heroes. Null if missing.
    virtual MovingElement* QuibPlayer() const = 0;
    virtual MovingElement* ZendriPlayer() const = 0;
    /// Quib if he is there, otherwise the guest hero.
    MovingElement* MainPlayer() const { return QuibPlayer() ? QuibPlayer() : ZendriPlayer(); }
    /// The guest hero for Quib, Quib for anybody else.
    MovingElement* OtherPlayer(const MovingElement* player) const {
        return !player ? nullptr : player == QuibPlayer() ? ZendriPlayer() : QuibPlayer();
    }

    // The end of a level: won, lost or left. Only the first one counts.

    /// Ends the level with a victory. The settings are for loading the next level.
    void EndLevel(const LoadSettings* loadSettings = nullptr) {
        if (ClaimVictory()) CompleteLevel(loadSettings);
    }
    bool IsLevelEnding() const { return isLevelEnding; }
    bool IsVictoryClaimed() const { return isVictoryClaimed; }
    /// Call this before ending a level in any way. If it returns false, do nothing: another end came first.
    /// Release the DeathLock only afterwards: it can kill the last monster, but a lost level stays lost.
    bool ClaimLevelEnd() { return !std::exchange(isLevelEnding, true); }
    /// The same for a victory that shows something before it calls CompleteLevel. From here on, the player
    /// keeps his winnings even if the game is closed.
    bool ClaimVictory();
    virtual void CompleteLevel(const LoadSettings* loadSettings = nullptr) = 0;
    Multicast<> OnVictoryClaimed;
    /// Fired when the last blow is over, while the level still exists. Achievements are checked now.
    Multicast<> OnVictory;

    // The phases of a turn. Most elements act when the phase changes.

    Phase CurrentPhase() const { return phase; }
    /// Stops whatever the last phase was still doing. Listeners that throw are logged and ignored.
    void SetCurrentPhase(Phase value);
    FEvent<Phase, Phase> OnBeforePhaseChanged{Resubscribing::Works};  // from, to; mustn't change the phase
    FEvent<Phase, Phase> OnPhaseChanged{Resubscribing::Works};
    /// Whether listeners are being told that the phase will change. Ends of the level have to wait for that.
    bool IsAboutToChangePhase() const { return isBeforeChange; }

    /// Whether a level has started and not ended yet.
    bool IsLevelReady() const { return Phase::LevelStart <= phase && phase <= Phase::Hazards; }
    /// Calls `action` now if a level is ready, otherwise once when the next one is.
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

    // Hooks in the course of a turn. Each listener's routine ends before the next listener is called.

    RoutineEvent<> OnAfterPlayerResolution;
    RoutineEvent<> OnBeforeTrapsTurns;
    RoutineEvent<> OnBeforeEnemyTurns;
    RoutineEvent<> OnBeforeEnemyAttacks;  // loses its listeners each time
    RoutineEvent<> OnAfterEnemyTurns;
    RoutineEvent<> OnAfterHazards;
    RoutineEvent<> OnBeforeLevelEnd;

    enum class Priority { Normal, High };
    /// Runs the routine at once while the player plans, otherwise when the battle reaches its queue, high
    /// priority first. Returns a number for cancelling it.
    virtual int QueueCoroutine(Routine routine, Priority priority = Priority::Normal) = 0;
    /// False if the routine wasn't waiting any more.
    virtual bool CancelQueuedCoroutine(int number) = 0;

    /// Fired at the start of the enemies' phase. Elements that want a turn respond with QueueForEnemyTurn.
    Multicast<> OnEnemyQueueTurn;
    void QueueForEnemyTurn(CellElement& element);

    /// Holds up the traps while it exists:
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

    // All elements on the grid, in order of arrival. They register themselves.

    const std::vector<Ref<CellElement>>& AllElements() const { return elements; }
    /// All elements of this class.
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

    /// Fired with the result when hitpoints have taken an attack, unless it was a probe. For statistics.
    Multicast<const ElementAttack&, DamageResult> OnAttackTaken;

    /// A hero's special attack is fully charged. Its share in what monsters drop starts over.
    Multicast<> OnSpecialAttackCharged;

protected:
    /// This stays the main battle until its object is destroyed. False if there is already another one.
    bool BecomeMain();

    RoutineHandle phaseRoutine;  // belongs to the current phase; the next one stops it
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

/// The current battle. Throws if there is none.
GridBattle& Battle();

}  // namespace quib
