/*
 * Runs the fight one DoStep at a time: the pattern decides what the boss does himself, then his
 * regions act and count down a turn. The shared state is in VelloquetContext, whose regions match
 * the behaviour's by index. BuildMaze replaces the old walls with a new maze. A hit on the boss
 * resets pattern and regions through OnBossDamaged, so that the next step begins with a new maze.
 */
#include "battle/enemies/bosses/velloquet/VelloquetBossBehaviour.h"

#include "battle/enemies/bosses/velloquet/SpyBossElement.h"
#include "battle/enemies/bosses/velloquet/SpyBossTurretElement.h"
#include "battle/enemies/bosses/velloquet/SpyBossWallGroupElement.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/markers/RegionMarkerElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "core/routines/LimitAttempts.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_ASSET(VelloquetBossBehaviour)

void VelloquetBossBehaviour::ReportNeeds(LevelNeeds& needs) const {
    BaseBossBehaviour::ReportNeeds(needs);
    // A region without both markers would fall back to a default area in Initialize.
    for (const AttackRegion& region : regions)
        needs.Require(RegionMarkerElement::IsWhole(region.regionId),
                      "his region \"" + region.regionId + "\" lacks its Min or its Max");
    needs.Require(!Battle().AllOf<SpyBossTurretElement>().empty(), "there is no turret that can hit him");
}

bool VelloquetBossBehaviour::Initialize(BossElement&, VelloquetContext& context) const {
    std::vector<glm::ivec2> corners;
    for (const AttackRegion& region : regions) {
        const auto area =
            RegionMarkerElement::GetRegion(region.regionId, true).value_or(GridTraversal::Bounds{});
        // Added even if the markers are missing, since one index is used for both lists.
        context.regions.push_back({.area = area});
        corners.insert(corners.end(), {area.min, area.max});
    }
    if (!corners.empty()) context.mazeArea = GridTraversal::GetBounds(corners);
    return true;
}

Routine VelloquetBossBehaviour::DoStep(Ref<BossElement> boss, Context context, BossPhase phase) {
    // The new pattern is stored before each wait, so that a hit during the wait, which sets
    // Attack, isn't overwritten when the routine goes on.
    switch (context->currentPattern) {
        case Pattern::None:
            context->currentPattern = Pattern::AppearMaze;
            co_await AppearMaze(boss, context);
            break;
        case Pattern::AppearMaze:
            context->currentPattern = Pattern::Spawn;
            co_await Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
            break;
        case Pattern::Spawn:
        case Pattern::MazeSpawn:
        case Pattern::AttackSpawn:
            context->currentPattern = Pattern::PrepareAttack;
            co_await PrepareAttack(boss, context);
            break;
        case Pattern::PrepareAttack: context->currentPattern = Pattern::Attack; break;
        case Pattern::Attack:
            context->currentPattern = Pattern::MazeSpawn;
            co_await CreateMaze(boss, context);
            co_await Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
            break;
        case Pattern::Blocking: break;
    }
    AttackReactions reactions;
    co_await MarkAndAttackRegions(boss, context, &reactions);
    // Counts down in the same turn in which a phase began. With prepareTurns 1, a region is chosen
    // and marked in one turn, drops to 0 here, and is struck in the next.
    for (Region& region : context->regions)
        if (region.remainingTurns > 0) --region.remainingTurns;
    co_await AwaitIfAny(reactions.AttackerWaitCoroutine());   // a turret may shoot at him
    if (boss->WasDamagedThisRound()) EnemyTurnCamera(*boss);  // from him back to the field
}

Routine VelloquetBossBehaviour::AppearMaze(Ref<BossElement> boss, Context context) {
    co_await UntilImpact(BossActions::Perform(*boss, appear));
    if (boss->Animation()) boss->Animation()->ChangeIdle(normalIdle);
    co_await Wait::ForSeconds(secondsAppearMaze);
    BuildMaze(*boss, *context);
}

void VelloquetBossBehaviour::OnBossDamaged(BossElement& boss, const ElementAttack& attack,
                                           DamageResult result) {
    BossBehaviour::OnBossDamaged(boss, attack, result);
    const auto context = ContextOf(boss);
    if (!context) return;
    boss.marks.ClearMarks(MarkTag::Attack);
    if (boss.Animation()) boss.Animation()->ChangeIdle(normalIdle);
    // The next step goes on from Attack to MazeSpawn: a new maze and monsters instead of the
    // strike he prepared.
    context->currentPattern = Pattern::Attack;
    for (Region& region : context->regions) {
        region.phase = AttackRegionPhase::Idle;
        region.remainingTurns = 0;
    }
}

