#pragma once

#include "battle/enemies/bosses/BossBehaviour.h"
#include "battle/grid/elements/MovingElement.h"
#include "core/math/Range.h"
#include "game/catalog/DialogueReference.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

struct CogwynPhase : BossPhase {
    enum class PatternSequence {
        MovePrepareThenAttackThenSpawn = 0,
        PrepareThenAttackMoveThenSpawn = 1,
        SpawnPrepareThenAttackMove = 2
    };
    BOOST_DESCRIBE_NESTED_ENUM(PatternSequence, MovePrepareThenAttackThenSpawn,
                               PrepareThenAttackMoveThenSpawn, SpawnPrepareThenAttackMove)

    int cubeSpawnCount = 0;            // presents per attack; at most `attackLanes`
    float explosiveSpawnFraction = 0;  // share of attacks with a ticking present: 0.5 is every second one
    PatternSequence sequence = PatternSequence::MovePrepareThenAttackThenSpawn;

    BOOST_DESCRIBE_CLASS(CogwynPhase, (BossPhase), (cubeSpawnCount, explosiveSpawnFraction, sequence), (), ())
};

class CogwynContext : public BaseBossContext {
public:
    /// What he did last.
    enum class Pattern { None = 0, Spawn = 1, Move = 2, Prepare = 3, Attack = 4 };
    Pattern currentPattern = Pattern::None;

    /// A present he is about to give.
    struct Lane {
        glm::ivec2 attackDirection;
        Ref<Cell> startCell;
        Ref<MovingElement> cubeTemplate;
        PushConfig pushConfig;
    };
    std::vector<Lane> currentLanes;
    float explosiveSpawnAccum = 0;  // at 1, the next attack has a ticking present
    bool firstCube = false;         // the first ticking present has been shown
};

/// He drives along the left and the top edge of the field and pushes presents across it: to the right from
/// the left edge, down from the top one. Pushing one back into him hurts him.
///
///                 MovePrepare-     PrepareThen-    SpawnPrepare-
///                 ThenAttack-      AttackMove-     ThenAttackMove
///     last step   ThenSpawn        ThenSpawn
///
///     Prepare     attack           attack, move    attack, move
///     Attack      spawn            spawn           spawn, prepare
///     others      move, prepare    prepare         spawn, prepare
class CogwynBossBehaviour : public BossBehaviour<CogwynPhase, CogwynContext> {
public:
    Routine MoveBoss(BossElement& boss, glm::ivec2 target, float speed) override;

    // Where his main cell can stop: up to `leftRange` cells above leftPosition on the left edge, and up to
    // `rightRange` cells to the right of rightPosition on the top one.
    glm::ivec2 leftPosition{0};
    int leftRange = 0;
    glm::ivec2 rightPosition{0};
    int rightRange = 0;

    Ref<MovingElement> regularCube;
    Ref<MovingElement> explodingCube;
    int attackLanes = 0;
    int firstLaneOffset = 0;  // from his leftmost cell to his right, as he faces the field
    PushConfig pushConfig;
    Range explodingLaneRange;  // lane of the ticking present
    Range explodingPushRange;  // how far it is pushed
    Ref<Object> attackMark;
    Color attackMarkColor;
    Color explodingMarkColor;
    AnimationEffect attackRight;
    AnimationEffect attackLeft;  // downwards, which is to the left on the screen

    Ref<SoundDef> soundIdle;  // this and moveIdle are loops
    Ref<SoundDef> moveIdle;
    Ref<SoundDef> moveStart;
    Ref<SoundDef> moveCorner;
    Ref<SoundDef> moveStop;

    DialogueReference firstCube;  // after the first ticking present
    float firstCubeZoom = 12;     // while the camera shows where that ends

protected:
    using Pattern = CogwynContext::Pattern;
    using Lane = CogwynContext::Lane;

    bool Initialize(BossElement& boss, CogwynContext& context) const override;
    Routine DoStep(Ref<BossElement> boss, std::shared_ptr<CogwynContext> context, CogwynPhase phase) override;
    void OnDeathCleanUp(BossElement& boss) override;

private:
    enum class Edge { Left, Top };
    /// The left edge if he is in the corner. `nullopt`, after logging an error, if he is on neither.
    std::optional<Edge> FindEdge(const BossElement& boss) const;

    Routine Move(Ref<BossElement> boss);
    Routine AlongTrack(Ref<BossElement> boss, glm::ivec2 target);
    Routine WithSounds(Ref<BossElement> boss, Routine way);

    void Prepare(BossElement& boss, CogwynContext& context, const CogwynPhase& phase) const;
    int DrawExplodingLane(CogwynContext& context, const CogwynPhase& phase) const;
    void MarkLane(BossElement& boss, const Lane& lane) const;

    Routine Attack(Ref<BossElement> boss, std::shared_ptr<CogwynContext> context);
    RoutineHandle Give(BossElement& boss, const Lane& lane) const;

    BOOST_DESCRIBE_CLASS(CogwynBossBehaviour, (BossBehaviour),
                         (leftPosition, leftRange, rightPosition, rightRange, regularCube, explodingCube,
                          attackLanes, firstLaneOffset, pushConfig, explodingLaneRange, explodingPushRange,
                          attackMark, attackMarkColor, explodingMarkColor, attackRight, attackLeft, soundIdle,
                          moveIdle, moveStart, moveCorner, moveStop, firstCube, firstCubeZoom),
                         (), ())
};

}  // namespace quib
