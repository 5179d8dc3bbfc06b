#include "battle/grid/rendering/GridFloor.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

REGISTER_COMPONENT(GridFloor)

void GridFloor::OnEnabled() {
    if (!grid || !grid->blueprint) return;
    const GridBlueprint& blueprint = *grid->blueprint;
    const glm::ivec2 size = blueprint.GridSize();
    const GridView view(size, grid->cellSize, grid->gridTilt);
    paved = &Object::Create("Floor", &Owner());
    for (int x = 0; x < size.x; ++x) {
        for (int y = 0; y < size.y; ++y) {
            const auto* configuration = blueprint.ConfigurationAt({x, y});
            if (configuration && !configuration->cellEnabled) continue;
            Object& tile = Object::Create("Tile", paved.Get());
            tile.transform.SetLocalPosition({view.PictureFromCell({x, y}), 0});
            tile.Add<SpriteRenderer>([&](SpriteRenderer& renderer) {
                renderer.sprite = Assets::Get<Sprite>(tiles + LetterAt({x, y}) + ".svg");
                renderer.sortingLayer = int(GridSorting::Background);
                renderer.sortingOrder = view.SortingOrder({x, y});
            });
        }
    }
}

void GridFloor::OnDisabled() {
    if (paved) paved->Destroy();
}

char GridFloor::LetterAt(glm::ivec2 coords) const {
    const int row = int(map.size()) - 1 - coords.y;
    if (row < 0 || coords.x >= int(map[row].size())) return 'a';
    const char letter = map[row][coords.x];
    return letter == ' ' || letter == '.' ? 'a' : letter;
}

}  // namespace quib
