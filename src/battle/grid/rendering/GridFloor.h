#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "battle/grid/view/GridSorting.h"
#include "core/Engine.h"
#include "engine/data/LoadsAhead.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

class Grid;

/// Paves a grid with tiles, except for its holes. Tiles have thick sides, covered by those in front of them.
class GridFloor : public Renderer, public LoadsAhead {
public:
    GridFloor() { sortingLayer = int(GridSorting::Background); }

    void Draw(DrawList& list) override;
    /// Measures the wall pictures early, since the camera needs their height.
    void LoadAhead() const override;

    /// Call this when the blueprint or a field of this class has changed.
    void OnGridChanged() { paved.clear(); }

    Ref<Grid> grid;
    std::string tiles;  // with "field/tile-night-", the picture of tile a is "field/tile-night-a.svg"
    /// The tile letters, from a to z, laid out like the blueprint's field. Anything else counts as "a".
    /// Without a map the floor is plain, with a worn tile here and there.
    std::vector<std::string> map;
    std::string walls;    // the same for the pictures of walls; see WallLook
    Ref<SoundDef> steps;  // the sound of a hero's footsteps; null: his own
    Ref<Object> dust;     // a template for the dust of footsteps

private:
    struct Tile {
        glm::vec2 place{0};  // on the picture
        int row = 0;         // from the back of the picture
        Ref<Sprite> sprite;
    };

    void Pave();
    char LetterAt(glm::ivec2 coords) const;
    void DrawTile(DrawList& list, const Tile& tile) const;

    std::vector<Tile> paved;  // back to front; empty until drawn

    BOOST_DESCRIBE_CLASS(GridFloor, (Renderer), (grid, tiles, map, walls, steps, dust), (), ())
};

}  // namespace quib
