#pragma once

#include <memory>
#include <optional>

#include "battle/enemies/bosses/BaseBossContext.h"
#include "battle/enemies/bosses/BossPhase.h"
#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/grid/modules/AnimationEffect.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

class BossElement;
class LevelNeeds;
class CameraMovement;

/// What all bosses share: the stages of the fight with their music, the monsters they call, the camera after
/// a hit, and a death that ends the level. Derive new bosses from BossBehaviour, which adds a context and
/// stages of their own; the README of this folder shows how.
class BaseBossBehaviour : public EnemyBehaviour {
public:
    // His turn. He takes every one of the battle, unless he couldn't be initialized.

    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    // The stages of the fight.

    virtual std::vector<const BossPhase*> Phases() const = 0;
    /// Index of the lowest stage he has reached. -1 if he has more hitpoints than any of them begins with.
    int FindCurrentPhaseIndex(BossElement& boss) const;
    void UpdateCurrentPhase(BossElement& boss) const;
    /// Null if he hasn't reached any.
    const BossPhase* GetPhase(const BossElement& boss) const;
    /// Null, or a stage with the music `None`, changes nothing.
    static void ChangeMusic(const BossPhase* phase, bool immediate);

    /// What he needs in the level, such as his parts. Overrides call the base first.
    virtual void ReportNeeds(LevelNeeds& needs) const;

    // Events of the fight. Overrides call the base first, unless there is a reason not to.

    /// He was hurt, perhaps fatally. The attacker waits until the camera has shown him.
    virtual void OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result);
    /// Whether he moves the camera himself in the monsters' turn. Called once per turn.
    virtual bool EnemyTurnCamera(BossElement& boss);
    /// Moves the camera to `turnCameraCoords`, where the whole field is in view. False if the level sets
    /// none.
    bool ShowField() const;
    virtual Routine MoveBoss(BossElement& boss, glm::ivec2 target, float speed);
    /// A switch of the level has triggered him. For bosses whose element passes that on.
    virtual Routine ReceiveTrigger(Ref<BossElement> /*boss*/) { return {}; }
    /// Plays his death and ends the level, whose victory has already been claimed. Runs on the LevelRun.
    virtual Routine DeathCoroutine(Ref<BossElement> boss);

    glm::ivec2 turnCameraCoords{0};  // (0, 0): the usual camera of the monsters' turn
    float turnCameraZoom = 0;
    glm::ivec2 bossCameraOffset{0};  // from his cell, after a hit
    float bossCameraZoom = 0;        // 0: unchanged
    float bossDamageHold = 0;        // seconds; 0: no camera move after a hit

    AnimationEffect phaseEffect;    // when a hit starts the next stage
    glm::ivec2 endCameraCoords{0};  // (0, 0): no camera move
    float endCameraZoom = 0;
    float endCameraDuration = 0;  // seconds
    AnimationPair deathAnimation;
    float deathAnimationLength = -1;            // seconds; negative: the length of the clip
    float endWaitDuration = 0;                  // seconds
    std::optional<LoadSettings> endLoadScreen;  // none: the usual one
    bool destroyBoss = true;                    // before `endWaitDuration` starts

    // The monsters he calls.

    int spawnPlayerMinDistance = 3;  // in steps, from each hero
    std::vector<SpawnLimit> spawnLimits;
    AnimationEffect spawnAnimation;

protected:
    static constexpr float cameraTransition = 0.5f;  // seconds

    // Implemented by BossBehaviour.

    /// Null, after logging why, if the level lacks something he needs.
    virtual std::shared_ptr<BaseBossContext> CreateContext(BossElement& boss) = 0;
    virtual Routine TakeTurn(Ref<BossElement> boss) = 0;
    /// Null if he couldn't be initialized.
    std::shared_ptr<BaseBossContext> GetOrCreateBossContext(BossElement& boss);

    /// Where the camera looks when he is beaten. `nullopt` leaves it where it is.
    virtual std::optional<glm::ivec2> EndCameraCoords(const BossElement& boss) const;
    virtual void OnDeathCleanUp(BossElement& boss);

    /// Calls `spawnCount` monsters, taking turns through the list. Runs OnBeforeSpawn, his effect up to its
    /// impact, and OnSpawn; then, for each monster, Place and OnSpawnedElement.
    Routine Spawn(Ref<BossElement> boss, int spawnCount, std::vector<Ref<Tracked>> spawnElements);
    /// Finds the region where monsters may appear.
    virtual void OnBeforeSpawn(BossElement& boss, BaseBossContext& context);
    virtual void OnSpawn(BossElement&, BaseBossContext&) {}
    /// Called again until ValidateSpawnCell accepts the cell.
    virtual glm::ivec2 GetRandomSpawnCoords(BossElement& boss, BaseBossContext& context);
    virtual bool ValidateSpawnCell(BossElement& boss, BaseBossContext& context, Cell& cell,
                                   CellElement& original);
    virtual void OnSpawnedElement(BossElement&, BaseBossContext&, CellElement& /*spawned*/) {}

    /// Null if this entry of the list has no limit.
    const SpawnLimit* FindSpawnLimit(const Tracked* entry) const;
    /// Spawns an awake copy in the cell and counts it towards its limit.
    CellElement& Place(BossElement& boss, BaseBossContext& context, Cell& cell, CellElement& original,
                       const Ref<Tracked>& entry);

private:
    void SpawnOne(BossElement& boss, BaseBossContext& context, const Ref<Tracked>& entry);
    Cell* FindSpawnCell(BossElement& boss, BaseBossContext& context, CellElement& original);

    BOOST_DESCRIBE_CLASS(BaseBossBehaviour, (EnemyBehaviour),
                         (turnCameraCoords, turnCameraZoom, bossCameraOffset, bossCameraZoom, bossDamageHold,
                          phaseEffect, endCameraCoords, endCameraZoom, endCameraDuration, deathAnimation,
                          deathAnimationLength, endWaitDuration, endLoadScreen, destroyBoss,
                          spawnPlayerMinDistance, spawnLimits, spawnAnimation),
                         (), ())
};

}  // namespace quib
