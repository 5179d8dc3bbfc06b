/*
 * Runs a boss who travels between two edges of the field and pushes presents across it. Prepare
 * chooses lanes from the edge he stands on, marks them and stores them in the context; Attack
 * takes them out again and launches one present per lane. He must therefore not move between the
 * two, and DoStep places the moves before Prepare or after Attack. Sounds follow the same pairing:
 * the idle loop pauses for each drive and resumes after it.
 */
#include "battle/enemies/bosses/cogwyn/CogwynBossBehaviour.h"

#include <algorithm>
#include <cmath>

#include "battle/enemies/bosses/BossActions.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/objects/ObjectExtensions.h"
#include "core/routines/Waiter.h"
#include "engine/basics/Random.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "game/flow/DialoguePlayer.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_ASSET(CogwynBossBehaviour)

bool CogwynBossBehaviour::Initialize(BossElement& boss, CogwynContext&) const {
    // Only a warning: Prepare caps the count at attackLanes, so such a phase still runs with fewer
    // presents.
    for (const CogwynPhase& phase : phases)
        if (phase.cubeSpawnCount > attackLanes)
            LogWarning("Cogwyn Boss: Spawn count cannot be bigger than available lanes ({0} > {1})",
                       phase.cubeSpawnCount, attackLanes);
    Sound::Play(boss, soundIdle.Get());
    return true;
}

Routine CogwynBossBehaviour::DoStep(Ref<BossElement> boss, std::shared_ptr<CogwynContext> context,
                                    CogwynPhase phase) {
    using enum CogwynPhase::PatternSequence;
    const Pattern last = context->currentPattern;
    if (last == Pattern::Prepare) {
        context->currentPattern = Pattern::Attack;
        co_await Attack(boss, context);
        // The lanes start at the edge he is leaving, so he drives off only after the attack. In
        // the remaining sequence he moves just before he prepares.
        if (phase.sequence != MovePrepareThenAttackThenSpawn) co_await AwaitIfAny(Move(boss));
    } else if (last == Pattern::Attack && phase.sequence != SpawnPrepareThenAttackMove) {
        context->currentPattern = Pattern::Spawn;
        co_await Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
    } else {
        // His first step also lands here, since the pattern starts as None.
        context->currentPattern = Pattern::Prepare;
        if (phase.sequence == MovePrepareThenAttackThenSpawn) co_await AwaitIfAny(Move(boss));
        if (phase.sequence == SpawnPrepareThenAttackMove)
            co_await Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
        // He may have left the grid while moving or spawning, and FindEdge needs his cell.
        if (boss->MainCell()) Prepare(*boss, *context, phase);
    }
}

void CogwynBossBehaviour::OnDeathCleanUp(BossElement& boss) {
    BossBehaviour::OnDeathCleanUp(boss);
    Sound::Stop(boss, soundIdle.Get());
}

// His track.

std::optional<CogwynBossBehaviour::Edge> CogwynBossBehaviour::FindEdge(const BossElement& boss) const {
    const glm::ivec2 coords = boss.MainCell()->coords;
    // Tested first, so the corner counts as left: with leftPosition (0, 3) and rightPosition (4,
    // 8), the cell (0, 8) meets both conditions.
    if (coords.x == leftPosition.x) return Edge::Left;
    if (coords.y == rightPosition.y) return Edge::Top;
    LogError("Cogwyn Boss: Position at ({0}, {1}) not on lanes with x = {2} or y = {3}", coords.x, coords.y,
             leftPosition.x, rightPosition.y);
    return {};
}

/// Drives to the other edge.
Routine CogwynBossBehaviour::Move(Ref<BossElement> boss) {
    if (!boss->MainCell()) co_return;
    const auto edge = FindEdge(*boss);
    if (!edge) co_return;
    Random& random = World::Current().random;
    // The + 1 makes the farthest stop possible too: a rightRange of 2 allows rightPosition and the
    // two cells to its right.
    const glm::ivec2 target = edge == Edge::Left
                                  ? rightPosition + glm::ivec2(random.Range(0, rightRange + 1), 0)
                                  : leftPosition + glm::ivec2(0, random.Range(0, leftRange + 1));
    if (boss->Animation()) boss->Animation()->ChangeIdle(AnimationType::MoveIdle);
    co_await WithSounds(boss, AlongTrack(boss, target));
    if (boss->Animation()) boss->Animation()->ResetIdle();
}

