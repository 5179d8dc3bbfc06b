/*
 * Answers the battle's signal that monsters should be seen with one camera movement that frames
 * them together with the heroes. ShowEnemies drops elements without a cell, and FindGroups assigns
 * the rest to the heroes. The cells of these groups give the centre, while the number of monsters
 * sets zoom and duration. Their figures go along to the camera, which may stay farther away to
 * keep them clear. If no monster qualifies, the camera is left as it is.
 */
#include "battle/flow/camera/EnemyTurnCamera.h"

#include <algorithm>
#include <glm/common.hpp>

#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/camera/PointsOfInterest.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/field/GridTraversal.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(EnemyTurnCamera)

namespace {

using GridTraversal::ManhattanDistance;

struct EnemyAndDistance {
    glm::ivec2 moveTarget;  // the cell to show
    int distance;           // from the hero
    Rect figure;            // in that cell
};

/// A hero, and the monsters to show with him.
struct Group {
    const PlayerElement* hero = nullptr;
    std::vector<EnemyAndDistance> enemies{};

    template <class Place>
    int DistanceTo(const Place& place) const {
        return ManhattanDistance(*hero, place);
    }

    /// Sorts the monsters by distance, and only keeps the nearest.
    void Insert(const EnemyAndDistance& enemy) {
        // Equal distances go behind those already there: a new 5 among 2, 5, 7 lands between 5 and
        // 7.
        enemies.insert(std::ranges::upper_bound(enemies, enemy.distance, {}, &EnemyAndDistance::distance),
                       enemy);
        // The ninth monster pushes out the farthest, which may be the new one itself.
        if (enemies.size() > EnemyTurnCamera::CameraMonsterMaxCount) enemies.pop_back();
    }
};

template <class Place>
Group& Nearer(std::vector<Group>& groups, const Place& place) {
    // Needs at least one group, which FindGroups ensures by returning early. A tie goes to the
    // first hero.
    return *std::ranges::min_element(groups, {}, [&](const Group& group) { return group.DistanceTo(place); });
}

void AddAttacker(std::vector<Group>& groups, const CellElement& enemy) {
    auto target = std::ranges::find(groups, enemy.TargetPlayer(), &Group::hero);
    const bool isMeant = target != groups.end() && target != groups.begin();
    Group& group = isMeant ? *target : Nearer(groups, enemy);
    const int distance = group.DistanceTo(enemy);
    if (distance <= EnemyTurnCamera::CameraMonsterMaxDistance)
        group.enemies.push_back({enemy.MainCell()->coords, distance, FigureOf(enemy)});
}

// Judges a mover by the cell it is heading for, not by where it stands, so that the view still
// fits when it arrives.
void AddMover(std::vector<Group>& groups, const CellElement& enemy) {
    const glm::ivec2 target = enemy.MovementTargetCoords();
    Group& group = Nearer(groups, target);
    const int distance = group.DistanceTo(target);
    const Rect figure = FigureAt(GroundOf(enemy.CurrentGrid()->WorldPointForCell(target)));
    if (distance <= EnemyTurnCamera::CameraMonsterMaxDistance) group.Insert({target, distance, figure});
}

/// Minions only count if there are no other monsters.
std::vector<Group> GroupEnemies(std::vector<Group> groups, std::vector<Ref<CellElement>> enemies) {
    // A single attacker decides for the whole turn: the loop below then passes over monsters that
    // merely move.
    const bool isAttack =
        std::ranges::any_of(enemies, [](const Ref<CellElement>& enemy) { return enemy->WillAttackPlayer(); });
    auto isMinion = [](const Ref<CellElement>& enemy) { return enemy->Is(ElementKind::Minion); };
    if (!std::ranges::all_of(enemies, isMinion)) std::erase_if(enemies, isMinion);
    for (const Ref<CellElement>& enemy : enemies) {
        if (isAttack && enemy->WillAttackPlayer()) AddAttacker(groups, *enemy);
        if (!isAttack && enemy->WillMove()) AddMover(groups, *enemy);
    }
    return groups;
}

/// If the heroes are far apart, only shows the one whom more monsters approach.
std::vector<Group> FindGroups(const HeroPair& heroes, std::vector<Ref<CellElement>> enemies) {
    std::vector<Group> groups;
    // Heroes without a cell are left out, because ShowEnemies dereferences it.
    for (const Ref<PlayerElement>& hero : heroes.All())
        if (hero && hero->MainCell() && groups.size() < 2) groups.push_back({hero.Get()});
    if (groups.empty()) return {};
    const bool areSeparated = groups.size() == 2 && groups[0].DistanceTo(*groups[1].hero) >
                                                        EnemyTurnCamera::CameraPlayerSeparationDistance;
    // Monsters are shared out before a hero is dropped, since their numbers decide who stays, and
    // those of the dropped hero go with him.
    groups = GroupEnemies(std::move(groups), std::move(enemies));
    // With 2 monsters against 3 the first hero goes; with equal numbers the second does.
    if (areSeparated)
        groups.erase(groups.begin() + (groups[1].enemies.size() > groups[0].enemies.size() ? 0 : 1));
    return groups;
}

// Must not get an empty list, as it divides by the number of points.
glm::vec2 Mean(const std::vector<glm::vec2>& points) {
    glm::vec2 sum{0};
    for (const glm::vec2 point : points)
        sum += point;
    return sum / float(points.size());
}

}  // namespace

