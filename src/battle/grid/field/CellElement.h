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
#include "presentation/effects/EffectGrid.h"

namespace quib {

class BlockingCache;
class MovingElement;
class PathProxyElement;
struct PushConfig;

/// Everything that stands on the grid: heroes, monsters, walls, traps, and invisible things. An element has a
/// main cell and can cover more. Others ask it what it costs to pass, what it blocks and how it takes an
/// attack; hooks tell it when it arrives and leaves. Overrides of hooks call the base version as well, and
/// first unless there is a reason not to.
///
/// Cell::AddElement puts an element on the grid, and documents the order of these events.
class CellElement : public Component, public EffectGrid {
public:
    /// The element behind a template: that of an object, or one of a CellElementGroup, picked at random or
    /// always the first. Null if there is none, with an error for objects that lack one.
    static CellElement* ToCellElement(Tracked* templateOrGroup, bool deterministic = false);

    virtual ElementKind Kinds() const { return ElementKind::None; }
    bool Is(ElementKind anyOfThese) const { return HasAny(Kinds(), anyOfThese); }

    // Where it is. Off the grid all of these are null or empty.

    Grid* CurrentGrid() const;
    Cell* MainCell() const { return cells.empty() ? nullptr : cells.front().Get(); }
    std::span<const Ref<Cell>> AdditionalCells() const { return AllCells().subspan(!cells.empty()); }
    /// The main cell first.
    std::span<const Ref<Cell>> AllCells() const { return cells; }
    /// The old main cell, the old additional cells, and the element in its new place.
    Multicast<Cell*, std::span<const Ref<Cell>>, CellElement&> OnCellChanged;

    /// The cell where it died. It has left the grid by then.
    virtual Cell* DeathCell() const { return deathCell.Get(); }
    void SetDeathCell(Cell* value) { deathCell = value; }

    /// The template or group that it was created from. Data refers to elements by it.
    Ref<Tracked> TemplateOrGroup() const { return templateOrGroup; }
    void WasInstantiatedFrom(Tracked* value) { templateOrGroup = value; }
    virtual void WasSpawnedBy(CellElement& spawner);
    /// Turns the element, if it can turn.
    virtual void SetDirection(glm::ivec2) {}

    /// Applies changes to the sorting fields.
    void UpdateSorting();

    // Path costs. Paths are searched with the costs of the element that walks.

    virtual bool CanTraverseCell(Cell& cell, bool willStopInCell = true) {
        return !CostForTraversingCell(cell, willStopInCell).IsImpassable();
    }
    virtual GridTraversal::Cost CostForTraversingCell(Cell& cell, bool willStopInCell);
    /// What it costs to pass through this element's cell, also for the element itself. Override this one, but
    /// call GetCostForTraversingElement.
    virtual GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell);
    GridTraversal::Cost GetCostForTraversingElement(CellElement& traverser, bool willStopInCell) {
        return proxy ? GridTraversal::DefaultCost
                     : CalculateTraversingCostInternal(traverser, willStopInCell);
    }
    /// The default cost, raised while it burns, so that paths avoid it.
    GridTraversal::Cost DefaultCostButAvoidFire() const;
    virtual bool CanTraverseDisabledCells() const { return false; }
    /// Stands where this element is going. Others then plan their paths as if it were already there.
    PathProxyElement* Proxy() const { return proxy.Get(); }
    void SetProxy(Ref<PathProxyElement> value) { proxy = value; }

    // What it blocks, and what blocks it.

    /// What it blocks for another element.
    virtual Blocking BlockingForElement(CellElement& element, DamageType damageType);
    /// Whether this element, as an attacker, aims at the other one.
    virtual Blocking IsTarget(CellElement&, Blocking /*whatItBlocks*/) { return Blocking::None; }

    enum class DisabledCells { BlockNothing, Check };
    /// Everything the cell blocks for this element. Adds the elements it aims at to `targets`.
    Blocking BlockingForCell(Cell& cell, DamageType damageType,
                             DisabledCells disabled = DisabledCells::BlockNothing,
                             std::vector<Ref<CellElement>>* targets = nullptr);
    /// The same, but elements that the attack would kill don't block. Throws unless the attack is a probe.
    Blocking BlockingForCell(Cell& cell, Blocking blockedBy, const ElementAttack& probe,
                             DisabledCells disabled = DisabledCells::BlockNothing);
    bool IsBlockedByCell(Cell& cell, Blocking mask, DamageType damageType = DamageType::Regular,
                         DisabledCells disabled = DisabledCells::BlockNothing) {
        return HasAny(BlockingForCell(cell, damageType, disabled), mask);
    }
    /// Traces a line: whether something on it blocks this element, and whether there is a target at its end.
    /// With an empty mask only the end is checked. `lastUnblockedCell` is set to the last free cell, or null.
    BlockResult BlockingRaycast(Cell& origin, Cell& target, Blocking mask, DamageType damageType,
                                DisabledCells disabled = DisabledCells::BlockNothing,
                                BlockingCache* cache = nullptr, Cell** lastUnblockedCell = nullptr);

