/*
 * Ties a ghost's looks, blocking and wounds to the light on its main cell. Changes of light or
 * cell lead to UpdateLighting, which reveals or hides it, and isRevealed then steers path costs,
 * blocking and the way attacks are taken. A hidden ghost still shows itself briefly when it walks,
 * attacks or is hurt, and each of those routines checks isRevealed again before hiding it. Once it
 * possesses a host it leaves its cell, and events on both hitpoint containers make the two die
 * together.
 */
#include "battle/enemies/ghosts/GhostElement.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "battle/grid/buffs/StunBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(GhostElement)

static uint32_t ThisFrame() {
    return World::Current().time.Frame();
}

void GhostElement::OnEnabled() {
    EnemyElement::OnEnabled();
    WhileEnabled(OnCellChanged, &GhostElement::OwnCellChanged);
    if (Hitpoints()) WhileEnabled(Hitpoints()->Container().OnHitpointsDepleted, &GhostElement::OwnDepleted);
}

void GhostElement::OnAddedToGrid() {
    EnemyElement::OnAddedToGrid();
    WhileOnGrid(CurrentGrid()->OnLightingUpdated, &GhostElement::LightingUpdated);
    WhileOnGrid(Battle().OnPhaseChanged, &GhostElement::PhaseChanged);
}

// Light.

void GhostElement::LightingUpdated() {
    if (MainCell()) UpdateLighting();
}

void GhostElement::OwnCellChanged(Cell*, std::span<const Ref<Cell>>, CellElement&) {
    // The first update runs in any phase. After that, a change of cell counts only from
    // PlayerPlanification on; in earlier phases a step into the light waits for another update.
    if (MainCell() && (!firstLightUpdate || Battle().CurrentPhase() >= Phase::PlayerPlanification))
        UpdateLighting();
}

void GhostElement::UpdateLighting() {
    // MakeRoom changes the cell in the middle of an update, which would otherwise lead back here
    // through OwnCellChanged.
    if (isMakingRoom) return;
    const bool isLit = IsLit(*MainCell());
    if (isLit && !isRevealed) {
        // Room is made before revealing, since a hidden ghost may share its cell with others. If
        // there is none, it stays hidden and the next update tries again.
        if (!MakeRoom()) return LogWarning("Ghost has no free cell to reveal itself");
        Reveal();
    } else if (!isLit && isRevealed) {
        HideInTheDark();
    }
    // Until this is cleared, Reveal and Vanish skip their animations, so a new ghost takes on its
    // first state quietly.
    firstLightUpdate = false;
}

/// Its walk may have ended in somebody, and a spawner may have put it there.
void GhostElement::PhaseChanged(Phase from, Phase) {
    if (from != Phase::Enemies || !isRevealed) return;
    const Cell* const last = MainCell();
    if (MakeRoom() && MainCell() != last) Play(appear);
}

/// Moves to a neighbouring cell if its own is taken. False if there is none free.
bool GhostElement::MakeRoom() {
    const bool isCrowded = std::ranges::any_of(MainCell()->Elements(), [&](const Ref<CellElement>& other) {
        return other != this && other->GetCostForTraversingElement(*this, true).IsImpassable();
    });
    if (!isCrowded) return true;
    for (glm::ivec2 direction : GridTraversal::CardinalDirections) {
        Cell* cell = CurrentGrid()->TryCellAt(MainCell()->coords + direction);
        // Asks the base class on purpose: the ghost's own cost ignores walls and, while isRevealed
        // is still false, refuses lit cells.
        if (!cell || EnemyElement::CostForTraversingCell(*cell, true).IsImpassable()) continue;
        EndWalk();
        isMakingRoom = true;
        cell->AddElement(*this);
        isMakingRoom = false;
        // The ghost jumps to its new place, so its walk has to be ended first.
        Owner().transform.SetLocalPosition(cell->HomeGrid().LocalPointForCell(*cell));
        return true;
    }
    return false;
}

void GhostElement::Reveal() {
    isRevealed = true;
    SetUIVisible(true);
    if (!firstLightUpdate) Play(appear);
    if (Animation()) Animation()->ResetIdle();
    // stunOnReveal takes precedence. Otherwise a stun that hit it in the dark counts for one turn,
    // but only if the light came in the same frame.
    if (stunOnReveal > 0)
        Stun(stunOnReveal);
    else if (stunOnRevealFrame == ThisFrame())
        Stun(1);
    // Buffs from a blow in the dark take hold only if the ghost is revealed in that same frame;
    // older ones lapse.
    if (struckInTheDark.frame == ThisFrame()) TakeBuffs({.buffs = struckInTheDark.buffs});
}

void GhostElement::HideInTheDark() {
    isRevealed = false;
    Vanish();
}

