#pragma once

#include <boost/describe/class.hpp>
#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/fields/StoredDictionary.h"

namespace quib {

/// What a room looks like and what is in it: the file room.json beside its pictures. Coordinates are those of
/// the drawing, with y pointing down. RoomBuilder builds the room from it.
struct RoomPlan {
    /// Logs mistakes in the file and keeps the rest.
    static RoomPlan Read(const std::string& path);

    using Points = std::vector<glm::vec2>;

    /// "bed.svg", or one for each state: "lamp-off.svg", "lamp-on.svg".
    struct Piece {
        /// Walls, floor and whatever hangs on them. These pieces are drawn in the order of the list.
        static constexpr float back = 0;
        /// In front of everybody, also in the order of the list.
        static constexpr float front = 2000;

        std::string name;
        float base = back;  // y of its foot on the floor; pieces with a larger one are in front
        std::vector<std::string> states;

        BOOST_DESCRIBE_CLASS(Piece, (), (name, base, states), (), ())
    };

    /// A piece that can be used.
    struct Hotspot {
        std::string piece;
        glm::vec2 walkTo{0};
        Points reach;          // a line on the floor where keys select it; empty: follows its picture
        std::string face;      // such as "up-left"; empty: towards the piece
        std::string dialogue;  // node in the room's dialogues
        std::string action;    // "room", "levels" or "bingo"
        std::string room;      // the room this door leads to
        std::string spawn;     // spawn point in that room

        BOOST_DESCRIBE_CLASS(Hotspot, (), (piece, walkTo, reach, face, dialogue, action, room, spawn), (), ())
    };

    struct Spawn {
        std::string name;
        glm::vec2 at{0};
        std::string face;

        BOOST_DESCRIBE_CLASS(Spawn, (), (name, at, face), (), ())
    };

    /// A place for a guest or a sticker.
    struct Place {
        std::string name;
        glm::vec2 at{0};
        std::string face;     // where the guest looks, or the player who uses it
        glm::vec2 walkTo{0};  // where the player stands to use it
        float base = 0;       // y of its foot on the floor; 0: same as `at`
        float height = 0;     // of a sticker's picture

        BOOST_DESCRIBE_CLASS(Place, (), (name, at, face, walkTo, base, height), (), ())
    };

    /// The graph of paths around obstacles.
    struct Walk {
        Points nodes;
        std::vector<glm::ivec2> edges;  // indices of two nodes, walkable both ways

        BOOST_DESCRIBE_CLASS(Walk, (), (nodes, edges), (), ())
    };

    glm::vec2 size{1920, 1080};
    Points floor;
    StoredDictionary<std::string, Points> holes;  // obstacles on the floor
    std::vector<Piece> pieces;                    // from back to front
    std::vector<Hotspot> hotspots;
    std::vector<Place> guests;
    std::vector<Place> stickers;  // the collectable ones of the bingo card
    std::vector<Spawn> spawns;
    Walk walk;

    BOOST_DESCRIBE_CLASS(RoomPlan, (), (size, floor, holes, pieces, hotspots, guests, stickers, spawns, walk),
                         (), ())
};

}  // namespace quib
