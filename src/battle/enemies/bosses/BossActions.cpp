/*
 * Shows and carries out a boss's blows: it plays effects, marks cells, strikes what stands in them
 * and moves the camera. A delayed strike waits, plays its effect in the cell and ends in the same
 * StrikeCell as a direct one. Nothing is stored here; the marks live in the boss.
 */
#include "battle/enemies/bosses/BossActions.h"

#include <map>

#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"

namespace quib::BossActions {

EffectTiming Perform(BossElement& boss, Effect& effect) {
    Component& shown = boss.Animation() ? static_cast<Component&>(*boss.Animation()) : boss;
    return Dovarozuv::Perform(effect, shown);
}

/// Opacity of a mark: faint over holes, where nobody stands, and invisible beyond the edge of the field.
static float Strength(const Cell& cell) {
    auto hasFloor = [&](glm::ivec2 way) {
        const Cell* next = cell.HomeGrid().TryCellAt(cell.coords + way);
        return next && next->enabled;
    };
    // A disabled cell is a hole if it has floor on both sides in its row or its column. With floor
    // on two adjacent sides only, it counts as beyond the edge and gets 0.
    const bool isHole = (hasFloor({-1, 0}) && hasFloor({1, 0})) || (hasFloor({0, -1}) && hasFloor({0, 1}));
    return cell.enabled ? 1 : isHole ? 0.25f : 0;
}

void MarkCells(BossElement& boss, std::span<Cell* const> cells, const Blow& blow, Holes holes,
               DamageType shownType) {
    if (!boss.CurrentGrid()) return;
    // The look follows the blow's real damage type, while the mark stores `shownType`; the two may
    // differ.
    const AttackMark* look =
        AbstractCellEffect::AttackMarkForDamage(*boss.CurrentGrid(), blow.damage, blow.damageType);
    if (!look || !look->mark) return;
    for (Cell* cell : cells)
        if (cell->enabled || holes == Holes::Mark)
            boss.marks.MarkCellWithDisabled(
                *cell, {*look->mark, MarkTag::Attack, look->color.WithA(Strength(*cell) * look->color.a),
                        shownType});
}

void StrikeCell(BossElement& boss, Cell& cell, const Blow& blow, Ref<AttackReactions> reactions) {
    // Goes through a copy, since a blow can change the cell's list, and checks each reference
    // because an earlier blow may have removed a later element.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(cell.Elements()))
        if (element)
            element->ReceiveAttack({.damage = blow.damage,
                                    .damageType = blow.damageType,
                                    .origin = &boss,
                                    .attacker = &boss,
                                    .waitOnCoroutines = reactions});
}

Routine StrikeCellLater(Ref<BossElement> boss, Ref<Cell> cell, float delay, Effect* effect, Blow blow) {
    if (delay > 0) co_await Wait::ForSeconds(delay);
    co_await UntilImpact(Dovarozuv::Perform(*effect, EffectTarget::From(*boss, cell->coords)));
    StrikeCell(*boss, *cell, blow);
}

std::vector<std::vector<Ref<Cell>>> Rings(std::span<Cell* const> cells, glm::ivec2 center) {
    // The map sorts by distance. Cells at distances 3, 1 and 3 give two rings, of one and two
    // cells; a distance without cells gets no empty ring, so an index isn't a distance.
    std::map<int, std::vector<Ref<Cell>>> byDistance;
    for (Cell* cell : cells)
        byDistance[GridTraversal::ManhattanDistance(cell->coords, center)].push_back(cell);
    std::vector<std::vector<Ref<Cell>>> rings;
    for (auto& [distance, ring] : byDistance)
        rings.push_back(std::move(ring));
    return rings;
}

std::shared_ptr<CameraMovement> MoveCamera(glm::ivec2 coords, float zoom, float seconds) {
    CameraMovementManagerXZ* camera = CameraMovementManagerXZ::Instance();
    const Grid* grid = Battle().CurrentGrid();
    if (!camera || !grid) return {};
    const glm::vec3 point = grid->WorldPointForCell(coords);
    return camera->MoveNear({{point.x, point.z}, zoom > 0 ? zoom : camera->Size()}, {.duration = seconds});
}

std::shared_ptr<CameraMovement> ShowField() {
    CameraMovementManagerXZ* camera = CameraMovementManagerXZ::Instance();
    return camera ? camera->ShowField() : nullptr;
}

}  // namespace quib::BossActions
