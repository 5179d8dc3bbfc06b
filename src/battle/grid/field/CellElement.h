#pragma once

#include <glm/vec2.hpp>
#include <span>
#include <vector>

#include "battle/grid/Blocking.h"
#include "battle/grid/ElementKind.h"
#include "battle/grid/TraversalCost.h"
#include "battle/grid/attacks/ElementAttack.h"
#include "battle/grid/field/BuffConfiguration.h"
#include "battle/grid/field/Cell.h"
#include "battle/grid/field/ElementMarks.h"
#include "battle/grid/field/ElementModules.h"
#include "battle/grid/view/GridSorting.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "presentation/effects/GridPlace.h"

namespace quib {

class BlockingCache;
class MovingElement;
class PathProxyElement;
struct PushConfig;

/// Everything that stands on the grid: heroes, monsters, walls, traps, and invisible things. It has a main
/// cell and can cover others beside it. Others ask it what it costs to pass, what it blocks and how it takes
/// an attack; it is told when it comes and goes. If you override a hook, call that of the base as well, and
/// first unless there is a reason not to.
///
/// Cell::AddElement puts it on the grid, and says in which order all that happens.
class CellElement : public Component, public GridPlace {
public:
    /// The element that a template stands for: the one of an object, or one of a CellElementGroup, by chance
    /// or always the first. None, and an error, for an object that isn't an element.
    static CellElement* ToCellElement(Tracked* templateOrGroup, bool deterministic = false);

    virtual ElementKind Kinds() const { return ElementKind::None; }
    bool Is(ElementKind anyOfThese) const { return HasAny(Kinds(), anyOfThese); }

    // Where it is. All of this is none or empty off the grid.

    Grid* CurrentGrid() const;
    Cell* MainCell() const { return cells.empty() ? nullptr : cells.front().Get(); }
    std::span<const Ref<Cell>> AdditionalCells() const { return AllCells().subspan(!cells.empty()); }
    /// The main one first.
    std::span<const Ref<Cell>> AllCells() const { return cells; }
    /// Old main cell, old additional cells, the element in its new place.
    Multicast<Cell*, std::span<const Ref<Cell>>, CellElement&> OnCellChanged;

    /// Where it has died. Later it is off the grid.
    virtual Cell* DeathCell() const { return deathCell.Get(); }
    void SetDeathCell(Cell* value) { deathCell = value; }

    /// The template or group that it was made from, and by which data means it.
    Ref<Tracked> TemplateOrGroup() const { return templateOrGroup; }
    void WasInstantiatedFrom(Tracked* value) { templateOrGroup = value; }
    virtual void WasSpawnedBy(CellElement& spawner);
    /// Looks there from now on, if it can turn.
    virtual void SetDirection(glm::ivec2) {}

    /// Applies a change of the sorting.
    void UpdateSorting();

    // What a way costs. Paths are searched with the costs of the one who walks.

    virtual bool CanTraverseCell(Cell& cell, bool willStopInCell = true) {
        return !CostForTraversingCell(cell, willStopInCell).IsImpassable();
    }
    virtual GridTraversal::Cost CostForTraversingCell(Cell& cell, bool willStopInCell);
    /// What this one demands of anything that comes through its cell, itself included. For overriding; ask
    /// the next.
    virtual GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell);
    GridTraversal::Cost GetCostForTraversingElement(CellElement& traverser, bool willStopInCell) {
        return proxy ? GridTraversal::DefaultCost
                     : CalculateTraversingCostInternal(traverser, willStopInCell);
    }
    /// For those who may come through. While it burns they had better not.
    GridTraversal::Cost DefaultCostButAvoidFire() const;
    virtual bool CanTraverseDisabledCells() const { return false; }
    /// Stands where this one is going. Others then find their ways as if this one were there already.
    PathProxyElement* Proxy() const { return proxy.Get(); }
    void SetProxy(Ref<PathProxyElement> value) { proxy = value; }

    // What it blocks, and what blocks it.

