/*
 * Checks what physics finds at a point, along a ray and nearest to a place, and which overlaps
 * triggers are told about. The tests place objects with colliders by means of Place and PlaceDisc
 * and compare names, so a failure shows which objects were found. Queries see changes at once,
 * while a new overlap is reported when a frame runs. A Doorman next to a trigger collects these
 * reports until Take fetches them.
 */
#include <glm/geometric.hpp>

#include "engine/EngineTest.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/OverlapHandler.h"
#include "engine/physics/Physics.h"
#include "engine/physics/ShapeColliders.h"

namespace engine {
namespace {

/// Logs the overlaps with its trigger.
class Doorman : public Component, public OverlapHandler {
public:
    void OnOverlapBegun(Collider& other) override {
        heard += "+" + other.Owner().Name() + " ";
        // Disabling the collider ends the overlap while its beginning is still being told, the
        // hardest moment for the caller.
        if (bolts) other.SetEnabled(false);
    }
    void OnOverlapEnded(Collider& other) override { heard += "-" + other.Owner().Name() + " "; }

    // Empties the log, so each call gives only what was heard since the one before.
    std::string Take() { return std::exchange(heard, ""); }

    std::string heard;
    bool bolts = false;

    BOOST_DESCRIBE_CLASS(Doorman, (Component), (), (), ())
};
REGISTER_COMPONENT(Doorman)

class PhysicsTest : public EngineTest {
protected:
    // The place is relative to the parent if there is one. The init function is handed to Add and
    // sets up the new collider.
    template <class Shape, class Init>
    Shape& Place(const std::string& name, glm::vec2 place, Init init, Object* parent = nullptr) {
        Object& object = Object::Create(name, parent);
        object.transform.SetLocalPosition({place, 0});
        return object.Add<Shape>(init);
    }
    CircleCollider& PlaceDisc(const std::string& name, glm::vec2 place, float radius,
                              Object* parent = nullptr) {
        return Place<CircleCollider>(name, place, [&](auto& disc) { disc.radius = radius; }, parent);
    }

    // Keeps the order in which physics returns the colliders, so the tests check that as well.
    std::string At(glm::vec2 point, int layers = Physics::allLayers) {
        std::string names;
        for (Collider* collider : physics.At(point, layers))
            names += (names.empty() ? "" : " ") + collider->Owner().Name();
        return names;
    }