/// Also after it has shown itself for a moment in the dark, which changes its idle clip.
void GhostElement::Vanish() {
    SetUIVisible(false);
    if (!firstLightUpdate) Play(disappear);
    if (Animation()) Animation()->ChangeIdle(hiddenIdle);
}

void GhostElement::Play(const AnimationPair& pair) {
    if (Animation()) Animation()->PlayAnimation(pair);
}

void GhostElement::Stun(int turns) {
    StunBuffConfig stun;
    stun.turns = turns;
    stun.AddBuff(*this);
    if (Animation()) Animation()->PlayAnimation(AnimationType::Hit);
}

// Paths and blocking.

/// Walls and monsters don't stop it, but light does. Once revealed, it crosses light if it has to.
GridTraversal::Cost GhostElement::CostForTraversingCell(Cell& cell, bool) {
    // A hero blocks the cell only while this ghost has no cell of its own; a ghost already on the
    // grid may pass through heroes.
    const bool isTaken = std::ranges::any_of(cell.Elements(), [&](const Ref<CellElement>& other) {
        return other->Is(ElementKind::GhostEnemy) || (!MainCell() && other->Is(ElementKind::Player));
    });
    if (!cell.enabled || isTaken) return GridTraversal::ImpassableCost;
    if (!IsLit(cell)) return GridTraversal::DefaultCost;
    return isRevealed ? GridTraversal::Cost{.pathfinding = 100'000} : GridTraversal::ImpassableCost;
}

GridTraversal::Cost GhostElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                  bool willStopInCell) {
    // Ghosts can pass through each other but can't end in the same cell.
    if (willStopInCell && traverser.Is(ElementKind::GhostEnemy)) return GridTraversal::ImpassableCost;
    if (!traverser.Is(ElementKind::Player | ElementKind::PlayerGhost))
        return EnemyElement::CalculateTraversingCostInternal(traverser, willStopInCell);
    // Heroes can walk through a revealed ghost but not stop in it. A hidden one doesn't restrict
    // them, so a hero may end up in its cell.
    return {.flags = isRevealed ? GridTraversal::CellFlags::CannotStop : GridTraversal::CellFlags::Default};
}

Blocking GhostElement::BlockingForElement(CellElement& element, DamageType damageType) {
    // Anything but an exorcising attack passes through, and so does every attack while the ghost
    // is hidden.
    return isRevealed && HasAny(damageType, DamageType::Exorcise)
               ? EnemyElement::BlockingForElement(element, damageType)
               : Blocking::None;
}

// Attacks.

