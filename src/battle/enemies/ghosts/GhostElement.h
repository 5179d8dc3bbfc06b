#pragma once

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/field/Cell.h"

namespace quib {

struct HitpointsDepletedEventArgs;
struct HitpointsEventArgs;

/// A ghost. It is invisible in the dark, where nothing stands in its way. Light reveals it, stuns it and
/// drives it out of whatever it stands in. Only exorcism hurts it.
///
/// It can possess another monster, its host. From then on it is off the grid, and if one of them dies, both
/// do.
class GhostElement : public EnemyElement {
public:
    ElementKind Kinds() const override { return EnemyElement::Kinds() | ElementKind::GhostEnemy; }

    bool IsRevealed() const { return isRevealed; }
    /// Its host, or null.
    EnemyElement* Possession() const { return possession.Get(); }
    /// Throws if it already has a host.
    void Possess(EnemyElement& host, float healthMultiplier);
    void Stun(int turns);

    static bool IsLit(const Cell& cell) { return HasAny(cell.lighting, CellLighting::Light); }

    Cell* DeathCell() const override;
    void WasSpawnedBy(CellElement& spawner) override;
    GridTraversal::Cost CostForTraversingCell(Cell& cell, bool willStopInCell) override;
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    Blocking BlockingForElement(CellElement& element, DamageType damageType) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;
    bool ShouldShowTargetMark(const CellMark&) const override { return isRevealed; }
    void OnStartMove() override;
    Routine EnemyTurn() override;

    int stunOnReveal = 1;      // turns
    float moveAppearTime = 1;  // seconds it stays visible when it walks in the dark
    float hitShowUITime = 0.5f;
    AnimationPair appear, disappear, hiddenIdle;
    int idleAfterTurns = 2;  // with nothing to do
    AnimationEffect idleEffect;
    AnimationEffect possessEffect;  // played on its host
    Ref<Sprite> possessionSign;     // above the host's head from then on

protected:
    void OnEnabled() override;
    void OnAddedToGrid() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void LightingUpdated();
    void OwnCellChanged(Cell*, std::span<const Ref<Cell>>, CellElement&);
    void UpdateLighting();
    bool MakeRoom();
    void Reveal();
    void HideInTheDark();
    void Vanish();
    void Play(const AnimationPair& pair);

    Routine Blink();
    Routine ShowUIAfterHit();
    Routine AppearAsSpawned();

    void HostHitpointsChanged(const HitpointsEventArgs& change);
    void HostDepleted(const HitpointsDepletedEventArgs& depletion);
    void OwnDepleted(const HitpointsDepletedEventArgs& depletion);

    Ref<EnemyElement> possession;
    bool isRevealed = true;
    bool isMakingRoom = false;
    bool firstLightUpdate = true;  // until it has seen the light; its first reaction isn't animated
    bool hasMovedThisTurn = false;
    int idleTurns = 0;
    uint32_t stunOnRevealFrame = 0;
    struct {
        uint32_t frame = 0;
        const std::vector<Owned<BuffConfiguration>>* buffs = nullptr;
    } struckInTheDark;  // its buffs apply if it is revealed in the same frame
    RoutineHandle blink;

    BOOST_DESCRIBE_CLASS(GhostElement, (EnemyElement),
                         (stunOnReveal, moveAppearTime, hitShowUITime, appear, disappear, hiddenIdle,
                          idleAfterTurns, idleEffect, possessEffect, possessionSign),
                         (), ())
};

}  // namespace quib