    Physics& physics = world.Part<Physics>();
};

/// A courtyard that is open at the top: the space between its wings is outside.
const std::vector<glm::vec2> courtyard = {{0, 0}, {6, 0}, {6, 4}, {4, 4}, {4, 2},
                                          {2, 2}, {2, 4}, {0, 4}, {0, 4}};

TEST_F(PhysicsTest, FindsMovedAndTurnedCollidersAtAPoint) {
    // The courtyard names its last corner twice, so an edge without length must do no harm.
    auto& yard = Place<PolygonCollider>("yard", {0, 0}, [](auto& area) { area.points = courtyard; });
    auto& box = Place<BoxCollider>("box", {3, 3}, [](auto& area) { area.size = {1, 1}; });
    auto& disc = PlaceDisc("disc", {1, 1}, 1);
    EXPECT_EQ(At({1, 1}), "yard disc");
    EXPECT_EQ(At({3, 3}), "box") << "between the wings is outside";
    // The point is 0.8 away from the disc's centre on both axes, which makes about 1.13, more than
    // its radius of 1.
    EXPECT_EQ(At({0.2f, 0.2f}), "yard") << "a disc has no corners";

    // Turned by 45 degrees, the box reaches only 0.5 along the diagonal but about 0.71 along the
    // axes. The first point is about 0.64 from the centre on the diagonal and so outside, the
    // second 0.65 on the axis and so inside.
    box.Owner().transform.SetLocalAngle(45);
    EXPECT_EQ(At({3.45f, 3.45f}), "");
    EXPECT_EQ(At({3.65f, 3}), "box");
    Object& carpet = Object::Create("carpet");
    yard.Owner().SetParent(&carpet);
    carpet.transform.SetLocalScale({2, 2, 1});
    carpet.transform.SetLocalPosition({10, 0, 0});
    EXPECT_EQ(At({1, 1}), "disc") << "also if something above it was moved, and in the same frame";
    // Taking back the carpet's move and scale gives ((13 - 10) / 2, 7 / 2) = (1.5, 3.5), which is
    // in the left wing.
    EXPECT_EQ(At({13, 7}), "yard");

    disc.Owner().SetLayer(20);
    // Layers are chosen by a mask with one bit for each, so layer 20 is bit 20.
    EXPECT_EQ(At({1, 1}, 1 << 20), "disc");
    EXPECT_EQ(At({1, 1}, 1), "");
    disc.Owner().SetActive(false);
    EXPECT_EQ(At({1, 1}), "");
}

TEST_F(PhysicsTest, TellsWhereARayComesUponSomething) {
    Place<PolygonCollider>("yard", {0, 0}, [](auto& area) { area.points = courtyard; });
    PlaceDisc("disc", {-2, 1}, 0.5f);
    struct Case {
        glm::vec2 from, direction;
        float distance;
        std::string hit;
        glm::vec2 point, normal;
    };
    for (const Case& ray : {
             // The disc begins at x = -2.5, which is 1.5 from the start, so the next ray with its
             // 1.4 falls short. A ray that starts inside hits at once, with a normal against its
             // direction, and one without a direction hits nothing even there.
             Case{{-4, 1}, {1, 0}, 9, "disc", {-2.5f, 1}, {-1, 0}},
             Case{{-4, 1}, {1, 0}, 1.4f, "", {}, {}},
             Case{{-1, 1}, {5, 0}, 9, "yard", {0, 1}, {-1, 0}},  // the direction's length doesn't matter
             Case{{3, 5}, {0, -1}, 9, "yard", {3, 2}, {0, 1}},   // into the bay
             Case{{3, 3}, {1, 0}, 9, "yard", {4, 3}, {-1, 0}},
             Case{{1, 1}, {0, 1}, 9, "yard", {1, 1}, {0, -1}},  // from inside
             Case{{1, 1}, {0, 0}, 9, "", {}, {}},
             Case{{3, 5}, {0, 1}, 9, "", {}, {}},
         }) {
        SCOPED_TRACE(testing::Message() << ray.from.x << ", " << ray.from.y);
        const auto hit = physics.Cast(ray.from, ray.direction, ray.distance);
        // Stops the test if the names differ, since the lines below would compare the wrong hit.
        ASSERT_EQ(hit ? hit->collider->Owner().Name() : "", ray.hit);
        if (!hit) continue;
        EXPECT_LT(glm::distance(hit->point, ray.point), 1e-4f);
        EXPECT_LT(glm::distance(hit->normal, ray.normal), 1e-4f);
        // The distance is in units of the world: the ray with direction (5, 0) goes from x = -1 to
        // 0 and has to say 1, not 0.2.
        EXPECT_NEAR(hit->distance, glm::distance(ray.from, ray.point), 1e-4f);
    }

    // The ray starts inside both the yard and the hole, so both are hit at distance 0 and the
    // distance can't decide.
    Collider& hole = PlaceDisc("hole", {1, 1}, 0.5f);
    hole.Owner().SetLayer(21);
    EXPECT_EQ(physics.Cast({1, 1}, {0, 1}, 1)->collider, &hole) << "the higher layer decides";
}

TEST_F(PhysicsTest, KnowsTheClosestPointOfAnArea) {
    auto& yard = Place<PolygonCollider>("yard", {0, 0}, [](auto& area) { area.points = courtyard; });
    auto& disc = PlaceDisc("disc", {10, 0}, 2);
    EXPECT_EQ(yard.ClosestPointTo({1, 1}), glm::vec2(1, 1));
    // In the bay the floor is 0.5 away and either wing 1, so the floor wins. The point above lies
    // inside and is its own closest one.
    EXPECT_EQ(yard.ClosestPointTo({3, 2.5f}), glm::vec2(3, 2));
    EXPECT_EQ(yard.ClosestPointTo({7, 5}), glm::vec2(6, 4));
    EXPECT_LT(glm::distance(disc.ClosestPointTo({10, 5}), {10, 2}), 1e-5f);
}

TEST_F(PhysicsTest, ATriggerHearsOfEachColliderThatEntersOrLeaves) {
    Collider& area = Place<PolygonCollider>("area", {0, 0}, [](auto& shape) {
        shape.points = courtyard;
        shape.isTrigger = true;
    });
    auto& doorman = area.Owner().Add<Doorman>();
    PlaceDisc("pillar", {1, 1}, 0.5f);  // two static objects cause no event

    Object& cat = Object::Create("cat");
    cat.transform.SetLocalPosition({-5, 1, 0});
    auto& body = cat.Add<Body>();
    cat.Add<CircleCollider>([](auto& disc) { disc.radius = 0.5f; });
    // The whiskers have no Body of their own and move with that of the cat, their parent.
    Collider& whiskers = PlaceDisc("whiskers", {0, 0}, 2, &cat);
    whiskers.isTrigger = true;
    auto& feeling = whiskers.Owner().Add<Doorman>();

    // Runs a single frame and takes what the doorman heard, so each call stands for the news since
    // the last one.
    const auto expect = [&](const std::string& heard, const char* why) {
        RunFrames(1);
        EXPECT_EQ(doorman.Take(), heard) << why;
    };
    expect("", "far away");
    // The whiskers now reach to x = 1, over the wall at 0 and into the pillar, but the cat's own
    // disc ends at -0.5. The cat is always within its whiskers and yet never reported to them, as
    // both belong to one body.
    cat.transform.SetLocalPosition({-1, 1, 0});
    expect("+whiskers ", "triggers feel each other");
    EXPECT_EQ(feeling.Take(), "+area +pillar ");
    cat.transform.SetLocalPosition({1, 1, 0});
    expect("+cat ", "");
    expect("", "told once");
    // The disc covers x from 2.5 to 3.5 between the wings at 2 and 4. The whiskers with their
    // radius of 2 still touch both.
    cat.transform.SetLocalPosition({3, 4, 0});
    expect("-cat ", "in the bay, with its whiskers still at the wall");

    // No frame runs before the check: the end is told during the call. A beginning waits for the
    // next frame, as the lines below show.
    body.SetSimulated(false);
    EXPECT_EQ(doorman.Take(), "-whiskers ") << "at once";
    EXPECT_EQ(At({3, 4}), "") << "and nothing finds it";
    expect("", "");
    body.SetSimulated(true);
    expect("+whiskers ", "");
    whiskers.SetEnabled(false);
    EXPECT_EQ(doorman.Take(), "-whiskers ");
    cat.transform.SetLocalPosition({1, 1, 0});
    expect("+cat ", "");
    // The end must still be told with the name of the object that is going away.
    cat.Destroy();
    expect("-cat ", "");
}

TEST_F(PhysicsTest, AHandlerMayDisableTheEnteringCollider) {
    Collider& area = PlaceDisc("area", {0, 0}, 1);
    area.isTrigger = true;
    auto& first = area.Owner().Add<Doorman>();
    // The first handler disables the cat before the second has heard of it. The second must still
    // get the beginning before the end, and three frames show that nothing is told twice.
    first.bolts = true;
    auto& second = area.Owner().Add<Doorman>();
    PlaceDisc("cat", {0, 0}, 1).Owner().Add<Body>();
    RunFrames(3);
    EXPECT_EQ(first.Take(), "+cat -cat ");
    EXPECT_EQ(second.Take(), "+cat -cat ") << "nobody hears of an end before the beginning";
}

TEST_F(PhysicsTest, APictureIsOnlyHitWhereItIsVisible) {
    // A frame that contains only a glow.
    const std::unique_ptr<Sprite> frame = Sprite::FromSvg("frame", R"(<svg xmlns="http://www.w3.org/2000/svg"
        viewBox="300 100 200 200" fill="none" stroke="red" stroke-width="50"><path d="M325 125h150v150h-150Z"/><path d="M350 150h100v100h-100Z" fill="gold"
        fill-opacity=".6" stroke="none"/></svg>)");
    // The picture begins at (300, 100) and its corner is (3, 1), so 100 of its units make one
    // here. It is 2 wide and high around the object, and the red stroke lies between 0.5 and 1
    // from the centre.
    EXPECT_EQ(frame->Corner(), glm::vec2(3, 1));
    Object& object = Object::Create("frame");
    object.Add<SpriteRenderer>([&](auto& renderer) { renderer.sprite = frame.get(); });
    object.Add<PictureCollider>();
    EXPECT_EQ(At({0, 0}), "frame") << "nobody has looked at the picture yet";
    // Until the picture has been looked at, its whole rectangle counts. Afterwards the centre no
    // longer does: the gold there is drawn with an opacity of only 0.6.
    RunFrames(2);
    EXPECT_EQ(At({0, 0}), "");
    EXPECT_EQ(At({0.8f, 0}), "frame");
    EXPECT_EQ(At({1.1f, 0}), "");
    object.transform.SetLocalPosition({5, 0, 0});
    EXPECT_EQ(At({5, 0.8f}), "frame");
    EXPECT_EQ(At({0.8f, 0}), "");
}

}  // namespace
}  // namespace engine
