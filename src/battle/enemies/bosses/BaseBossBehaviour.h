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

/// What all bosses have in common: the stages of the fight with their music, the monsters that they call,
/// what shows when they are hit, and their end, which is that of the level. The README of this folder says
/// how to make a new one; derive it from BossBehaviour, which knows his own context and stages.
class BaseBossBehaviour : public EnemyBehaviour {
public:
    // His turn. He has it for the whole battle, unless he can't be made ready.

    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    // The stages of the fight.

    virtual std::vector<const BossPhase*> Phases() const = 0;
    /// The lowest one that he has reached; the one with the most hitpoints if that is none.
    int FindCurrentPhaseIndex(BossElement& boss) const;
    void UpdateCurrentPhase(BossElement& boss) const;
    /// Nothing for None.
    static void ChangeMusic(MusicType type, bool immediate);

    /// What the level has to have for him, such as his parts. Overrides call the base first.
    virtual void TellNeeds(LevelNeeds& needs) const;

    // What happens to him. Overrides call the base first, unless there is a reason not to.

    /// He was hurt, and may have died of it. The attacker waits until the camera has seen him.
    virtual void OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result);
    /// Whether he shows the field himself in the monsters' turn. Asked once in each.
    virtual bool EnemyTurnCamera(BossElement& boss);
    /// The camera goes to where all of it can be seen, if the level says where that is.
    bool ShowField() const;
    virtual Routine MoveBoss(BossElement& boss, glm::ivec2 target, float speed);
    /// His end and that of the level, which has been claimed. It runs on that.
    virtual Routine DeathCoroutine(Ref<BossElement> boss);

    glm::ivec2 turnCameraCoords{0};  // none: the monsters' camera
    float turnCameraZoom = 0;
    glm::ivec2 bossCameraOffset{0};  // from his cell, after a hit
    float bossCameraZoom = 0;        // 0: as it is
    float bossDamageHold = 0;        // seconds; 0: no camera after a hit

    AnimationEffect phaseEffect;    // a hit has brought the next stage
    glm::ivec2 endCameraCoords{0};  // none: no camera
    float endCameraZoom = 0;
    float endCameraDuration = 0;  // seconds
    AnimationPair deathAnimation;
    float deathAnimationLength = -1;            // seconds; below 0 that of its clip
    float endWaitDuration = 0;                  // seconds
    std::optional<LoadSettings> endLoadScreen;  // none: as usual
    bool destroyBoss = true;                    // before that wait

    // The monsters that he calls.

    int spawnPlayerMinDistance = 3;  // in steps, from each hero
    std::vector<SpawnLimit> spawnLimits;
    AnimationEffect spawnAnimation;

protected:
    // For BossBehaviour.

    /// None, after it has said why, if he lacks something in this level.
    virtual std::shared_ptr<BaseBossContext> CreateContext(BossElement& boss) = 0;
    virtual Routine TakeTurn(Ref<BossElement> boss) = 0;
    /// None if he can't be made ready.
    std::shared_ptr<BaseBossContext> GetOrCreateBossContext(BossElement& boss);

    /// What the camera looks at when he is beaten. None: it stays where it is.
    virtual std::optional<glm::ivec2> EndCameraCoords(const BossElement& boss) const;
    virtual void OnDeathCleanUp(BossElement& boss);

    /// Calls so many, in the order of the list. In this order: OnBeforeSpawn, his effect up to its impact,
    /// OnSpawn, then for each monster its place and OnSpawnedElement.
    Routine Spawn(Ref<BossElement> boss, int spawnCount, std::vector<Ref<Tracked>> spawnElements);
    /// Finds the region where they may come.
    virtual void OnBeforeSpawn(BossElement& boss, BaseBossContext& context);
    virtual void OnSpawn(BossElement&, BaseBossContext&) {}
    /// Tried until one is good. The game's chance decides.
    virtual glm::ivec2 GetRandomSpawnCoords(BossElement& boss, BaseBossContext& context);
    virtual bool ValidateSpawnCell(BossElement& boss, BaseBossContext& context, Cell& cell,
                                   CellElement& original);
    virtual void OnSpawnedElement(BossElement&, BaseBossContext&, CellElement& /*spawned*/) {}

    /// None if there is none for this entry of a list.
    const SpawnLimit* FindSpawnLimit(const Tracked* entry) const;
    /// Puts a copy there, awake, and counts it.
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
