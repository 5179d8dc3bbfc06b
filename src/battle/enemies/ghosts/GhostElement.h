#pragma once

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/field/Cell.h"

namespace quib {

struct HitpointsDepletedEventArgs;
struct HitpointsEventArgs;

/// Invisible in the dark, where nothing stands in its way. Light shows it, stuns it and drives it out of
/// whatever it stands in. Only what exorcises hurts it.
///
/// It can slip into another monster, its host. From then on it isn't on the grid any more, and if one of them
/// dies, both do.
class GhostElement : public EnemyElement {
public:
    ElementKind Kinds() const override { return EnemyElement::Kinds() | ElementKind::GhostEnemy; }

    bool IsRevealed() const { return isRevealed; }
    /// Its host, if it has one.
    EnemyElement* Possession() const { return possession.Get(); }
    /// Throws if it has one already.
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
    float moveAppearTime = 1;  // seconds for which it shows itself when it walks in the dark
    float hitShowUITime = 0.5f;
    AnimationPair appear, disappear, hiddenIdle;
    int idleAfterTurns = 2;  // without anything to do
    AnimationEffect idleEffect;
    AnimationEffect possessEffect;  // of its host
    Ref<Sprite> possessionSign;     // above his head, from then on

protected:
    void OnEnabled() override;
    void OnAddedToGrid() override;

private:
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
    bool firstLightUpdate = true;  // no light has been seen yet; what it does then isn't shown
    bool hasMovedThisTurn = false;
    int idleTurns = 0;
    uint32_t stunOnRevealFrame = 0;
    struct {
        uint32_t frame = 0;
        const std::vector<Owned<BuffConfiguration>>* buffs = nullptr;
    } struckInTheDark;  // the last time
    RoutineHandle blink;

    BOOST_DESCRIBE_CLASS(GhostElement, (EnemyElement),
                         (stunOnReveal, moveAppearTime, hitShowUITime, appear, disappear, hiddenIdle,
                          idleAfterTurns, idleEffect, possessEffect, possessionSign),
                         (), ())
};

}  // namespace quib