Routine CogwynBossBehaviour::AlongTrack(Ref<BossElement> boss, glm::ivec2 target) {
    // The corner shares its x with the left edge and its y with the top one, so both legs are
    // straight whichever way he goes.
    co_await AwaitIfAny(boss->MoveTo({leftPosition.x, rightPosition.y}));
    if (!boss->MainCell()) co_return;
    Sound::Play(*boss, moveCorner.Get());
    co_await AwaitIfAny(boss->MoveTo(target));
}

Routine CogwynBossBehaviour::MoveBoss(BossElement& boss, glm::ivec2 target, float speed) {
    // Moves ordered from outside DoStep get the same sounds as his own.
    return WithSounds(&boss, BossBehaviour::MoveBoss(boss, target, speed));
}

namespace {

/// The sound of his wheels. It stops even if the level ends on his way.
class Rattling {
public:
    Rattling(BossElement& boss, SoundDef* sound) : boss(&boss), sound(sound) { Sound::Play(boss, sound); }
    Rattling(const Rattling&) = delete;
    // Runs as well when the coroutine is destroyed in the middle of its wait, because that
    // destroys its locals. The boss may be gone by then, hence the check.
    ~Rattling() {
        if (boss) Sound::Stop(*boss, sound.Get());
    }

private:
    const Ref<BossElement> boss;
    const Ref<SoundDef> sound;
};

}  // namespace

Routine CogwynBossBehaviour::WithSounds(Ref<BossElement> boss, Routine way) {
    Sound::Stop(*boss, soundIdle.Get());
    Sound::Play(*boss, moveStart.Get());
    {
        // The block ends the rattling before the stopping sound and the idle loop begin.
        const Rattling rattling(*boss, moveIdle.Get());
        co_await AwaitIfAny(std::move(way));
    }
    Sound::Play(*boss, moveStop.Get());
    Sound::Play(*boss, soundIdle.Get());
}

// Choosing who gets a present.

/// -1 if no present ticks this time.
int CogwynBossBehaviour::DrawExplodingLane(CogwynContext& context, const CogwynPhase& phase) const {
    // Carries the remainder over from attack to attack. With a fraction of 0.75 the sum goes 0.75,
    // 1.5, 1.25, 1: no ticking present the first time, then one in each of the next three, and 0
    // is left.
    context.explosiveSpawnAccum += phase.explosiveSpawnFraction;
    if (context.explosiveSpawnAccum < 1) return -1;
    context.explosiveSpawnAccum -= 1;
    return int(std::nearbyint(explodingLaneRange.Random()));
}

void CogwynBossBehaviour::Prepare(BossElement& boss, CogwynContext& context, const CogwynPhase& phase) const {
    const auto edge = FindEdge(boss);
    const int count = std::min(phase.cubeSpawnCount, attackLanes);
    // Leaves before the draw, so a turn without presents doesn't add to the explosive share.
    if (!edge || count <= 0) return;
    const glm::ivec2 ahead = edge == Edge::Left ? GridTraversal::Right : GridTraversal::Down;
    const glm::ivec2 nextLane = edge == Edge::Left ? GridTraversal::Down : GridTraversal::Left;
    boss.SetDirection(ahead);
    std::vector<Cell*> cells;
    for (const Ref<Cell>& cell : boss.AllCells())
        cells.push_back(cell.Get());
    const glm::ivec2 anchor = GridTraversal::FindAnchorInDirection(cells, ahead)->coords;

    const int explodingLane = DrawExplodingLane(context, phase);
    const Range chance{0, 1};
    // How many lanes may be left out by chance. With 5 lanes and 3 presents that is 2, and each
    // draw skips with a chance of 40 percent. Once both skips are used, the remaining lanes are no
    // longer drawn for, so the count isn't missed through bad luck. The ticking lane is exempt
    // from the draw.
    int skips = attackLanes - count;
    for (int i = 0, placed = 0; i < attackLanes && placed < count; ++i) {
        const bool explodes = i == explodingLane;
        if (!explodes && skips > 0 && chance.Random() > float(count) / float(attackLanes)) {
            --skips;
            continue;
        }
        // Lanes are counted sideways from the anchor. On the top edge, with the anchor at (4, 8)
        // and an offset of -1, lanes 0, 1 and 2 start at x = 5, 4 and 3. A start outside the grid
        // gives no present.
        Cell* start = boss.CurrentGrid()->TryCellAt(anchor + (i + firstLaneOffset) * nextLane);
        if (!start) continue;
        Lane lane{ahead, start, explodes ? explodingCube : regularCube, pushConfig};
        // Changes only this lane's copy; regular presents keep the configured distance.
        if (explodes) lane.pushConfig.distance = int(std::nearbyint(explodingPushRange.Random()));
        MarkLane(boss, lane);
        context.currentLanes.push_back(lane);
        ++placed;
    }
    if (boss.Animation()) boss.Animation()->ChangeIdle(AnimationType::AttackIdle);
}

