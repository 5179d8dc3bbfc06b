/*
 * Chooses one of three wall pictures, once, from the wall's coordinates and the walls beside it.
 * The start of the file name comes from the GridFloor on the same grid; without it, the renderer
 * keeps the picture it has.
 */
#include "battle/grid/rendering/WallLook.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/rendering/GridFloor.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

REGISTER_COMPONENT(WallLook)

static bool HasWall(const Cell* cell) {
    // Null counts as no wall, so Letter needn't check the cells it asks for.
    return cell && std::ranges::any_of(cell->Elements(), [](const Ref<CellElement>& element) {
               return element && element->Get<WallLook>();
           });
}

/// In the first frame, since only then are all the other walls in place.
void WallLook::OnFirstFrame() {
    const Grid* grid = Element() ? Element()->CurrentGrid() : nullptr;
    const auto* floor = grid ? grid->Get<GridFloor>() : nullptr;
    auto* picture = Owner().GetInChildren<SpriteRenderer>();
    if (!floor || floor->walls.empty() || !picture) return;
    picture->sprite = Assets::Get<Sprite>(floor->walls + Letter() + ".svg");
}

char WallLook::Letter() const {
    const glm::ivec2 place = Element()->MainCell()->coords;
    const Grid& grid = *Element()->CurrentGrid();
    int neighbours = 0;
    for (const glm::ivec2 side :
         {GridTraversal::Up, GridTraversal::Down, GridTraversal::Left, GridTraversal::Right})
        neighbours += HasWall(grid.TryCellAt(place + side));
    const int number = place.x * 3 + place.y * 5;
    // At (1, 0) the number is 3: with one neighbour that makes 'c', with two 'a'. At (1, 2) it is
    // 13, which makes 'b' either way.
    if (neighbours < 2 && number % 3 == 0) return 'c';
    return number % 4 == 1 || neighbours == 0 ? 'b' : 'a';
}

}  // namespace quib
