#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/collections/PooledList.h"
#include "engine/objects/Component.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

class Room;

/// A point of the net of ways in a room, along which people get around what stands there. Those that are
/// enabled are found by WalkGraph.
class WalkNode : public Component {
public:
    /// All enabled ones, in the order in which they came.
    static const std::vector<Ref<WalkNode>>& AllNodes();

    glm::vec2 Place() const;

    /// Where you can go from here. In a doorway also the one on its other side, while that room is there.
    PooledList<WalkNode*> Edges() const;

    std::vector<Ref<WalkNode>> edges;  // one way: what can be walked both ways stands in both nodes
    Ref<RoomAsset> roomEdge;           // this is a doorway into that room

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    WalkNode* OtherSide() const;

    Ref<Room> nodeRoom;

    BOOST_DESCRIBE_CLASS(WalkNode, (Component), (edges, roomEdge), (), ())
};

}  // namespace quib