bool VelloquetBossBehaviour::EnemyTurnCamera(BossElement& boss) {
    constexpr float transition = 0.5f;  // seconds
    // Zero coordinates or a zoom that isn't positive switch this camera off, even if a region has
    // its own view.
    if (turnCameraCoords == glm::ivec2(0) || turnCameraZoom <= 0) return false;
    const auto context = ContextOf(boss);
    const AttackRegion* region = context ? FindRegionToShow(*context) : nullptr;
    return BossActions::MoveCamera(region ? region->cameraCoords : turnCameraCoords,
                                   region ? region->cameraZoom : turnCameraZoom, transition) != nullptr;
}

// The maze.

Routine VelloquetBossBehaviour::CreateMaze(Ref<BossElement> boss, Context context) {
    co_await UntilImpact(BossActions::Perform(*boss, mazeCreate));
    co_await Wait::ForSeconds(secondsMazeCreate);
    BuildMaze(*boss, *context);
}

static bool IsHero(const Cell& cell) {
    auto isThere = [&](const MovingElement* hero) { return hero && hero->MainCell() == &cell; };
    return isThere(Battle().QuibPlayer()) || isThere(Battle().ZendriPlayer());
}

void VelloquetBossBehaviour::BuildMaze(BossElement& boss, VelloquetContext& context) const {
    if (!boss.MainCell()) return;
    // Announced first, so that the wall groups have swapped their walls before the maze is laid
    // around them.
    if (auto* spy = dynamic_cast<SpyBossElement*>(&boss)) spy->OnRecreateMaze();
    // The list is emptied before the walls go, so nothing that happens on their removal can change
    // it during the loop.
    for (const Ref<CellElement>& wall : std::exchange(context.mazeWalls, {}))
        if (wall) SpyBossWallGroupElement::Remove(*wall, boss);
    // FindMaze may settle for a maze with a wall on a hero, so the last argument leaves out such
    // cells, and those the wall can't stand on. Monsters spawned later are added to this same
    // list.
    context.mazeWalls = MazeGenerator::Build(
        *boss.CurrentGrid(), context.mazeArea.min, FindMaze(boss, context), mazeElements, &boss,
        [](Cell& cell, CellElement& wall) { return !IsHero(cell) && wall.CanTraverseCell(cell); });
}

/// If possible, a maze without walls where the heroes stand. After `maxAttempts` the last one will do.
Maze VelloquetBossBehaviour::FindMaze(const BossElement& boss, const VelloquetContext& context) const {
    constexpr int maxAttempts = 20;
    const auto [min, max] = context.mazeArea;
    Maze found;
    auto isFree = [&](const MovingElement* hero) {
        // The maze counts from its own corner: with min (2, 1), a hero at (4, 3) is looked up at
        // (2, 2). A hero who is off the field rules out no maze.
        return !hero || !hero->MainCell() || found.At(hero->MainCell()->coords - min) == MazeCell::Open;
    };
    try {
        for ([[maybe_unused]] int attempt :
             LimitAttempts::To(maxAttempts, "finding maze that does not overlap player")) {
            // Both ends belong to the area, hence the 1: columns 2 to 8 make a maze 7 wide.
            found = MazeGenerator::Run(max - min + glm::ivec2(1), maze);
            if (isFree(Battle().QuibPlayer()) && isFree(Battle().ZendriPlayer())) break;
        }
    } catch (...) {
        // An exception doesn't stop the turn: the last maze found is used, or a default one if
        // none was made yet.
        LogCurrentException(&boss, "Maze");
    }
    return found;
}

/// Elements without hitpoints are removed with the maze.
void VelloquetBossBehaviour::OnSpawnedElement(BossElement& boss, BaseBossContext& context,
                                              CellElement& spawned) {
    BossBehaviour::OnSpawnedElement(boss, context, spawned);
    if (!spawned.Hitpoints()) ContextOf(boss)->mazeWalls.push_back(&spawned);
}

}  // namespace quib
