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

/// Paves a grid with tiles, except for its holes. They have thick sides, which those in front of them cover.
class GridFloor : public Renderer, public LoadsAhead {
public:
    GridFloor() { sortingLayer = int(GridSorting::Background); }

    void Draw(DrawList& list) override;
    /// Looks at its walls, whose height the camera asks for.
    void LoadAhead() const override;

    /// The blueprint has changed, or a field of this.
    void OnGridChanged() { paved.clear(); }

    Ref<Grid> grid;
    std::string tiles;  // "field/tile-night-" and the letter of a cell and ".svg" are its picture
    /// The letters, from a to z, drawn as the field of the blueprint. What is anything else gets an "a".
    /// Without a map it is plain, with a worn tile here and there.
    std::vector<std::string> map;
    std::string walls;    // the same for the walls that stand on it; see WallLook
    Ref<SoundDef> steps;  // how it sounds when a hero walks on it; none: as his own
    Ref<Object> dust;     // a template that rises there

private:
    struct Tile {
        glm::vec2 place{0};  // on the picture
        int row = 0;         // of the picture, from the back
        Ref<Sprite> sprite;
    };

    void Pave();
    char LetterAt(glm::ivec2 coords) const;
    void DrawTile(DrawList& list, const Tile& tile) const;

    std::vector<Tile> paved;  // those at the back first; none yet

    BOOST_DESCRIBE_CLASS(GridFloor, (Renderer), (grid, tiles, map, walls, steps, dust), (), ())
};

}  // namespace quib
