/*
 * Takes one arm from hidden to risen to dead. It starts hidden with its blocking put aside;
 * MarkAppearAttack shows the cells in danger, then Appear restores the blocking, clears those
 * marks and strikes. A hit on a risen arm goes on to the main boss, and if that damages her, the
 * arm dies instead of sinking. hasBeenHit is not reset here, so an arm that was hit neither rises
 * nor sinks again.
 */
#include "battle/enemies/bosses/grimthorn/QuandrilTentacleElement.h"

#include <algorithm>

#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(QuandrilTentacleElement)

void QuandrilTentacleElement::OnAddedToGrid() {
    BossPartElement::OnAddedToGrid();
    // Must be saved before StandHidden sets blocking to None, or Appear would have nothing to
    // restore.
    appearedBlocking = blocking;
    if (isHidden) StandHidden();
}

void QuandrilTentacleElement::StandHidden() {
    isHidden = true;
    blocking = Blocking::None;
    if (Animation()) Animation()->ChangeIdle(hiddenIdle);
}

// Rising.

void QuandrilTentacleElement::MarkAppearAttack() {
    if (!MainCell()) return;
    const DamageType type = playerAppearPush.endDamageType;
    const AttackMark* look =
        AbstractCellEffect::AttackMarkForDamage(*CurrentGrid(), playerAppearPush.endDamage, type);
    if (!look) return;
    // Offsets count from the arm: at (3, 2), an offset of (0, 1) marks (3, 3).
    for (const glm::ivec2 offset : appearAttackOffsets)
        marks.MarkCell(MainCell()->coords + offset, {*look->mark, MarkTag::Attack, look->color, type});
}

void QuandrilTentacleElement::Appear() {
    if (hasBeenHit || !isHidden || !MainCell()) return;
    isHidden = false;
    blocking = appearedBlocking;
    if (Animation()) {
        Animation()->PlayAnimation(appear);
        Animation()->ResetIdle();
    }
    marks.ClearMarks(MarkTag::Attack);
    StrikeAround();
}

/// Away from the arm. A hero who stands on its hole is pushed backwards, or wherever there is room.
static glm::ivec2 PushDirection(const Cell& arm, MovingElement& hero) {
    if (hero.MainCell() != &arm) return GridTraversal::DirectionTo(arm.coords, hero.MainCell()->coords);
    // A hero facing (0, 1) is tried at (0, -1) first, then in each cardinal direction. If none has
    // room, he is still pushed backwards.
    const glm::ivec2 back = -hero.Direction();
    if (ElementPushing::CheckNextCell(hero, back)) return back;
    const auto free = std::ranges::find_if(GridTraversal::CardinalDirections, [&](glm::ivec2 direction) {
        return ElementPushing::CheckNextCell(hero, direction);
    });
    return free == GridTraversal::CardinalDirections.end() ? back : *free;
}

void QuandrilTentacleElement::StrikeAround() {
    const Ref<Cell> arm = MainCell();
    std::vector<Ref<MovingElement>> heroes;
    for (const glm::ivec2 offset : appearAttackOffsets) {
        const Cell* cell = arm->HomeGrid().TryCellAt(arm->coords + offset);
        if (!cell) continue;
        // Walks a copy, as a hit may take elements out of the cell meanwhile.
        for (const Ref<CellElement>& element : EnumeratePooledCopy(cell->Elements())) {
            if (!element || element == this) continue;
            if (element->Is(ElementKind::Player))
                heroes.push_back(&dynamic_cast<MovingElement&>(*element));
            else
                element->ReceiveAttack({.damage = monsterAppearDamage,
                                        .damageType = monsterAppearDamageType,
                                        .origin = this,
                                        .attacker = this});
        }
    }
    // Pushes come after all cells have been searched, so a hero shoved into another struck cell
    // isn't found twice. The hits before may have removed him, hence the checks.
    for (const Ref<MovingElement>& hero : heroes)
        if (hero && hero->MainCell())
            hero->Start(ElementPushing::Push(hero, this, playerAppearPush, PushDirection(*arm, *hero)));
}

// Sinking, and being hit.

Routine QuandrilTentacleElement::Hide() {
    if (hasBeenHit || isHidden) return {};
    // She may call this from within ReceiveAttack below. Setting hasBeenHit here keeps
    // ReceiveAttack from starting a second Die.
    if (isBeingAttacked) {
        hasBeenHit = true;
        return Die();
    }
    StandHidden();
    return Animation() ? Animation()->PlayAnimationAndWait(disappear) : Routine();
}

DamageResult QuandrilTentacleElement::ReceiveAttack(ElementAttack attack) {
    BossElement* boss = BossElement::Main();
    if (isHidden || !boss) return DamageResult::Ignored;
    // Only damage that includes Clean and lacks Stun gets through to her.
    if (!HasAny(attack.damageType, DamageType::Clean) || HasAny(attack.damageType, DamageType::Stun)) {
        boss->ShrugOff(*this, attack);
        return DamageResult::Ignored;
    }
    attack.damageType = attack.damageType | DamageType::Exorcise;
    isBeingAttacked = true;
    const DamageResult result = boss->ReceiveAttack(attack);
    isBeingAttacked = false;
    // The exchange stands last, so a probe or a harmless hit leaves hasBeenHit alone.
    if (HasAny(result, DamageResult::Damaged) && !attack.isProbe && !std::exchange(hasBeenHit, true))
        Start(Die());
    return result;
}

Routine QuandrilTentacleElement::Die() {
    if (Animation()) {
        Animation()->PlayAnimation(AnimationType::Death, true);
        co_await Wait::ForSeconds(Animation()->animations.death.Length());
    }
    DestroyWithWarning(Owner());  // lets its sound finish
}

// For pathfinding and marks.

GridTraversal::Cost QuandrilTentacleElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                             bool willStopInCell) {
    // Paths may lead across the hole while the arm is down.
    return isHidden ? GridTraversal::DefaultCost
                    : BossPartElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

bool QuandrilTentacleElement::ShouldShowTargetMark(const CellMark& mark) const {
    return !isHidden && BossPartElement::ShouldShowTargetMark(mark);
}

}  // namespace quib
