/*
 * Lays out a maze as rooms in a grid of columns and rows, divided by straight walls that run
 * across the whole area. The constructor draws the positions of the walls and the state of each
 * piece between two rooms. Connect() then spreads from the open sides through the walls that
 * aren't closed, noting in each room which sides reach it, and opens more walls where a room or a
 * side is cut off. Paint() comes last and turns the rooms into cells, choosing the place of each
 * door only then.
 */
#include "battle/grid/mazes/MazeRooms.h"

#include <algorithm>
#include <cmath>

#include "core/random/Picks.h"
#include "engine/log/Log.h"

namespace quib {

constexpr int rightSide = 0, topSide = 3, sideCount = 4;
// In the order of the bits in MazeSides: side 0 is bit 1, side 3 is bit 8. Opposite directions are
// two apart, which SetWall() relies on.
constexpr glm::ivec2 directions[sideCount] = {{1, 0}, {0, -1}, {-1, 0}, {0, 1}};

MazeRooms::MazeRooms(glm::ivec2 mazeSize, const MazeGenerator::Params& params)
    : mazeSize(mazeSize),
      params(params),
      wallColumns(WallPositions(mazeSize.x)),
      wallRows(WallPositions(mazeSize.y)),
      rooms((wallColumns.size() + 1) * (wallRows.size() + 1)) {
    // Right and top are enough to draw each inner wall once, because SetWall() also sets it for
    // the neighbour. Outer walls keep the default, Closed.
    ForEachRoom([&](glm::ivec2 place) {
        for (int side : {rightSide, topSide})
            if (HasRoom(place + directions[side])) SetWall(place, side, RandomWall());
    });
}

std::vector<int> MazeRooms::WallPositions(int length) const {
    const int shortest = int(std::ceil(params.wallDistance.min));
    std::vector<int> positions;
    for (int place = 0;; ++place) {  // the wall itself takes a cell
        // With a minimum of 2, a length of 10 and draws of 3, the walls are at 3 and 7; the next
        // would be at 11 and ends the list. Rounding must not go below the minimum, hence the max.
        place += std::max(int(std::nearbyint(params.wallDistance.Random())), shortest);
        // Leaves at least the shortest distance between the last wall and the edge: in a length of
        // 10 with a minimum of 2, the last possible place is 7.
        if (place >= length - shortest) return positions;
        positions.push_back(place);
    }
}

bool MazeRooms::HasRoom(glm::ivec2 place) const {
    // There is one more room than walls in each direction, so an index equal to the number of
    // walls is still valid.
    return place.x >= 0 && place.y >= 0 && place.x <= int(wallColumns.size()) &&
           place.y <= int(wallRows.size());
}

template <class Action>
void MazeRooms::ForEachRoom(Action action) const {
    for (int x = 0; x <= int(wallColumns.size()); ++x)
        for (int y = 0; y <= int(wallRows.size()); ++y)
            action(glm::ivec2(x, y));
}

/// With equal odds a wall is never left out. Levels are tuned to that, so keep it.
MazeRooms::Wall MazeRooms::RandomWall() const {
    const float draw = World::Current().random.Range(0.0f, params.TotalChance());
    return draw < params.closedChance ? Wall::Closed : draw < params.removedChance ? Wall::Open : Wall::Door;
}

MazeRooms::Wall MazeRooms::RandomOpenWall() const {
    const float draw = World::Current().random.Range(0.0f, params.TotalChance() - params.closedChance);
    return draw < params.removedChance ? Wall::Open : Wall::Door;
}

// Both rooms hold their own copy of the wall, and these have to agree. The right side (0) of one
// room is the left side (2) of its neighbour; the top (3) is the bottom, (3 + 2) % 4 = 1. The
// neighbour has to exist.
void MazeRooms::SetWall(glm::ivec2 place, int side, Wall wall) {
    At(place).walls[side] = wall;
    At(place + directions[side]).walls[(side + 2) % sideCount] = wall;
}

/// Marks the room, and all rooms connected to it, as reachable from these sides of the maze.
void MazeRooms::Reach(glm::ivec2 place, int sides) {
    std::vector<glm::ivec2> reached{place};
    while (!reached.empty()) {
        place = reached.back();
        reached.pop_back();
        Room& room = At(place);
        // Ends the search in circles of connected rooms, as a room goes on only if it gains a
        // side.
        if ((room.reachableFrom & sides) == sides) continue;
        room.reachableFrom |= sides;
        // Outer walls are always closed, so this never leaves the maze.
        for (int side = 0; side < sideCount; ++side)
            if (room.walls[side] != Wall::Closed) reached.push_back(place + directions[side]);
    }
}

bool MazeRooms::Connect() {
    // If right (1) and left (4) are closed, ~5 & 15 = 10 leaves bottom (2) and top (8).
    const int openSides = ~int(params.outerSides) & ((1 << sideCount) - 1);
    for (int side = 0; side < sideCount; ++side)
        if (openSides & 1 << side)
            ForEachRoom([&](glm::ivec2 place) {
                if (!HasRoom(place + directions[side])) Reach(place, 1 << side);
            });
    // Without an open side there is nothing to be reached from, so any layout will do.
    if (!openSides) return true;

    bool areJoined = false, isSound = true;
    ForEachRoom([&](glm::ivec2 place) {
        // One room reached from all open sides proves that these are connected with each other.
        // Opening a cut-off room below only hands on its neighbour's sides, so it can't join any.
        areJoined |= At(place).reachableFrom == openSides;
        if (At(place).reachableFrom || OpenToReachableNeighbor(place)) return;
        LogWarning("Could not make room {0}x{1} reachable: No reachable neighboring room", place.x, place.y);
        isSound = false;
    });
    // The sides are joined even if a room was left unreachable, because Run() may have to return
    // this maze.
    return (areJoined || JoinSides(openSides)) && isSound;
}

bool MazeRooms::OpenToReachableNeighbor(glm::ivec2 place) {
    std::array sides{0, 1, 2, 3};
    Shuffle(sides);
    for (int side : sides) {
        const glm::ivec2 neighbor = place + directions[side];
        if (!HasRoom(neighbor) || !At(neighbor).reachableFrom) continue;
        SetWall(place, side, RandomOpenWall());
        // Also passes the sides on to rooms that were cut off together with this one, so they need
        // no opening of their own.
        Reach(place, At(neighbor).reachableFrom);
        return true;
    }
    return false;
}

/// Opens a wall between the rooms reached from some open sides and those reached from the others.
bool MazeRooms::JoinSides(int openSides) {
    bool areJoined = false;
    ForEachRoom([&](glm::ivec2 place) {
        for (int side : {rightSide, topSide}) {
            const glm::ivec2 neighbor = place + directions[side];
            if (areJoined || !HasRoom(neighbor)) continue;
            // With bottom (2) and top (8) open, a room reached from 2 beside one reached from 8
            // gives 10. The wall between them must be closed, or they would have the same sides
            // already.
            if ((At(place).reachableFrom | At(neighbor).reachableFrom) != openSides) continue;
            SetWall(place, side, RandomOpenWall());
            areJoined = true;
        }
    });
    return Check(areJoined,
                 "Could not connect sides: No neighboring rooms found that connect to all open sides");
}

Maze MazeRooms::Paint() const {
    Maze maze(mazeSize);
    // The first and last cell of a room including its walls, or the maze's edge. Walls at 3 and 7
    // in a length of 10 give 0 to 3, 3 to 7 and 7 to 9. Neighbours share the wall's cell, so
    // crossing walls overlap there and become corners.
    auto spanOf = [](const std::vector<int>& walls, int room, int length) {
        return std::pair(room == 0 ? 0 : walls[room - 1],
                         room < int(walls.size()) ? walls[room] : length - 1);
    };
    ForEachRoom([&](glm::ivec2 place) {
        const auto [left, right] = spanOf(wallColumns, place.x, mazeSize.x);
        const auto [bottom, top] = spanOf(wallRows, place.y, mazeSize.y);
        const Room& room = At(place);
        if (HasRoom(place + directions[rightSide]))
            PaintWall(maze, room.walls[rightSide], {right, bottom}, {right, top});
        if (HasRoom(place + directions[topSide]))
            PaintWall(maze, room.walls[topSide], {left, top}, {right, top});
    });
    return maze;
}

void MazeRooms::PaintWall(Maze& maze, Wall wall, glm::ivec2 from, glm::ivec2 to) const {
    if (wall == Wall::Open) return;
    const bool isVertical = from.x == to.x;
    const glm::ivec2 step = isVertical ? directions[topSide] : directions[rightSide];
    // One of the two differences is 0, as walls are straight.
    const int length = to.x - from.x + to.y - from.y;
    int door = length + 1;  // relative to the start of the wall; beyond its end: no door
    if (wall == Wall::Door)
        door = World::Current().random.Range(1, std::max(length - params.doorSize, 1) + 1);
    for (int i = 0; i <= length; ++i)
        if (i < door || i >= door + params.doorSize)
            maze.Add(from + step * i, isVertical ? MazeCell::WallVertical : MazeCell::WallHorizontal);
}

}  // namespace quib
