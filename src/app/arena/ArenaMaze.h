#pragma once

#include "battle/grid/mazes/MazeGenerator.h"
#include "engine/objects/Component.h"

namespace quib {

/// Raises walls by chance wherever there is room, and takes its old ones away. Nobody gets a wall on his
/// head, and whoever could be reached can be reached again.
class ArenaMaze : public Component {
public:
    void Build();

private:
    MazeGenerator::Params params;
    MazeGenerator::Elements walls;
    float fallHeight = 4;  // in units
    float fallSeconds = 0.4f;

    std::vector<Ref<CellElement>> built;

    BOOST_DESCRIBE_CLASS(ArenaMaze, (Component), (), (), (params, walls, fallHeight, fallSeconds))
};

}  // namespace quib
