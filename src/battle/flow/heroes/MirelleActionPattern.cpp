/*
 * Plays an attack whose strike comes later than its preparation. DoTurn performs the preparing
 * effects, deals the alert damage, makes the hidden hero invulnerable and alerts enemies.
 * OnBeforeEnemyAttacks then ends the hiding and runs the plain ActionPattern turn on the same
 * context. Between the two, the context's cleanupAtEnd holds the Hiding, so dropping the context
 * also brings the heroes back to normal.
 */
#include "battle/flow/heroes/MirelleActionPattern.h"

#include <algorithm>

#include "battle/flow/patterns/ActionPatternContext.h"
#include "battle/flow/patterns/CellEffectContext.h"
#include "battle/grid/buffs/PlayerBuff.h"
#include "battle/grid/elements/AttackCamera.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "battle/grid/traversal/GridAreas.h"
#include "engine/data/Describe.h"
#include "input/camera/CameraManager.h"
#include "input/camera/CameraMovement.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(MirelleActionPattern)

namespace {

/// Makes a hero invulnerable while he hides. Ends with the attack, however that ends.
class Hiding {
public:
    Hiding() = default;
    // A copy would end the hiding as soon as it was destroyed, while the first one still lasts.
    Hiding(const Hiding&) = delete;
    // Each Ref is tested again, since a hero may be gone by the time the attack ends.
    ~Hiding() {
        if (hitpoints) hitpoints->SetEnabled(true);
        for (const Ref<AnimationModule>& one : waiting)
            if (one) one->ResetIdle();
    }
    // Until this is called hitpoints stays null, so an attack that ends during the preparation
    // leaves them alone.
    void Hide(HitpointsModule* value) {
        hitpoints = value;
        if (hitpoints) hitpoints->SetEnabled(false);
    }
    // Without an idle set he keeps his usual one, and there is nothing to put back later.
    void WaitWith(MovingElement& hero, const AnimationPair& idle) {
        if (!hero.Animation() || !idle.IsSet()) return;
        hero.Animation()->ChangeIdle(idle);
        waiting.push_back(hero.Animation());
    }

private:
    Ref<HitpointsModule> hitpoints;
    std::vector<Ref<AnimationModule>> waiting;
};

}  // namespace

// In a solo attack, Lure and Hidden both give the attacker. DoTurn relies on this: it compares the
// two to decide whether one hero or two perform.
MovingElement& MirelleActionPattern::Lure(MovingElement& attacker) const {
    MovingElement* quib = Battle().QuibPlayer();
    return patternType != ActionPatternType::Solo && quib ? *quib : attacker;
}

MovingElement& MirelleActionPattern::Hidden(MovingElement& attacker) const {
    MovingElement* guest = Battle().ZendriPlayer();
    return patternType != ActionPatternType::Solo && guest ? *guest : attacker;
}

void MirelleActionPattern::MarkAttack(ActionPattern::Context& attack) {
    PlayerActionPattern::MarkAttack(attack);
    EnemyProximityDetectionModule::MarkEnemiesInRange(Lure(*attack.element), alertDistance);
}

void MirelleActionPattern::MarkCells(ActionPattern::Context& attack) const {
    PlayerActionPattern::MarkCells(attack);
    MarkWhatOpens(attack);
}

