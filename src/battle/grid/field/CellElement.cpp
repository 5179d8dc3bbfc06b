/*
 * Moves an element between cells, works out what entering a cell costs it and what blocks it
 * there, and applies attacks and buffs. A move runs through UpdateCells, which leaves the old
 * cells, swaps the list and arrives in the new ones, but gives up once a hook has started a later
 * move. Costs and blocking are built by asking the elements in a cell in turn and combining their
 * answers.
 */
#include "battle/grid/field/CellElement.h"

#include <algorithm>
#include <stdexcept>

#include "battle/grid/attacks/PushConfig.h"
#include "battle/grid/field/AttackEffects.h"
#include "battle/grid/field/BlockingCache.h"
#include "battle/grid/field/CellElementGroup.h"
#include "battle/grid/field/ElementBuff.h"
#include "battle/grid/field/ElementModule.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridLines.h"
#include "battle/grid/field/PathProxyElement.h"
#include "battle/grid/view/AnimationPair.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/log/Log.h"

namespace quib {

using GridTraversal::Cost;

REGISTER_COMPONENT(CellElement)

CellElement* CellElement::ToCellElement(Tracked* templateOrGroup, bool deterministic) {
    if (auto* group = dynamic_cast<CellElementGroup*>(templateOrGroup)) {
        if (!deterministic) return group->Choose();
        return group->items.empty() ? nullptr : group->items.front().element.Get();
    }
    auto* object = dynamic_cast<Object*>(templateOrGroup);
    if (!object) return nullptr;
    auto* element = object->Get<CellElement>();
    Check(element, "{0} has no CellElement component", object->Name());
    return element;
}

void CellElement::OnEnabled() {
    modules = {};
    for (const auto& component : Owner().Components())
        if (auto* module = dynamic_cast<ElementModule*>(component.Get())) module->RegisterIn(modules);
    if (manualSorting) return;
    auto* group = Get<SortingGroup>();
    sortingGroup = group ? group : &Owner().Add<SortingGroup>();
}

void CellElement::OnDisabled() {
    if (Cell* cell = MainCell()) cell->RemoveElement(*this);
    marks.Destroy();  // some may have been painted while it was off the grid
}

void CellElement::WasSpawnedBy(CellElement&) {
    if (modules.look) modules.look->PlayAnimation(AnimationType::Spawn);
}

Grid* CellElement::CurrentGrid() const {
    Cell* cell = MainCell();
    return cell ? &cell->HomeGrid() : nullptr;
}

/// Called only by cells. A hook may move the element on; then that nested move has already done the rest.
int CellElement::UpdateCells(std::span<const Ref<Cell>> newCells) {
    // If this is move 5 and a hook starts another, `moves` becomes 6, and the check after the hook
    // ends this one. The number is returned in either case, so comparing it with `moves` tells
    // whether the move was overtaken.
    const int move = ++moves;
    const Grid* oldGrid = CurrentGrid();
    const Grid* newGrid = newCells.empty() ? nullptr : &newCells.front()->HomeGrid();
    if (!Leave(newGrid, move)) return move;

    // Copied before the assignment overwrites them. From cells A, B, C the event gets A and the
    // span B, C; from off the grid it gets null and an empty span.
    const auto oldCells = ToPooledList(AllCells());
    cells.assign(newCells.begin(), newCells.end());
    if (newGrid && !Arrive(newGrid != oldGrid, move)) return move;
    OnCellChanged(oldCells.empty() ? nullptr : oldCells.front().Get(),
                  std::span(oldCells).subspan(!oldCells.empty()), *this);
    return move;
}

bool CellElement::Leave(const Grid* newGrid, int move) {
    // The flag is set before the hook runs. If the hook moves the element on, the nested move
    // skips the hook and clears the flags, and this one stops at the check below. Otherwise the
    // hook would run again inside itself.
    if (MainCell() && !std::exchange(knowsItLeavesCell, true)) {
        cellSubscriptions.EndAll();
        OnWillRemoveFromCell();
    }
    if (moves != move) return false;
    if (const Grid* oldGrid = CurrentGrid(); oldGrid && oldGrid != newGrid) {
        if (!std::exchange(knowsItLeavesGrid, true)) {
            gridSubscriptions.EndAll();
            OnWillRemoveFromGrid();
        }
        if (moves != move) return false;
        if (GridBattle* battle = GridBattle::Main()) battle->RemoveElement(*this);
    }
    knowsItLeavesCell = knowsItLeavesGrid = false;
    return true;
}

bool CellElement::Arrive(bool isOnNewGrid, int move) {
    if (isOnNewGrid) {
        if (GridBattle* battle = GridBattle::Main()) battle->RegisterElement(*this);
        if (moves == move) OnAddedToGrid();
        if (moves != move) return false;
    }
    UpdateSorting();
    OnAddedToCell();
    return moves == move;
}

void CellElement::OnAddedToCell() {
    // Set before the call, so a start buff that moves the element doesn't cause the buffs to be
    // added twice.
    if (!std::exchange(wasOnCell, true)) OnAddToFirstCell();
}

void CellElement::OnAddToFirstCell() {
    for (const auto& buff : startBuffs)
        if (buff) buff->AddBuff(*this);
}

void CellElement::OnWillRemoveFromGrid() {
    // The element still has its cells here, as UpdateCells replaces them only after Leave.
    marks.Destroy();
    if (proxy) proxy->RemoveProxy();
}

void CellElement::UpdateSorting() {
    auto* group = static_cast<SortingGroup*>(sortingGroup.Get());
    if (!MainCell() || !group || !group->IsActiveAndEnabled()) return;
    group->sortingLayer = int(gridSorting);
    group->sortingOrder =
        CurrentGrid()->View().SortingOrderForCell(MainCell()->coords, cellSorting, sortingFudge);
}

void CellElement::SetUIVisible(bool value) {
    if (value == isUiVisible) return;
    isUiVisible = value;
    OnUIVisibleChanged(*this, value);
}

Cost CellElement::CostForTraversingCell(Cell& cell, bool willStopInCell) {
    // CalculateCostForTraversingCell checks only the additional cells for holes, so the main one
    // is tested here.
    if (!cell.enabled && !CanTraverseDisabledCells()) return GridTraversal::ImpassableCost;
    return CalculateCostForTraversingCell(cell, willStopInCell);
}

Cost CellElement::CalculateCostForTraversingCell(Cell& cell, bool willStopInCell) {
    Cost cost;
    auto addAllIn = [&](Cell& part) {
        for (const Ref<CellElement>& element : part.Elements())
            cost = cost & element->GetCostForTraversingElement(*this, willStopInCell);
    };
    addAllIn(cell);
    for (glm::ivec2 offset : multiCell) {
        // Offsets count from the tested cell, not from where the element stands: with (1, 0) in
        // multiCell, testing (3, 2) also needs (4, 2) to exist.
        Cell* part = cell.HomeGrid().TryCellAt(cell.coords + offset);
        if (!part || (!part->enabled && !CanTraverseDisabledCells())) return GridTraversal::ImpassableCost;
        addAllIn(*part);
    }
    return cost;
}

Cost CellElement::CalculateTraversingCostInternal(CellElement& traverser, bool) {
    // An element has to be able to pass itself: one that covers (2, 0) and (3, 0) and steps right
    // finds itself in (3, 0). Anything else is stopped unless an override says otherwise.
    return &traverser == this ? GridTraversal::DefaultCost : GridTraversal::ImpassableCost;
}

Cost CellElement::DefaultCostButAvoidFire() const {
    Cost cost;
    // One such buff is enough and more don't add up: the factor is 4 with one or with three. Only
    // the pathfinding part changes.
    if (std::ranges::any_of(buffs, [](const Ref<ElementBuff>& buff) { return buff->IsAvoided(); }))
        cost.pathfinding *= 4;
    return cost;
}

Blocking CellElement::BlockingForElement(CellElement& element, DamageType) {
    return &element == this ? Blocking::None : blocking;
}

Blocking CellElement::BlockingForCell(Cell& cell, DamageType damageType, DisabledCells disabled,
                                      std::vector<Ref<CellElement>>* targets) {
    Blocking all = Blocking::None;
    if (!cell.enabled && disabled == DisabledCells::BlockNothing) return all;
    for (const Ref<CellElement>& element : cell.Elements()) {
        const Blocking blocks = element->BlockingForElement(*this, damageType);
        const Blocking target = IsTarget(*element, blocks);
        if (targets && HasAny(target, AnyTarget)) targets->push_back(element);
        all = all | (blocks & BlockingNoTargetMask) | target;
    }
    return all;
}

Blocking CellElement::BlockingForCell(Cell& cell, Blocking blockedBy, const ElementAttack& probe,
                                      DisabledCells disabled) {
    if (!probe.isProbe) throw std::invalid_argument("Only probe attacks can be used with BlockingForCell");
    Blocking all = Blocking::None;
    if (!cell.enabled && disabled == DisabledCells::BlockNothing) return all;
    for (const Ref<CellElement>& element : cell.Elements()) {
        Blocking blocks = element->BlockingForElement(*this, probe.damageType);
        // Only elements in the way are probed. One that would die counts as blocking nothing, and
        // IsTarget is told so too. ReceiveAttack returns for a probe before hit animations,
        // effects and buffs.
        if (HasAny(blocks, blockedBy) && HasDied(element->ReceiveAttack(probe))) blocks = Blocking::None;
        all = all | (blocks & BlockingNoTargetMask) | IsTarget(*element, blocks);
    }
    return all;
}

BlockResult CellElement::BlockingRaycast(Cell& origin, Cell& target, Blocking mask, DamageType damageType,
                                         DisabledCells disabled, BlockingCache* cache,
                                         Cell** lastUnblockedCell) {
    auto blockingOf = [&](Cell& cell) {
        if (!cache) return BlockingForCell(cell, damageType, disabled);
        // Entries are keyed by cell alone, so one cache may serve only one element, damage type
        // and setting of `disabled`.
        if (auto known = cache->find(&cell); known != cache->end()) return known->second;
        return (*cache)[&cell] = BlockingForCell(cell, damageType, disabled);
    };
    // Set first, because the two returns below leave without tracing a line.
    if (lastUnblockedCell) *lastUnblockedCell = nullptr;
    if (mask == Blocking::None) return ToBlockResult(BlockingForCell(target, damageType, disabled), mask);
    Blocking blocking = blockingOf(origin);
    if (&origin == &target || HasAny(blocking, mask)) return ToBlockResult(blocking, mask);

    Cell* visited = &origin;
    // The callback stops the line at the first blocked cell and leaves it in `visited`. On a line
    // A, B, C, D with B blocked, B isn't the target, so the result is Blocked; if D is reached,
    // its own blocking decides.
    Cell* last = GridTraversal::ObliqueRaycast(origin, target, [&](Cell& cell) {
        visited = &cell;
        blocking = blockingOf(cell);
        return !HasAny(blocking, mask);
    });
    if (lastUnblockedCell) *lastUnblockedCell = last;
    return visited == &target ? ToBlockResult(blocking, mask) : BlockResult::Blocked;
}

bool CellElement::IsDepleted() const {
    return modules.life && modules.life->IsDepleted();
}

DamageResult CellElement::ReceiveAttack(ElementAttack attack) {
    // The order matters: what can't be hurt is ignored even when depleted, and the dead answer
    // Died before the damage type is looked at. Without a life module the result is None, yet
    // effects and buffs still follow.
    if (modules.life && !modules.life->CanBeHurt()) return DamageResult::Ignored;
    if (IsDepleted()) return DamageResult::Died;
    if (HasAny(attack.damageType, DamageType::CleanOnly)) return DamageResult::Ignored;
    const DamageResult result = modules.life ? modules.life->Damage(attack) : DamageResult::None;
    // A probe ends here with its answer; animations, effects, buffs and OnStruck are for real
    // attacks.
    if (attack.isProbe) return result;
    if (!HasDied(result) && MainCell() && modules.look) ShowHit(result);
    if (CanRun()) AttackEffects::Apply(*this, attack);
    if (!HasDied(result)) TakeBuffs(attack);
    OnStruck(attack, result);
    return result;
}

void CellElement::TakeBuffs(const ElementAttack& attack) {
    if (!attack.buffs || attack.isProbe || !MainCell()) return;
    for (const auto& buff : *attack.buffs)
        if (buff) buff->GiveTo(*this);
}

PushConfig CellElement::ReflectPush(MovingElement&, CellElement&, const PushConfig&) {
    return {};
}

void CellElement::ShowHit(DamageResult result) {
    if (HasAny(result, DamageResult::Healed)) return;
    // The oldest buff with an animation set replaces the usual one; if none has any, the normal
    // hit plays.
    if (HasAny(result, DamageResult::ShieldDamaged))
        for (const Ref<ElementBuff>& buff : buffs)
            if (const AnimationPair* shown = buff->HitAnimation(); shown && shown->IsSet())
                return modules.look->PlayAnimation(*shown);
    modules.look->PlayAnimation(AnimationType::Hit);
}

void CellElement::RegisterBuff(ElementBuff& buff) {
    buffs.push_back(&buff);
    OnBuffAdded(*this, buff);
}

void CellElement::UnregisterBuff(ElementBuff& buff) {
    auto found = std::ranges::find(buffs, &buff);
    // A second call for the same buff finds nothing and so fires no second event.
    if (found == buffs.end()) return;
    buffs.erase(found);
    OnBuffExpired(*this, buff);
}

std::optional<glm::ivec2> CellElement::EffectCoords() const {
    return MainCell() ? std::optional(MainCell()->coords) : std::nullopt;
}

// Needs the element on a grid, as does InstantiateEffect; EffectCoords is empty when it isn't.
glm::vec3 CellElement::EffectPoint(glm::ivec2 coords) const {
    return CurrentGrid()->WorldPointForCell(coords);
}

Object& CellElement::InstantiateEffect(const Object& original, glm::ivec2 coords, glm::ivec2 direction) {
    return CurrentGrid()->InstantiateInCell(original, coords, direction);
}

}  // namespace quib