void EnemyTurnCamera::OnEnabled() {
    WhileEnabled(Battleground::Current().OnEnemiesShouldBeSeen, &EnemyTurnCamera::ShowEnemies);
}

void EnemyTurnCamera::ShowEnemies(std::vector<Ref<CellElement>> elements) {
    const Battleground& battle = Battleground::Current();
    const Grid* grid = battle.CurrentGrid();
    auto* camera = Get<CameraMovementManagerXZ>();
    // The cells are dereferenced later on, so elements without one have to go first.
    std::erase_if(elements, [](const Ref<CellElement>& element) { return !element || !element->MainCell(); });
    if (!grid || !camera) return;
    std::vector<glm::vec2> heroes, enemies;
    std::vector<Rect> figures;
    for (const Group& group : FindGroups(battle.heroes, std::move(elements))) {
        heroes.emplace_back(grid->LocalPointForCell(*group.hero->MainCell()));
        figures.push_back(FigureOf(*group.hero));
        for (const EnemyAndDistance& enemy : group.enemies) {
            enemies.emplace_back(grid->LocalPointForCell(enemy.moveTarget));
            figures.push_back(enemy.figure);
        }
    }
    // This also keeps Mean from empty lists: a monster here implies a hero, since it came from his
    // group.
    if (enemies.empty()) return;
    const auto count = float(enemies.size());
    const glm::vec2 center = glm::mix(Mean(heroes), Mean(enemies), CameraPlayerVsMonsterWeight);
    // Three monsters add 1 + 0.3 to the player's zoom, so a larger crowd gets a wider view.
    float zoom = camera->defaultPlayerZoom + CameraZoomBaseOffset + CameraZoomPerMonster * count;
    if (grid->blueprint && grid->blueprint->enemyTurnMinimalZoom)
        zoom = std::max(zoom, grid->blueprint->enemyTurnMinimalZoomValue);
    // The centre lies in the grid's own x and y, but the camera moves over x and z of the world.
    const glm::vec3 place = grid->Owner().transform.ToWorld(glm::vec3(center, 0));
    // At a staggering of 0.05 seconds, two monsters would give 0.1, which is raised to 0.2.
    const float duration = std::max(battle.monsterMoveStaggering * count, CameraMinDuration);
    camera->MoveAmong(figures, std::make_shared<CameraMovement>(glm::vec2(place.x, place.z), zoom, duration));
}

}  // namespace quib
