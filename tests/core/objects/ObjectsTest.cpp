/*
 * Checks where copied objects end up and how long the containers that hold them live. A container
 * is an ordinary named object, found or made on request in the active scene, so the tests first
 * set the active scene and then look at which containers outlast its unloading. Unloading and
 * destroying are followed by frames before a Ref is expected to be empty. The last tests cover the
 * warning before destruction and the conversion of points between transforms.
 */
#include <glm/geometric.hpp>

#include "core/objects/Containers.h"
#include "core/objects/ObjectExtensions.h"
#include "core/objects/TargetMarkerId.h"
#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

class ObjectsTest : public FileTest {};

TEST_F(ObjectsTest, CopiesGoWhereTheyAreTold) {
    Object& shelf = Object::Create("shelf");
    shelf.transform.SetLocalPosition({10, 0, 0});
    Object& spark = Object::Create("spark", &shelf);
    spark.transform.SetLocalPosition({1, 2, 0});
    spark.transform.SetLocalAngle(90);
    spark.Add<TargetMarkerId>().targetMarkerId = "first";
    auto& second = spark.Add<TargetMarkerId>();
    second.targetMarkerId = "second";

    // Copying a component copies its whole object and returns the matching component of the copy.
    // Both have the same type here, so finding the first of that type would give the wrong one.
    TargetMarkerId& copy = Containers::CreateInstance(second, &shelf);
    EXPECT_EQ(copy.targetMarkerId, "second") << "the same of two components";
    EXPECT_EQ(copy.Owner().Path(), "shelf/spark");
    EXPECT_EQ(copy.Owner().transform.LocalPosition(), glm::vec3(1, 2, 0));

    EXPECT_EQ(Containers::CreateInstance(spark).Path(), "~ Instantiated/spark");
    // Without a parent the local values are still taken as they are: (1, 2, 0), not the original's
    // place in the world, (11, 2, 0).
    Object& top = Containers::CreateInstance(spark, Containers::None);
    EXPECT_EQ(top.Parent(), nullptr);
    EXPECT_EQ(top.transform.LocalPosition(), glm::vec3(1, 2, 0));

    // Moves the container away from the origin, so that a place wrongly taken as local would show
    // up as (8, 8, 5).
    Containers::Instantiated().transform.SetLocalPosition({5, 5, 5});
    Object& straight = Containers::InstantiateAt(spark, glm::vec3(3, 3, 0));
    EXPECT_EQ(straight.transform.WorldPosition(), glm::vec3(3, 3, 0));
    // A copy placed by a point alone doesn't keep the original's 90 degrees: one unit to its right
    // is still to the right.
    EXPECT_LT(glm::distance(straight.transform.ToWorld({1, 0, 0}), {4, 3, 0}), 1e-5f);
    // A transform hands over its turn, too. The spark is at (11, 2, 0) in the world, and its x
    // axis points up, which leads to (11, 3, 0).
    Object& turned = Containers::InstantiateAt(spark, spark.transform);
    EXPECT_LT(glm::distance(turned.transform.ToWorld({1, 0, 0}), {11, 3, 0}), 1e-5f);
}

TEST_F(ObjectsTest, TheContainerGoesWithItsSceneAndComesAgain) {
    Write("level.json", "[]");
    world.scenes.Load("level.json");
    RunFrames(1);
    // The container is made in the active scene, so this has to come before the first request for
    // it.
    world.scenes.SetActive(*world.scenes.Find("level.json"));
    Ref<Object> container = &Containers::Instantiated();
    EXPECT_EQ(container, &Containers::Instantiated());
    EXPECT_EQ(container->HomeScene()->Path(), "level.json");
    world.scenes.Unload("level.json");
    RunFrames(1);
    // The container is destroyed with its scene. The next request must not return the dead one but
    // make another in a scene that is still there.
    EXPECT_FALSE(container);
    EXPECT_EQ(Containers::Instantiated().HomeScene()->Path(), "");
}

TEST_F(ObjectsTest, PersistentObjectsOutliveTheirScene) {
    Write("a.json", R"([{"name": "thing"}])");
    world.scenes.Load("a.json");
    RunFrames(1);
    world.scenes.SetActive(*world.scenes.Loaded().back());
    // Both are first requested while a.json is active, so only the kind of container decides which
    // of them survives.
    Ref<Object> stays = &Containers::Persistent();
    Ref<Object> goes = &Containers::Singletons();
    world.scenes.Unload("a.json");
    RunFrames(2);
    EXPECT_TRUE(stays);
    EXPECT_FALSE(goes);
    // The survivor is found again, and no second one is made beside it.
    EXPECT_EQ(&Containers::Persistent(), stays.Get());
}

TEST_F(ObjectsTest, ASceneMayBringTheContainer) {
    Object& hidden = Object::Create("~ Instantiated");
    // An inactive object of the right name doesn't count. It is made first, so taking the first
    // match by name would fail.
    hidden.SetActive(false);
    Object& shown = Object::Create("~ Instantiated");
    EXPECT_EQ(&Containers::Instantiated(), &shown);
}

class Glass : public Component, public DestroyWarning {
public:
    // Stays false if the call comes when the component or its object is already dead.
    void OnBeforeDestroy() override { hasBeenTold = IsAlive() && Owner().IsAlive(); }
    bool hasBeenTold = false;

private:
    BOOST_DESCRIBE_CLASS(Glass, (Component), (), (), ())
};
REGISTER_COMPONENT(Glass)

TEST_F(ObjectsTest, IsToldBeforeItIsDestroyed) {
    Object& shelf = Object::Create("shelf");
    Glass& glass = Make<Glass>("glass", &shelf);
    // The warning has to reach components of inactive objects below the destroyed one, too.
    glass.Owner().SetActive(false);
    EXPECT_FALSE(ActiveAndEnabled(&glass));
    DestroyWithWarning(shelf);
    // Reads the component after the call, so it must not be freed before the next frame runs.
    EXPECT_TRUE(glass.hasBeenTold);
    Ref<Component> gone = &glass;
    RunFrames(1);
    EXPECT_FALSE(gone);
    EXPECT_FALSE(ActiveAndEnabled(gone));
}

TEST_F(ObjectsTest, PointsGoFromOneSpaceToAnother) {
    Object& from = Object::Create("from");
    from.transform.SetLocalPosition({1, 0, 0});
    from.transform.SetLocalScale(glm::vec3(2));
    Object& to = Object::Create("to");
    to.transform.SetLocalAngle(90);
    // The point is at 1 + 2 * 1 = 3 on the world's x axis. Seen from an object turned by 90
    // degrees, that is 3 down its own y axis.
    EXPECT_LT(glm::distance(ToLocalPoint(to.transform, from.transform, {1, 0, 0}), {0, -3, 0}), 1e-5f);
    // The last flag spares the scale: the offset of 1 is gone, but points are still doubled.
    Reset(from.transform, true, true, false);
    EXPECT_EQ(from.transform.ToWorld({1, 2, 3}), glm::vec3(2, 4, 6));
    Reset(from.transform);
    EXPECT_EQ(from.transform.ToWorld({1, 2, 3}), glm::vec3(1, 2, 3));
}

}  // namespace
}  // namespace quib
