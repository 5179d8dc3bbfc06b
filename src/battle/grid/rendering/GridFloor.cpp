/*
 * Builds a list of tiles from the blueprint at the first draw, then draws it from back to front,
 * with one quad for each tile in view. The list is kept until OnGridChanged empties it, so changes
 * to the blueprint, the map or the tile names don't show before that.
 */
#include "battle/grid/rendering/GridFloor.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/rendering/WallLook.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"

namespace quib {

REGISTER_COMPONENT(GridFloor)

void GridFloor::LoadAhead() const {
    for (const char letter : WallLook::letters)
        if (!walls.empty()) Assets::Get<Sprite>(walls + letter + ".svg")->PrepareHitTest();
}

void GridFloor::Draw(DrawList& list) {
    if (!grid || !grid->blueprint) return;
    if (paved.empty()) Pave();
    int row = 0;
    for (const Tile& tile : paved) {
        // std::exchange returns the row of the tile before, so the sequence advances only where a
        // new row begins.
        if (std::exchange(row, tile.row) != tile.row)
            list.AdvanceSequence();  // tiles of the same row don't overlap
        if (tile.sprite) DrawTile(list, tile);
    }
}

void GridFloor::DrawTile(DrawList& list, const Tile& tile) const {
    const Transform& place = grid->Owner().transform;
    const glm::vec2 size = tile.sprite->Size(), from = tile.place - tile.sprite->Pivot() * size;
    // Three corners are enough: the fourth is the sum of both sides, as the transform keeps them
    // parallel.
    const glm::vec3 corner = place.ToWorld({from, 0});
    const glm::vec3 right = place.ToWorld({from.x + size.x, from.y, 0}) - corner;
    const glm::vec3 up = place.ToWorld({from.x, from.y + size.y, 0}) - corner;
    if (!list.Sees(corner + (right + up) / 2.0f, glm::length(right + up) / 2)) return;
    // Asks for the resolution at which the tile appears: a tile 2 wide that is 3 wide in the world
    // needs 150 pixels per unit where the list has 100.
    const SpriteImage* image = tile.sprite->Image(list.PixelsPerUnit() * glm::length(right) / size.x);
    if (!image) return;
    const glm::vec2 first = image->uv.min, last = image->uv.Max();
    constexpr uint32_t white = ~0u;
    list.AddQuad({image->texture, CurrentMaterial()}, {{corner, first, white},
                                                       {corner + right, {last.x, first.y}, white},
                                                       {corner + right + up, last, white},
                                                       {corner + up, {first.x, last.y}, white}});
}

void GridFloor::Pave() {
    const GridBlueprint& blueprint = *grid->blueprint;
    const glm::ivec2 size = blueprint.GridSize();
    const GridView view(size, grid->cellSize, grid->gridTilt);
    // Indexed by letter, so that each picture is looked up once. LetterAt must therefore return
    // nothing beyond 'z'.
    Ref<Sprite> sprites['z' + 1];
    for (int x = 0; x < size.x; ++x) {
        for (int y = 0; y < size.y; ++y) {
            const auto* configuration = blueprint.ConfigurationAt({x, y});
            if (configuration && !configuration->cellEnabled) continue;
            const char letter = LetterAt({x, y});
            Ref<Sprite>& sprite = sprites[int(letter)];
            if (!sprite) sprite = Assets::Get<Sprite>(tiles + letter + ".svg");
            paved.push_back({view.LocalPointForCell({x, y}), x - y, sprite});
        }
    }
    // A smaller x - y lies further back: (0, 2) has row -2 and comes before (1, 1) with row 0.
    std::ranges::stable_sort(paved, {}, &Tile::row);
}

char GridFloor::LetterAt(glm::ivec2 coords) const {
    // (0, 3) gives 21 % 17 = 4 and is worn; the next one in that column is 17 cells on.
    if (map.empty()) return (coords.x * 5 + coords.y * 7) % 17 == 4 ? 'b' : 'a';
    // The last line of the map is y = 0. With 5 lines, y = 5 gives row -1 and so a plain tile.
    const int row = int(map.size()) - 1 - coords.y;
    if (row < 0 || coords.x >= int(map[row].size())) return 'a';
    const char letter = map[row][coords.x];
    return 'a' <= letter && letter <= 'z' ? letter : 'a';
}

}  // namespace quib
