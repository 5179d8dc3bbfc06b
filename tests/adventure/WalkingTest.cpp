/*
 * Checks how a character finds its way over the ground: turning angles into eight directions,
 * planning routes with few bends, searching the net of walk nodes and sliding along walls with a
 * stick. The fixture lays a rectangular floor as a collider on the ground layer, and single tests
 * add a wardrobe on the layer that takes ground away. Nodes are placed and joined by hand, so each
 * expected path or length can be worked out from the coordinates. A route uses the net when
 * something stands in the way, so those tests build the net step by step and compare what the
 * route reports as its problem.
 */
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

#include "adventure/house/FaceDirection.h"
#include "adventure/walking/Ground.h"
#include "adventure/walking/StickStep.h"
#include "adventure/walking/WalkNode.h"
#include "adventure/walking/WalkRoute.h"
#include "engine/EngineTest.h"
#include "engine/physics/ShapeColliders.h"

namespace quib {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

/// A floor of 10 x 6 units, from (0, 0).
class WalkingTest : public EngineTest {
protected:
    WalkingTest() { Place(Ground::GroundLayer, {{0, 0}, {10, 0}, {10, 6}, {0, 6}}); }

    void Place(int layer, std::vector<glm::vec2> outline) {
        Object& area = Object::Create("area " + std::to_string(layer));
        area.SetLayer(layer);
        // The layer decides the meaning of the outline: the same kind of polygon adds floor on one
        // layer and takes it away on the other.
        area.Add<PolygonCollider>([&](PolygonCollider& collider) { collider.points = outline; });
    }
    /// A wardrobe in the middle, reaching from the front almost to the back.
    void PlaceWardrobe() { Place(Ground::NotGroundLayer, {{4, -1}, {6, -1}, {6, 5}, {4, 5}}); }

    WalkNode& Node(const std::string& name, glm::vec2 place) {
        auto& node = Make<WalkNode>(name);
        node.Owner().transform.SetLocalPosition({place, 0});
        return node;
    }
    // Edges lead one way, so a path for both directions needs an entry in each node.
    static void Join(WalkNode& one, WalkNode& other) {
        one.edges.push_back(&other);
        other.edges.push_back(&one);
    }

