#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "adventure/walking/AdventureFloor.h"
#include "core/data/StoredDictionary.h"
#include "engine/data/Asset.h"

namespace quib {

/// What a room looks like and what is in it: the file room.json, beside the pictures of its pieces. Places
/// are those of the drawing, in which y goes down. RoomBuilder makes a room of it.
class RoomPlan : public Asset {
public:
    using Points = std::vector<glm::vec2>;

    /// "bed.svg", or one for each state: "lamp-off.svg", "lamp-on.svg".
    struct Piece {
        /// The walls and the floor, and what hangs on them. Such pieces cover each other as they are listed.
        static constexpr float back = 0;
        /// In front of everybody; listed likewise.
        static constexpr float front = 2000;

        std::string name;
        float base = back;  // where it stands on the floor: who stands lower is in front of it
        std::vector<std::string> states;

        BOOST_DESCRIBE_CLASS(Piece, (), (name, base, states), (), ())
    };

    /// What can be used.
    struct Hotspot {
        std::string piece;
        glm::vec2 walkTo{0};
        std::string face;      // "up-left"; empty: towards it
        std::string dialogue;  // the node of the room's dialogues
        std::string action;    // "room" leads into another one
        std::string room;
        std::string spawn;    // in that room
        std::string chapter;  // whose battles begin here
        std::string joke;     // what hides there: a note for those who draw and write

        BOOST_DESCRIBE_CLASS(Hotspot, (), (piece, walkTo, face, dialogue, action, room, spawn, chapter, joke),
                             (), ())
    };

    struct Spawn {
        std::string name;
        glm::vec2 at{0};
        std::string face;

        BOOST_DESCRIBE_CLASS(Spawn, (), (name, at, face), (), ())
    };

    /// Somebody who may live here.
    struct Guest {
        std::string name;
        glm::vec2 at{0};
        std::string face;
        glm::vec2 walkTo{0};  // from where one talks to him
        float base = 0;       // if that isn't where he stands

        BOOST_DESCRIBE_CLASS(Guest, (), (name, at, face, walkTo, base), (), ())
    };

    /// The ways around what stands there.
    struct Walk {
        Points nodes;
        std::vector<glm::ivec2> edges;  // both ways

        BOOST_DESCRIBE_CLASS(Walk, (), (nodes, edges), (), ())
    };

    glm::vec2 size{1920, 1080};
    Points floor;
    AdventureFloor::FloorType floorType = AdventureFloor::FloorType::Default;
    StoredDictionary<std::string, Points> holes;  // where something stands on it
    std::vector<Piece> pieces;                    // from back to front
    std::vector<Hotspot> hotspots;
    std::vector<Guest> guests;
    std::vector<Spawn> spawns;
    Walk walk;

private:
    BOOST_DESCRIBE_CLASS(RoomPlan, (Asset),
                         (size, floor, floorType, holes, pieces, hotspots, guests, spawns, walk), (), ())
};

}  // namespace quib
