#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/collections/PooledList.h"
#include "engine/objects/Component.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

class Room;

/// A node in the graph of paths around a room's obstacles. WalkGraph searches all enabled ones.
class WalkNode : public Component {
public:
    /// All enabled nodes, in the order in which they were enabled.
    static const std::vector<Ref<WalkNode>>& AllNodes();

    glm::vec2 Place() const;

    /// The neighbours. For a doorway, includes the one on the other side while that room is loaded.
    PooledList<WalkNode*> Edges() const;

    std::vector<Ref<WalkNode>> edges;  // one-way: a two-way edge is listed in both nodes
    Ref<RoomAsset> roomEdge;           // makes this node a doorway to that room

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    WalkNode* OtherSide() const;

    Ref<Room> nodeRoom;

    BOOST_DESCRIBE_CLASS(WalkNode, (Component), (edges, roomEdge), (), ())
};

}  // namespace quib
