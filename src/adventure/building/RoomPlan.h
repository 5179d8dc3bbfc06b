#pragma once

#include <boost/describe/class.hpp>
#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "core/data/StoredDictionary.h"

namespace quib {

/// What a room looks like and what is in it: the file room.json, as it comes from the drawing table together
/// with the pictures of its pieces. Places are those of the drawing, in which y goes down. RoomBuilder makes
/// a room of it.
struct RoomPlan {
    /// What is wrong with the file is logged; the rest counts.
    static RoomPlan Read(const std::string& path);

    using Points = std::vector<glm::vec2>;

    /// "bed.svg", or one for each state: "lamp-off.svg", "lamp-on.svg".
    struct Piece {
        /// The walls and the floor, and what hangs on them. Such pieces cover each other as they are listed.
        static constexpr float back = 0;
        /// In front of everybody; listed likewise.
        static constexpr float front = 2000;

        std::string name;
        float base = back;  // where it stands on the floor: whatever stands lower is in front of it
        std::vector<std::string> states;

        BOOST_DESCRIBE_CLASS(Piece, (), (name, base, states), (), ())
    };

    /// What can be used.
    struct Hotspot {
        std::string piece;
        glm::vec2 walkTo{0};
        std::string face;      // "up-left"; empty: towards it
        std::string dialogue;  // the node of the room's dialogues
        std::string action;    // "room", "levels", "bingo" or "pet"; others are notes
        std::string room;      // into which it leads
        std::string spawn;     // in that room
        std::string chapter;   // whose battles begin here: a note, for content/game/house.json decides that
        std::string joke;      // what hides there: a note, too

        BOOST_DESCRIBE_CLASS(Hotspot, (), (piece, walkTo, face, dialogue, action, room, spawn, chapter, joke),
                             (), ())
    };

    struct Spawn {
        std::string name;
        glm::vec2 at{0};
        std::string face;

        BOOST_DESCRIBE_CLASS(Spawn, (), (name, at, face), (), ())
    };

    /// Where something may appear that the scene's file brings.
    struct Place {
        std::string name;
        glm::vec2 at{0};
        std::string face;     // of who stands there, or of who comes to it
        glm::vec2 walkTo{0};  // from where it is used
        float base = 0;       // if it doesn't stand where it is
        float height = 0;     // of its picture, if that has to fit

        BOOST_DESCRIBE_CLASS(Place, (), (name, at, face, walkTo, base, height), (), ())
    };

    /// The ways around what stands there.
    struct Walk {
        Points nodes;
        std::vector<glm::ivec2> edges;  // both ways

        BOOST_DESCRIBE_CLASS(Walk, (), (nodes, edges), (), ())
    };

    glm::vec2 size{1920, 1080};
    Points floor;
    StoredDictionary<std::string, Points> holes;  // where something stands on it
    std::vector<Piece> pieces;                    // from back to front
    std::vector<Hotspot> hotspots;
    std::vector<Place> guests;
    std::vector<Place> stickers;  // of the bingo card
    std::vector<Spawn> spawns;
    Walk walk;

    BOOST_DESCRIBE_CLASS(RoomPlan, (), (size, floor, holes, pieces, hotspots, guests, stickers, spawns, walk),
                         (), ())
};

}  // namespace quib