    // Attacks and turns.

    // The modules that its object had when it was enabled, or null.

    AnimationModule* Animation() const { return modules.animation.Get(); }
    HitpointsModule* Hitpoints() const { return modules.hitpoints.Get(); }  // also after its death
    EnemyProximityDetectionModule* Proximity() const { return modules.proximity.Get(); }

    /// Whether it has hitpoints, but none left.
    bool IsDepleted() const;
    virtual DamageResult ReceiveAttack(ElementAttack attack);
    /// Takes the status effects of the attack, even if it takes no damage.
    void TakeBuffs(const ElementAttack& attack);
    /// Called when somebody is pushed into this element. Returns how it pushes him back, if at all.
    virtual PushConfig ReflectPush(MovingElement& pushed, CellElement& pusher, const PushConfig& push);

    /// Its turn in the enemies' phase. Empty routines mean that it has nothing to do. All elements roll over
    /// before the first one moves.
    virtual int EnemyTurnPriority() const { return 0; }  // highest first
    virtual Routine RolloverEnemyTurn() { return {}; }
    virtual Routine EnemyTurn() { return {}; }

    /// The direction it will face after carrying out the player's plan. (0, 0) if it never turns.
    virtual glm::ivec2 GhostOrOwnDirection() { return {0, 0}; }

    // Its buffs, oldest first. They are created by BuffConfiguration::AddBuff and register themselves.

    const std::vector<Ref<ElementBuff>>& AllBuffs() const { return buffs; }
    /// The first buff of this class, or null.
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

    // Its intentions, for the camera.

    virtual bool WillAttackPlayer() const { return false; }
    virtual CellElement* TargetPlayer() const { return nullptr; }
    virtual bool WillMove() const { return false; }
    virtual glm::ivec2 MovementTargetCoords() const { return {0, 0}; }

    // What it paints on cells to show its intentions.

    ElementMarks marks{*this};
    /// Fired before its marks with this tag are cleared; MarkTag::None may mean all of them.
    Multicast<MarkTag> OnClearMarks;
    /// Whether it shows a sign above its head when somebody else's mark targets it.
    virtual bool ShouldShowTargetMark(const CellMark&) const { return true; }

    // Where effects on it play.

    std::optional<glm::ivec2> EffectCoords() const override;
    glm::ivec2 EffectDirection() const override { return {0, 0}; }
    glm::vec3 EffectPoint(glm::ivec2 coords) const override;
    Object& InstantiateEffect(const Object& original, glm::ivec2 coords, glm::ivec2 direction) override;

    /// Whether the signs above its head are shown.
    bool UIVisible() const { return isUiVisible; }
    void SetUIVisible(bool value);
    Multicast<CellElement&, bool> OnUIVisibleChanged;

    std::vector<glm::ivec2> multiCell;  // its other cells, relative to the main one
    GridSorting gridSorting = GridSorting::Default;
    GridSorting cellSorting = GridSorting::Default;  // the order within its cell
    int sortingFudge = 0;
    bool manualSorting = false;
    Blocking blocking = Blocking::None;
    std::vector<Owned<BuffConfiguration>> startBuffs;  // added when it enters its first cell
    bool flammable = false;                            // it can show fire, so it can catch it

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    virtual void OnAddedToGrid() {}
    virtual void OnWillRemoveFromGrid();
    virtual void OnAddToFirstCell();  // once in its life
    virtual void OnAddedToCell();
    virtual void OnWillRemoveFromCell() {}

    /// Called after it has taken an attack, which may have killed it. Not called for probes, nor for attacks
    /// that were ignored or came after its death.
    virtual void OnStruck(const ElementAttack& /*attack*/, DamageResult /*result*/) {}

    /// Subscribes to an event of all cells that it covers, until it leaves them. For use in OnAddedToCell:
    ///
    ///     WhileInCell(&Cell::OnElementAdded, &Trap::ElementEntered);
    ///
    /// The element isn't notified of its own arrival and departure.
    template <class CellEvent, class T, class Method>
    void WhileInCell(CellEvent Cell::* event, Method T::* method) {
        for (const Ref<Cell>& cell : cells)
            cellSubscriptions.Add((*cell).*event, static_cast<T*>(this), method);
    }
    /// Subscribes to any other event for just as long:
    ///
    ///     WhileInCell(Battle().OnPhaseChanged, &Trap::PhaseChanged);
    template <class AnyEvent, class T, class Method>
    void WhileInCell(AnyEvent& event, Method T::* method) {
        cellSubscriptions.Add(event, static_cast<T*>(this), method);
    }
    /// The same until it leaves the grid, even if it moves in between. For use in OnAddedToGrid.
    template <class AnyEvent, class T, class Method>
    void WhileOnGrid(AnyEvent& event, Method T::* method) {
        gridSubscriptions.Add(event, static_cast<T*>(this), method);
    }

    /// The combined cost of everything in the cells that this element would cover there.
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
    int moves = 0;  // counts its moves, so that a move notices when a hook has started another one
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
