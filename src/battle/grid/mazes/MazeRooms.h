#pragma once

#include <array>

#include "battle/grid/mazes/MazeGenerator.h"

namespace quib {

/// The rooms between the walls of a maze, while it is being generated.
class MazeRooms {
public:
    MazeRooms(glm::ivec2 mazeSize, const MazeGenerator::Params& params);

    /// Opens walls until every room can be reached from the open sides, and these from each other. False if
    /// it fails.
    bool Connect();

    Maze Paint() const;

private:
    enum class Wall { Closed, Open, Door };
    /// Sides are numbered as in MazeSides: right, bottom, left, top. The opposite side is two further on.
    struct Room {
        std::array<Wall, 4> walls{};
        int reachableFrom = 0;  // one bit for each side of the maze
    };

    std::vector<int> WallPositions(int length) const;
    bool HasRoom(glm::ivec2 place) const;
    Room& At(glm::ivec2 place) { return rooms[size_t(place.x) * (wallRows.size() + 1) + place.y]; }
    const Room& At(glm::ivec2 place) const { return const_cast<MazeRooms*>(this)->At(place); }
    template <class Action>
    void ForEachRoom(Action action) const;

    Wall RandomWall() const;
    Wall RandomOpenWall() const;
    void SetWall(glm::ivec2 place, int side, Wall wall);
    void Reach(glm::ivec2 place, int sides);
    bool OpenToReachableNeighbor(glm::ivec2 place);
    bool JoinSides(int openSides);

    void PaintWall(Maze& maze, Wall wall, glm::ivec2 from, glm::ivec2 to) const;

    const glm::ivec2 mazeSize;
    const MazeGenerator::Params& params;
    std::vector<int> wallColumns, wallRows;
    std::vector<Room> rooms;  // column by column
};

}  // namespace quib