void CogwynBossBehaviour::MarkLane(BossElement& boss, const Lane& lane) const {
    if (!attackMark || !lane.cubeTemplate) return;
    const Color color = lane.cubeTemplate == explodingCube ? explodingMarkColor : attackMarkColor;
    // Starts at 1 because the present itself appears in the start cell. A distance of 3 marks up
    // to three cells, fewer if the grid ends or something blocks the present.
    for (int step = 1; step <= lane.pushConfig.distance; ++step) {
        Cell* cell = boss.CurrentGrid()->TryCellAt(lane.startCell->coords + step * lane.attackDirection);
        if (!cell || lane.cubeTemplate->IsBlockedByCell(*cell, Blocking::MassiveAttack, DamageType::Regular,
                                                        CellElement::DisabledCells::Check))
            return;
        boss.marks.MarkCellWithDisabled(
            *cell, {*attackMark, MarkTag::Attack, color, DamageType::Regular, lane.attackDirection});
    }
}

// Giving.

Routine CogwynBossBehaviour::Attack(Ref<BossElement> boss, std::shared_ptr<CogwynContext> context) {
    if (boss->Animation()) boss->Animation()->ResetIdle();
    // Empties the context's list for the next Prepare, and keeps the lanes here for the waits that
    // follow.
    const std::vector<Lane> lanes = std::exchange(context->currentLanes, {});
    if (lanes.empty()) co_return;
    // One Prepare gives all its lanes the same direction, so the first speaks for the rest.
    const bool isToTheRight = lanes.front().attackDirection == GridTraversal::Right;
    const EffectTiming timing = BossActions::Perform(*boss, isToTheRight ? attackRight : attackLeft);
    co_await UntilImpact(timing);
    if (!boss->MainCell()) co_return;

    std::vector<RoutineHandle> pushes;
    bool isFirstCube = false;
    for (const Lane& lane : lanes) {
        if (!lane.cubeTemplate) continue;
        // The pushes start one right after the other and are waited for together below, so the
        // presents slide at the same time.
        pushes.push_back(Give(*boss, lane));
        // The exchange is reached only for a ticking present, so regular ones don't use up the
        // first showing.
        if (lane.cubeTemplate != explodingCube || std::exchange(context->firstCube, true)) continue;
        constexpr float transition = 1;  // seconds
        // Aims at the end of the full push: from (2, 5) to the right with a distance of 4, that is
        // (6, 5).
        BossActions::MoveCamera(lane.startCell->coords + lane.pushConfig.distance * lane.attackDirection,
                                firstCubeZoom, transition);
        isFirstCube = true;
    }
    co_await Waiter::ForAllEnumerator(std::move(pushes));
    // The marks stay until the last present has come to rest.
    boss->marks.ClearMarks(MarkTag::Attack);
    if (isFirstCube) {
        co_await AwaitIfAny(PlayDialogue(firstCube, DialoguePlayer::Skip::Allowed));
        EnemyTurnCamera(*boss);  // back to the whole field: the heroes plan now
    }
    if (timing.lead > 0 && timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

/// If somebody or something stands in its way at the edge, it doesn't stay behind beside the field.
static Routine PushOntoField(Ref<MovingElement> cube, Ref<CellElement> boss, CogwynContext::Lane lane) {
    co_await ElementPushing::Push(cube, boss, lane.pushConfig, lane.attackDirection);
    // The push may have destroyed the present, so it is checked first. One that is still in its
    // start cell never got onto the field.
    if (cube && cube->MainCell() == lane.startCell) DestroyWithWarning(cube->Owner());
}

/// Runs on the LevelRun, so the present keeps sliding whatever happens to him.
RoutineHandle CogwynBossBehaviour::Give(BossElement& boss, const Lane& lane) const {
    MovingElement& cube = boss.CurrentGrid()->InstantiateElement(*lane.cubeTemplate, lane.startCell->coords);
    lane.startCell->AddElement(cube);
    // The routine gets references to both elements and its own copy of the lane, because it can
    // outlive Attack and the list there.
    return Battleground::Current().Run()->Start(PushOntoField(&cube, &boss, lane));
}

}  // namespace quib
