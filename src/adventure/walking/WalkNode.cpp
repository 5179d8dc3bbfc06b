/*
 * Keeps a list of the enabled nodes in each World and works out a node's neighbours. OnEnabled and
 * OnDisabled maintain the list, which AllNodes hands out and OtherSide searches. Edges joins the
 * listed nodes that still exist with the doorway's partner, looked up anew on each call because
 * its room may have been loaded or unloaded since.
 */
#include "adventure/walking/WalkNode.h"

#include "adventure/rooms/Room.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(WalkNode)

namespace {

struct KnownNodes : WorldPart {
    std::vector<Ref<WalkNode>> all;
};

}  // namespace

const std::vector<Ref<WalkNode>>& WalkNode::AllNodes() {
    return World::Current().Part<KnownNodes>().all;
}

void WalkNode::OnEnabled() {
    nodeRoom = Owner().GetInParents<Room>();
    World::Current().Part<KnownNodes>().all.push_back(this);
}

void WalkNode::OnDisabled() {
    std::erase(World::Current().Part<KnownNodes>().all, Ref(this));
}

glm::vec2 WalkNode::Place() const {
    return Owner().transform.WorldPosition();
}

PooledList<WalkNode*> WalkNode::Edges() const {
    PooledList<WalkNode*> all;
    for (const Ref<WalkNode>& edge : edges)
        if (edge) all.push_back(edge.Get());
    if (WalkNode* other = OtherSide()) all.push_back(other);
    return all;
}

WalkNode* WalkNode::OtherSide() const {
    const Object* room = roomEdge ? roomEdge->RoomInstance() : nullptr;
    if (!room) return nullptr;
    for (const Ref<WalkNode>& node : AllNodes()) {
        const bool isThere = node->nodeRoom && &node->nodeRoom->Owner() == room;
        const Object* back = node->roomEdge ? node->roomEdge->RoomInstance() : nullptr;
        // Doorways connect in pairs: the partner must lead back to this node's room. If several
        // do, the one enabled first is taken.
        if (isThere && back && nodeRoom && back == &nodeRoom->Owner()) return node.Get();
    }
    return nullptr;
}

}  // namespace quib