/// Marks cracks near the lure that will open: whoever hides there is found.
void MirelleActionPattern::MarkWhatOpens(ActionPattern::Context& attack) const {
    MovingElement& lure = Lure(*attack.element);
    // Nothing is marked without alert damage, a context to hold the marks, a cell to measure from
    // or a mark to show.
    const Cell* from = lure.GhostOrOwnCell();
    const GridMarks& looks = attack.element->CurrentGrid()->markTemplates;
    if (alertDamage <= 0 || attack.contexts.empty() || !from || !looks.assistMark) return;
    for (Cell* cell : GridTraversal::IterateCellsWithinRange(*from, alertDistance)) {
        // Asks each element what the alert hit would do to it. Damage, type and range have to
        // match the real hit in DoTurn, or the marks would promise something else. A cell is
        // marked once, however many of its elements would die.
        const bool opens = std::ranges::any_of(cell->Elements(), [&](const Ref<CellElement>& element) {
            return element && HasDied(element->ReceiveAttack({.damage = alertDamage,
                                                              .damageType = alertDamageType,
                                                              .attacker = &lure,
                                                              .isProbe = true}));
        });
        if (opens)
            attack.contexts.front()->AddMark(cell->coords, {.mark = *looks.assistMark,
                                                            .tag = MarkTag::Attack,
                                                            .color = looks.assistColor,
                                                            .damageType = alertDamageType,
                                                            .isCertain = true});
    }
}

Routine MirelleActionPattern::DoTurn(std::shared_ptr<ActionPattern::Context> attack) {
    const Ref<MovingElement> attacker = attack->element;
    if (attack->contexts.empty() || !attacker || !attacker->MainCell()) co_return;
    // Kept as Refs because the heroes can vanish during the waits below, so each is tested again
    // before use.
    const Ref<MovingElement> lure = &Lure(*attacker), hidden = &Hidden(*attacker);
    AttractEnemiesBuffConfig attraction;
    attraction.turns = 1;
    if (MovingElement* quib = Battle().QuibPlayer()) attraction.AddBuff(*quib);

    // A hero who lures and hides at once plays just his own effect. Two heroes perform together
    // and share one timing, so that the impact below is the same for both.
    const EffectTiming timing =
        lure == hidden ? Dovarozuv::Perform(ownPrepareEffect, EffectComponentOf(*hidden))
                       : Dovarozuv::Perform(
                             quibPrepareEffect.CreateContext(EffectTarget::From(EffectComponentOf(*lure))),
                             ownPrepareEffect.CreateContext(EffectTarget::From(EffectComponentOf(*hidden))));
    const auto hiding = std::make_shared<Hiding>();
    // Handed over before the first wait. If the attack is dropped from then on, the idles still
    // return to normal once this routine has let go of its own share too.
    attack->cleanupAtEnd = hiding;
    hiding->WaitWith(*hidden, ownPrepareIdle);
    if (lure != hidden) hiding->WaitWith(*lure, quibPrepareIdle);
    co_await UntilImpact(timing);

    // The alert hit falls at the impact of the effect. It goes through a copy of each cell's
    // elements, because a hit may remove some of them from the cell.
    if (alertDamage > 0 && lure && lure->MainCell())
        for (const Cell* cell : GridTraversal::IterateCellsWithinRange(*lure->MainCell(), alertDistance))
            for (const Ref<CellElement>& element : EnumeratePooledCopy(cell->Elements()))
                if (element)
                    element->ReceiveAttack(
                        {.damage = alertDamage, .damageType = alertDamageType, .attacker = lure});
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
    // The hitpoints stay enabled until the alert damage is dealt and the effect has ended.
    if (hidden) hiding->Hide(hidden->Hitpoints());
    if (attacker && attacker->MainCell())
        EnemyProximityDetectionModule::AlertEnemiesInRange(*attacker, alertDistance);
}

Routine MirelleActionPattern::OnBeforeEnemyAttacks(std::shared_ptr<ActionPattern::Context> attack) {
    // Ends the hiding before the strike, not after it: hitpoints and idles are restored first.
    attack->cleanupAtEnd.reset();
    const CameraManager* cameras = CameraManager::Main();
    auto* camera = cameras ? cameras->GetController<IBattleCamera>() : nullptr;
    // With attackZoomTo at 0 or below the camera keeps its zoom.
    if (camera && attackZoomTo > 0)
        camera->AddCameraMovement(
            std::make_shared<CameraMovement>(std::nullopt, attackZoomTo, attackZoomDuration), true);
    // Names the base class because a virtual call would lead back to DoTurn above and repeat the
    // first part.
    co_await ActionPattern::DoTurn(attack);
}

}  // namespace quib
