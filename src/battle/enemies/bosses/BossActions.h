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

/// Functions that the behaviours of bosses need all the time.
namespace BossActions {

/// On his clips, if he has any. Let the action have its consequence at the impact:
///
///     co_await UntilImpact(Perform(*boss, attack));
EffectTiming Perform(BossElement& boss, Effect& effect);

/// How hard a blow is, and of which kind.
struct Blow {
    int damage = 0;
    DamageType damageType = DamageType::Regular;
};

/// Paints the cells that he will hit, as strong as the blow. What the marks themselves say of its kind is for
/// those who look for a special one.
enum class Holes { Skip, Mark };
void MarkCells(BossElement& boss, std::span<Cell* const> cells, const Blow& blow, Holes holes = Holes::Skip,
               DamageType shownType = DamageType::Regular);

/// Hits all that is in the cell. He can wait for what comes of it.
void StrikeCell(BossElement& boss, Cell& cell, const Blow& blow, Ref<AttackReactions> reactions = {});
/// The same after a while, with an effect in the cell that hits at its impact. That is one of the behaviour's
/// fields: it has to be there still.
Routine StrikeCellLater(Ref<BossElement> boss, Ref<Cell> cell, float delay, Effect* effect, Blow blow);

/// Cells in rings around a center: the nearest first, and those with the same distance together, in the order
/// in which they came. Such a wave goes on when the turn is over:
///
///     for (const auto& ring : Rings(cells, center)) {
///         for (Cell* cell : ring)
///             boss->Start(StrikeCellLater(boss, cell, cellStagger.Random(), &cellEffect, blow));
///         co_await Wait::ForSeconds(distanceStagger.Random());
///     }
std::vector<std::vector<Ref<Cell>>> Rings(std::span<Cell* const> cells, glm::ivec2 center);

/// Over the ground of a cell, also of one that isn't there. A zoom of 0 leaves it as it is. None without a
/// camera.
std::shared_ptr<CameraMovement> MoveCamera(glm::ivec2 coords, float zoom, float seconds);
/// Shows the whole field, as when the heroes plan. None without a camera.
std::shared_ptr<CameraMovement> ShowField();

}  // namespace BossActions

}  // namespace quib