    /// What it blocks for another element.
    virtual Blocking BlockingForElement(CellElement& element, DamageType damageType);
    /// Whether this one, as an attacker, is after that one.
    virtual Blocking IsTarget(CellElement&, Blocking /*whatItBlocks*/) { return Blocking::None; }

    enum class DisabledCells { BlockNothing, Check };
    /// All that the cell blocks for this element. Adds the ones it is after to the list.
    Blocking BlockingForCell(Cell& cell, DamageType damageType,
                             DisabledCells disabled = DisabledCells::BlockNothing,
                             std::vector<Ref<CellElement>>* targets = nullptr);
    /// Targets that would die of the attack don't block it. Only for probes.
    Blocking BlockingForCell(Cell& cell, Blocking blockedBy, const ElementAttack& probe,
                             DisabledCells disabled = DisabledCells::BlockNothing);
    bool IsBlockedByCell(Cell& cell, Blocking mask, DamageType damageType = DamageType::Regular,
                         DisabledCells disabled = DisabledCells::BlockNothing) {
        return HasAny(BlockingForCell(cell, damageType, disabled), mask);
    }
    /// Whether something on a line blocks it, and whether it finds what it is after at the end. Without a
    /// mask only the end counts. `lastUnblockedCell` is how far it came, none if nowhere.
    BlockResult BlockingRaycast(Cell& origin, Cell& target, Blocking mask, DamageType damageType,
                                DisabledCells disabled = DisabledCells::BlockNothing,
                                BlockingCache* cache = nullptr, Cell** lastUnblockedCell = nullptr);

    // What happens to it.

    // The modules that its object had when it was enabled, or none.

    AnimationModule* Animation() const { return modules.animation.Get(); }
    HitpointsModule* Hitpoints() const { return modules.hitpoints.Get(); }  // also of the dead
    EnemyProximityDetectionModule* Proximity() const { return modules.proximity.Get(); }

    /// It had hitpoints, and has none left.
    bool IsDepleted() const;
    virtual DamageResult ReceiveAttack(ElementAttack attack);
    /// Takes the effects that the attack brings besides damage, even if it takes no damage.
    void TakeBuffs(const ElementAttack& attack);
    /// Somebody is pushed into it. It may push him back: how, or not at all if the distance is 0.
    virtual PushConfig ReflectPush(MovingElement& pushed, CellElement& pusher, const PushConfig& push);

    /// Its turn in the enemies' phase; none if it has nothing to do. All roll over before the first one
    /// moves.
    virtual int EnemyTurnPriority() const { return 0; }  // the highest comes first
    virtual Routine RolloverEnemyTurn() { return {}; }
    virtual Routine EnemyTurn() { return {}; }

    /// Where it looks when it has done what its player plans. None if it never turns.
    virtual glm::ivec2 GhostOrOwnDirection() { return {0, 0}; }

    // Its buffs, in the order in which it got them. They come from BuffConfiguration::AddBuff and tell of
    // themselves.

    const std::vector<Ref<ElementBuff>>& AllBuffs() const { return buffs; }
    /// The first one of this class, or none.
    template <class T>
    T* GetBuff() const {
        for (const Ref<ElementBuff>& buff : buffs)
            if (auto* found = dynamic_cast<T*>(buff.Get())) return found;
        return nullptr;
    }
    void RegisterBuff(ElementBuff& buff);
    void UnregisterBuff(ElementBuff& buff);
    Multicast<CellElement&, ElementBuff&> OnBuffAdded;
    Multicast<CellElement&, ElementBuff&> OnBuffExpired;

    // What it intends, for the camera.

    virtual bool WillAttackPlayer() const { return false; }
    virtual CellElement* TargetPlayer() const { return nullptr; }
    virtual bool WillMove() const { return false; }
    virtual glm::ivec2 MovementTargetCoords() const { return {0, 0}; }

    // What it paints on cells to show its intentions.

    ElementMarks marks{*this};
    /// Its marks with this tag are about to be cleared; without a tag all of them.
    Multicast<MarkTag> OnClearMarks;
    /// Whether it shows above its head that somebody else's mark means it.
    virtual bool ShouldShowTargetMark(const CellMark&) const { return true; }

