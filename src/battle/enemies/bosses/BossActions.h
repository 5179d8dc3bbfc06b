#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <span>
#include <vector>

#include "battle/grid/attacks/AttackReactions.h"
#include "battle/grid/attacks/DamageType.h"
#include "core/math/Range.h"
#include "engine/routines/Routine.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

class BossElement;
class CameraMovement;
class Cell;

/// Helpers for the behaviours of bosses.
namespace BossActions {

/// Plays an effect on his figure, if he has one. Wait for the impact before you apply the consequences:
///
///     co_await UntilImpact(Perform(*boss, attack));
EffectTiming Perform(BossElement& boss, Effect& effect);

struct Blow {
    int damage = 0;
    DamageType damageType = DamageType::Regular;
};

/// Marks the cells he will hit, coloured by the strength of the blow. `shownType` is the damage type stored
/// in the marks, for elements that only react to certain types.
enum class Holes { Skip, Mark };
void MarkCells(BossElement& boss, std::span<Cell* const> cells, const Blow& blow, Holes holes = Holes::Skip,
               DamageType shownType = DamageType::Regular);

/// Hits everything in the cell. `reactions` collects what he can wait for.
void StrikeCell(BossElement& boss, Cell& cell, const Blow& blow, Ref<AttackReactions> reactions = {});
/// Plays an effect in the cell after `delay`, and strikes at its impact. `effect` must outlive the routine,
/// as the fields of a behaviour do.
Routine StrikeCellLater(Ref<BossElement> boss, Ref<Cell> cell, float delay, Effect* effect, Blow blow);

/// Groups cells into rings around a center, the nearest first. Within a ring they keep their order. A shock
/// wave made of them continues after the turn is over:
///
///     for (const auto& ring : Rings(cells, center)) {
///         for (Cell* cell : ring)
///             boss->Start(StrikeCellLater(boss, cell, cellStagger.Random(), &cellEffect, blow));
///         co_await Wait::ForSeconds(distanceStagger.Random());
///     }
std::vector<std::vector<Ref<Cell>>> Rings(std::span<Cell* const> cells, glm::ivec2 center);

/// Centers the camera on a cell, even one that doesn't exist. Zoom 0 keeps the current one. Null without a
/// camera.
std::shared_ptr<CameraMovement> MoveCamera(glm::ivec2 coords, float zoom, float seconds);
/// Shows the whole field, as in the planning phase. Null without a camera.
std::shared_ptr<CameraMovement> ShowField();

}  // namespace BossActions

}  // namespace quib