    static std::string Names(const std::vector<WalkNode*>& path) {
        std::string names;
        for (const WalkNode* node : path)
            names += node->Owner().Name();
        return names;
    }
};

TEST_F(WalkingTest, AnAngleIsOneOfEightDirections) {
    using enum FaceDirection;
    for (FaceDirection direction : {Right, RightUp, Up, LeftUp, Left, LeftDown, Down, RightDown}) {
        const float angle = FaceDirectionToAngle(direction);
        // Each direction covers pi / 4, that is 0.39 to either side, so 0.35 still belongs to it.
        // The remainder keeps the angle between -pi and pi, as larger ones are refused: pi + 0.35
        // becomes about -2.79, which is still to the left.
        for (float turned : {angle - 0.35f, angle, angle + 0.35f})
            EXPECT_EQ(AngleToFaceDirection(std::remainder(turned, 2 * pi)), direction) << turned;
    }
    // Exactly on the border between two directions, the one further anticlockwise is chosen.
    EXPECT_EQ(AngleToFaceDirection(pi / 8), RightUp);
    EXPECT_EQ(GetFaceDirection({1, 1}, {1, 0}), Down);
    EXPECT_THROW(AngleToFaceDirection(4), std::out_of_range);
    EXPECT_THROW(AngleToFaceDirection(NAN), std::out_of_range);
}

TEST_F(WalkingTest, ARouteFollowsTheWalkAnglesWithOneBendAtMost) {
    // DeltaAngle is used instead of a plain difference so that angles just below pi and just above
    // -pi count as close.
    const auto isAllowed = [](glm::vec2 way, const WalkAngles& angles) {
        for (float angle : angles)
            if (std::abs(DeltaAngle(std::atan2(way.y, way.x), angle)) < 0.01f) return true;
        return false;
    };
    for (bool tilt : {false, true}) {
        const WalkAngles& angles = GetWalkAngles(tilt);
        for (glm::vec2 target : {glm::vec2(9, 3), {5, 5.5f}, {0.5f, 0.5f}, {8.3f, 0.4f}, {1, 3}}) {
            SCOPED_TRACE(testing::Message() << target.x << ", " << target.y);
            const WalkRoute route({5, 3}, target, true, angles);
            // The start is not among the corners. A straight way therefore has one, a way with a
            // bend two, and a way to the place one is at none.
            ASSERT_LE(route.Corners().size(), 2u);
            EXPECT_EQ(route.Corners().back(), target);
            glm::vec2 place(5, 3);
            for (glm::vec2 corner : route.Corners()) {
                EXPECT_TRUE(isAllowed(corner - place, angles));
                // The floor is convex, so if both ends of a stretch are on the ground, the whole
                // stretch is.
                EXPECT_TRUE(Ground::IsGround(corner));
                place = corner;
            }
        }
    }
    EXPECT_EQ(WalkRoute({5, 3}, {9, 3}, true, GetWalkAngles(false)).Corners().size(), 1u);
    EXPECT_TRUE(WalkRoute({5, 3}, {5, 3}, true, GetWalkAngles(false)).Corners().empty());
}

TEST_F(WalkingTest, RoutesLeadAroundObstacles) {
    PlaceWardrobe();
    const WalkAngles& angles = GetWalkAngles(false);
    const auto problem = [&](glm::vec2 target) { return WalkRoute({1, 1}, target, true, angles).Problem(); };
    // The wardrobe blocks the straight way, so the route needs the net. The following lines remove
    // one obstacle after the other: first there are no edges, then two separate pairs, and at last
    // Join(b, c) connects them behind the wardrobe.
    EXPECT_EQ(problem({9, 1}), "Could not find edge closest to start point (1, 1)") << "there is no net yet";
    WalkNode &a = Node("a", {2, 1}), &b = Node("b", {2, 5.5f}), &c = Node("c", {8, 5.5f}),
             &d = Node("d", {8, 1});
    Join(a, b);
    Join(c, d);
    EXPECT_EQ(problem({9, 1}), "Could not find path from a to d");
    EXPECT_EQ(problem({5, 1}), "Could not find ground at target point (5, 1)");
    Join(b, c);

    glm::vec2 place(1, 1);
    const WalkRoute route(place, {9, 1}, true, angles);
    ASSERT_EQ(route.Problem(), "");
    EXPECT_EQ(route.Corners().back(), glm::vec2(9, 1));
    float length = 0;
    for (glm::vec2 corner : route.Corners()) {
        EXPECT_TRUE(Ground::PoorMansLinecast(place, corner)) << corner.x << ", " << corner.y;
        length += glm::distance(std::exchange(place, corner), corner);
    }
    // The way along the nodes is 1 + 4.5 + 6 + 4.5 + 1 = 17 units long, which leaves little room
    // for detours.
    EXPECT_LT(length, 20) << "and not back and forth";
}

TEST_F(WalkingTest, PathsFollowOneWayEdgesAndPreferShortOnes) {
    WalkNode &a = Node("a", {0, 0}), &b = Node("b", {2, 0}), &c = Node("c", {4, 1}), &d = Node("d", {6, 0});
    // An empty edge has to be skipped. The direct edge to d is 6 long and the way over b and c
    // about 6.5, yet the latter is expected: several short edges are preferred to a long one, even
    // if their sum is larger.
    a.edges = {nullptr, &b, &d};
    b.edges = {&c};
    c.edges = {&d};
    EXPECT_EQ(Names(WalkGraph::FindPath(a, d)), "abcd");
    EXPECT_EQ(Names(WalkGraph::FindPath(a, a)), "a");
    EXPECT_EQ(Names(WalkGraph::FindPath(d, a)), "") << "one way";
    // A disabled node leaves the list of nodes at once, without a frame in between.
    c.SetEnabled(false);
    EXPECT_EQ(WalkNode::AllNodes().size(), 3u);
}

TEST_F(WalkingTest, TheClosestEdgeIsOneThatCanBeReached) {
    EXPECT_FALSE(WalkGraph::FindClosestEdge({3, 1}, false).edge.first);
    PlaceWardrobe();
    WalkNode &a = Node("a", {1, 0.5f}), &b = Node("b", {1, 5.5f}), &c = Node("c", {6.5f, 0.5f}),
             &d = Node("d", {6.5f, 5});
    Join(a, b);
    Join(d, c);
    const glm::vec2 beside(3.9f, 1);  // the wardrobe
    // The edge at x = 6.5 is 2.6 away and the one at x = 1 is 2.9, so the first is closer, but the
    // wardrobe stands between. Asking for a reachable edge must pass it over. It was joined from d
    // to c, so c coming first is due to its distance.
    const auto any = WalkGraph::FindClosestEdge(beside, false);
    EXPECT_TRUE(any.edge.first == &c && any.edge.second == &d) << "the nearer end comes first";
    EXPECT_EQ(any.point, glm::vec2(6.5f, 1));
    const auto reachable = WalkGraph::FindClosestEdge(beside, true);
    EXPECT_TRUE(reachable.edge.first == &a && reachable.edge.second == &b);
    // The same edge is recognised with its ends the other way round.
    EXPECT_TRUE(reachable.edge.IsSameEdge({&b, &a}));
}

TEST_F(WalkingTest, AStickSlidesAlongWallsAndThings) {
    PlaceWardrobe();
    const float across = std::sqrt(0.5f);
    struct Case {
        glm::vec2 from, direction;
        std::optional<glm::vec2> to;
        const char* why;
    };
    // The step is 0.1 long. Sliding keeps that whole length instead of the share that points along
    // the wall, so 3 becomes 3.1 and not 3.07. No result means that no step is possible, which
    // differs from a result at the same place, where the character treads on the spot. From
    // outside, a step towards a floor that is near is allowed even if it ends outside.
    for (const Case& step : {
             Case{{2, 3}, {1, 0}, glm::vec2(2.1f, 3), "free"},
             Case{{9.95f, 3}, {1, 0}, glm::vec2(9.95f, 3), "straight at a wall it treads on the spot"},
             Case{{9.95f, 3}, {across, across}, glm::vec2(9.95f, 3.1f), "along the wall"},
             Case{{3.95f, 3}, {across, -across}, glm::vec2(3.95f, 2.9f), "along the wardrobe"},
             Case{{9.95f, 5.95f}, {across, across}, std::nullopt, "into a corner"},
             Case{{11, 3}, {-1, 0}, glm::vec2(10.9f, 3), "back from outside"},
             Case{{13, 3}, {-1, 0}, std::nullopt, "too far outside"},
             Case{{11, 3}, {1, 0}, std::nullopt, "away from the floor"},
         }) {
        SCOPED_TRACE(step.why);
        const auto found = StickStep::Find(step.from, step.direction, 0.1f);
        // Stops here if only one of the two has a value, since both are dereferenced below.
        ASSERT_EQ(found.has_value(), step.to.has_value());
        if (found)
            EXPECT_LT(glm::distance(found->place, *step.to), 0.001f)
                << found->place.x << ", " << found->place.y;
    }
}

}  // namespace
}  // namespace quib