DamageResult GhostElement::ReceiveAttack(ElementAttack attack) {
    if (HasAny(attack.damageType, DamageType::Exorcise)) {
        constexpr int64_t most = std::numeric_limits<int>::max();
        // All bits of SuperExorcise must be set, not just some. The product is formed in 64 bits
        // and capped: 300,000 damage would give 3,000,000,000, which is more than an int holds.
        if ((attack.damageType & DamageType::SuperExorcise) == DamageType::SuperExorcise)
            attack.damage = int(std::min(int64_t(attack.damage) * 10'000, most));
        const DamageResult result = EnemyElement::ReceiveAttack(attack);
        // A ghost inside a host stays unseen, and a probe must not show anything.
        if (!isRevealed && !possession && !attack.isProbe && hitShowUITime > 0 &&
            HasAny(result, DamageResult::Damaged))
            Start(ShowUIAfterHit());
        return result;
    }
    if (HasAny(attack.damageType, DamageType::Stun) && canBeStunned && !attack.isProbe) {
        if (isRevealed)
            Stun(1);
        else
            stunOnRevealFrame = ThisFrame();
    }
    if (isRevealed)
        TakeBuffs(attack);
    else if (!attack.isProbe)
        struckInTheDark = {ThisFrame(), attack.buffs};
    // Without Exorcise no damage is done, even if the stun or the buffs took effect.
    return DamageResult::Ignored;
}

Routine GhostElement::ShowUIAfterHit() {
    SetUIVisible(true);
    co_await Wait::ForSeconds(hitShowUITime);
    // The light may have revealed it during the wait, and then the display has to stay.
    if (!isRevealed) Vanish();
}

// Its turn.

void GhostElement::OnStartMove() {
    EnemyElement::OnStartMove();
    hasMovedThisTurn = true;
    if (isRevealed) return;
    // An older blink would otherwise reach its Vanish while the new one is still showing the
    // ghost.
    blink.Stop();
    blink = Start(Blink());
}

Routine GhostElement::Blink() {
    if (!Animation()) co_return;
    co_await AwaitIfAny(Animation()->PlayAnimationAndWait(appear));
    // If the light has revealed it meanwhile, Reveal has already set the display and the blink has
    // nothing left to do.
    if (isRevealed) co_return;
    SetUIVisible(true);
    co_await Wait::ForSeconds(moveAppearTime);
    if (!isRevealed) Vanish();
}

void GhostElement::WasSpawnedBy(CellElement& spawner) {
    // A hidden ghost shows its spawn animation and then fades, unless it is revealed by then.
    if (isRevealed)
        EnemyElement::WasSpawnedBy(spawner);
    else
        Start(AppearAsSpawned());
}

Routine GhostElement::AppearAsSpawned() {
    if (Animation()) co_await AwaitIfAny(Animation()->PlayAnimationAndWait(AnimationType::Spawn));
    if (!isRevealed) Play(disappear);
}

Routine GhostElement::EnemyTurn() {
    // Reads and clears the flag in one step, so that a walk counts for one turn only.
    const bool hasMoved = std::exchange(hasMovedThisTurn, false);
    // Kept from before the base turn, so that the checks after it don't depend on what becomes of
    // the plan.
    const bool hasAttack = profileCtx.HasAttack();
    if (hasAttack && !isRevealed && Animation()) {
        // A blink still running from the walk could hide the ghost in the middle of its attack.
        blink.Stop();
        Animation()->ResetIdle();
        co_await AwaitIfAny(Animation()->PlayAnimationAndWait(appear));
    }
    co_await AwaitIfAny(EnemyElement::EnemyTurn());
    if (hasAttack && !isRevealed) Vanish();
    if (hasMoved || hasAttack) {
        idleTurns = 0;
    } else if (++idleTurns >= idleAfterTurns) {
        // With idleAfterTurns 3, the effect plays on the third turn in a row without a move or an
        // attack, and the count starts over.
        idleTurns = 0;
        co_await AwaitIfAny(WaitForEffect(idleEffect));
    }
}

// Living in somebody else.

Cell* GhostElement::DeathCell() const {
    // A ghost in a host has left the grid, so the host's cell comes first.
    Cell* ofHost = possession ? possession->DeathCell() : nullptr;
    return ofHost ? ofHost : EnemyElement::DeathCell();
}

// Allowed once per ghost; a second call throws before anything is changed.
void GhostElement::Possess(EnemyElement& host, float healthMultiplier) {
    if (possession)
        throw std::logic_error(fmt::format("Ghost '{0}' has already possessed '{1}'", Owner().Name(),
                                           possession->Owner().Name()));
    possession = &host;
    if (host.Hitpoints()) {
        HitpointsContainer& life = host.Hitpoints()->Container();
        WhileEnabled(life.OnHitpointsChanged, &GhostElement::HostHitpointsChanged);
        WhileEnabled(life.OnHitpointsDepleted, &GhostElement::HostDepleted);
        host.MultiplyLife(healthMultiplier, possessionSign);
    }
    SetUIVisible(false);
    // Only the visuals are switched off. The ghost itself must stay enabled, or the subscriptions
    // to the host's life would end.
    if (Animation() && Animation()->visualRoot) Animation()->visualRoot->SetActive(false);
    if (host.Animation()) Dovarozuv::Perform(possessEffect, *host.Animation());
    // Without a cell, LightingUpdated passes it over, so light on the host doesn't reveal it.
    if (MainCell()) MainCell()->RemoveElement(*this);
}

/// An attack that exorcises the host hurts the ghost, too.
void GhostElement::HostHitpointsChanged(const HitpointsEventArgs& change) {
    // Healing the host is not passed on.
    if (change.hitpointsDelta >= 0) return;
    SetDeathCell(possession->MainCell() ? possession->MainCell()
                                        : possession->DeathCell());  // it may die first
    ReceiveAttack(change.attack);
}

// Killing one of them counts as killing both, even if a monster did it. The host may be a ghost, too.

void GhostElement::HostDepleted(const HitpointsDepletedEventArgs& depletion) {
    // Exorcise is needed to get past the ghost's own ReceiveAttack, which ignores other damage.
    // The origin is handed on from the blow that felled the host.
    ReceiveAttack({.damage = 1'000'000,
                   .damageType = DamageType::Exorcise | DamageType::FriendlyFire,
                   .origin = depletion.attack.OriginOrAttacker(),
                   .attacker = possession});
}

void GhostElement::OwnDepleted(const HitpointsDepletedEventArgs& depletion) {
    // The check for depletion ends the chain: a host that died first has already struck the ghost
    // and must not be struck back.
    if (possession && !possession->IsDepleted())
        possession->ReceiveAttack({.damage = 1'000'000,
                                   .damageType = DamageType::Exorcise | DamageType::FriendlyFire,
                                   .origin = depletion.attack.OriginOrAttacker(),
                                   .attacker = this});
}

}  // namespace quib