    // Where effects find it.

    std::optional<glm::ivec2> EffectCoords() const override;
    glm::ivec2 EffectDirection() const override { return {0, 0}; }
    glm::vec3 EffectPoint(glm::ivec2 coords) const override;
    Object& InstantiateEffect(const Object& original, glm::ivec2 coords, glm::ivec2 direction) override;

    /// Whether what floats above its head is shown.
    bool UIVisible() const { return isUiVisible; }
    void SetUIVisible(bool value);
    Multicast<CellElement&, bool> OnUIVisibleChanged;

    std::vector<glm::ivec2> multiCell;  // the other cells that it covers, seen from its main one
    GridSorting gridSorting = GridSorting::Default;
    GridSorting cellSorting = GridSorting::Default;  // before or behind others in its cell
    int sortingFudge = 0;
    bool manualSorting = false;
    Blocking blocking = Blocking::None;
    std::vector<Owned<BuffConfiguration>> startBuffs;  // when it comes to its first cell
    bool flammable = false;                            // it can show fire, so it can catch it

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    virtual void OnAddedToGrid() {}
    virtual void OnWillRemoveFromGrid();
    virtual void OnAddToFirstCell();  // once in its life
    virtual void OnAddedToCell();
    virtual void OnWillRemoveFromCell() {}

    /// It has taken an attack: that was no probe, and it was neither ignored nor did it come too late. It may
    /// have died of it.
    virtual void OnStruck(const ElementAttack& /*attack*/, DamageResult /*result*/) {}

    /// Listens to all cells that it covers from now until it leaves them; for OnAddedToCell:
    ///
    ///     WhileInCell(&Cell::OnElementAdded, &Trap::SomebodyCame);
    ///
    /// It doesn't hear its own coming and going.
    template <class CellEvent, class T, class Method>
    void WhileInCell(CellEvent Cell::*event, Method T::*method) {
        for (const Ref<Cell>& cell : cells)
            cellSubscriptions.Add((*cell).*event, static_cast<T*>(this), method);
    }
    /// Listens to somebody else for as long:
    ///
    ///     WhileInCell(Battle().OnPhaseChanged, &Trap::PhaseChanged);
    template <class AnyEvent, class T, class Method>
    void WhileInCell(AnyEvent& event, Method T::*method) {
        cellSubscriptions.Add(event, static_cast<T*>(this), method);
    }
    /// The same until it leaves the grid, even while it moves; for OnAddedToGrid.
    template <class AnyEvent, class T, class Method>
    void WhileOnGrid(AnyEvent& event, Method T::*method) {
        gridSubscriptions.Add(event, static_cast<T*>(this), method);
    }

    /// What everything in the cell, and in the others that it would cover then, demands together.
    GridTraversal::Cost CalculateCostForTraversingCell(Cell& cell, bool willStopInCell);

private:
    friend class Cell;

    void ShowHit(DamageResult result);
    int UpdateCells(std::span<const Ref<Cell>> newCells);
    bool Leave(const Grid* newGrid, int move);
    bool Arrive(bool isOnNewGrid, int move);

    Ref<Tracked> templateOrGroup;
    Ref<Component> sortingGroup;
    ElementModules modules;
    Ref<PathProxyElement> proxy;
    std::vector<Ref<Cell>> cells;  // the main one first
    Subscriptions cellSubscriptions, gridSubscriptions;
    Ref<Cell> deathCell;
    std::vector<Ref<ElementBuff>> buffs;
    int moves = 0;  // tells code that moves it whether something else has done so meanwhile
    bool knowsItLeavesCell = false;
    bool knowsItLeavesGrid = false;
    bool wasOnCell = false;
    bool isUiVisible = true;

    BOOST_DESCRIBE_CLASS(CellElement, (Component),
                         (multiCell, gridSorting, cellSorting, sortingFudge, manualSorting, blocking,
                          startBuffs),
                         (), ())
};

}  // namespace quib
