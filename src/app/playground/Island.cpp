/*
 * Turns a text map into tile sprites, and converts between floor coordinates and the picture.
 * Tiles are placed with ToPicture, which ToFloor reverses, and IsFloor reads the same map, so
 * walkable places match the tiles.
 */
#include "app/playground/Island.h"

#include <cmath>

#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(Island)

// Half a tile, in units.
static constexpr glm::vec2 half{1.28f, 0.905f};

// Place (2, 1) gives x = (2 - 1) * 1.28 = 1.28 and y = -(2 + 1) * 0.905 = -2.715.
glm::vec2 Island::ToPicture(glm::vec2 place) {
    return {(place.x - place.y) * half.x, -(place.x + place.y) * half.y};
}

glm::vec2 Island::ToFloor(glm::vec2 picture) {
    const glm::vec2 scaled{picture.x / half.x, -picture.y / half.y};
    return {(scaled.y + scaled.x) / 2, (scaled.y - scaled.x) / 2};
}

bool Island::IsFloor(glm::vec2 place) const {
    // Tile centres lie on whole numbers, hence the rounding: 1.4 belongs to column 1, while -0.6
    // becomes -1 and is outside.
    const int column = int(std::lround(place.x)), row = int(std::lround(place.y));
    return row >= 0 && row < int(map.size()) && column >= 0 && column < int(map[row].size()) &&
           map[row][column] != ' ';
}

void Island::OnCreated() {
    for (int row = 0; row < int(map.size()); ++row) {
        for (int column = 0; column < int(map[row].size()); ++column) {
            if (map[row][column] == ' ') continue;
            Object& tile = Object::Create("Tile", &Owner());
            tile.transform.SetLocalPosition({ToPicture({column, row}), 0});
            tile.Add<SpriteRenderer>([&](SpriteRenderer& renderer) {
                renderer.sprite = Assets::Get<Sprite>(tiles + map[row][column] + std::string(".svg"));
                renderer.sortingLayer = -1;  // below everything that stands on it
            });
        }
    }
}

}  // namespace quib
