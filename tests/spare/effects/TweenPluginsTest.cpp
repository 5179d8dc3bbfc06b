/*
 * Checks the plugins that let tweens drive material properties, arcs around the origin, moving
 * targets, described fields and physics bodies. A plugin wraps a tween made by Animate and hands
 * it on, so wrappers can be nested and settings chained behind them. Time then runs for longer
 * than the tween, or for half of it, before values are compared. A plugin that cannot serve its
 * target reports an error, which the tests collect with TakeErrors.
 */
#include "spare/effects/TweenPlugins.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "engine/EngineTest.h"
#include "engine/drawing/Material.h"
#include "engine/physics/Body.h"
#include "tween/Animate.h"

namespace quib {
namespace {

class Candle : public Component {
public:
    float brightness = 1;
    glm::vec2 flame{0};
    // TweenReflection finds fields by these descriptions.
    BOOST_DESCRIBE_CLASS(Candle, (Component), (brightness, flame), (), ())
};
REGISTER_COMPONENT(Candle)

class TweenPluginsTest : public EngineTest {
protected:
    Object& spark = Object::Create("spark");
};

TEST_F(TweenPluginsTest, ReachMaterialsByTheNamesOfTheirProperties) {
    Material material;
    material.SetFloat("thickness", 1);
    material.SetColor("glow", Color(0, 0, 0, 1));
    TweenMaterial::Material(Animate::To(material, 1, "thickness", 3.0f)).Ease(Easing::Linear);
    TweenMaterial::Material(Animate::To(material, 0.1f, "glow", Color(1, 0, 0, 1)));
    // glow holds a colour, so asking for a float counts as not found. The other two tweens run on
    // regardless.
    Tween wrong = TweenMaterial::Material(Animate::To(material, 1, "glow", 3.0f));
    RunSeconds(0.5);
    // Half of a linear second from 1 to 3 is 2.
    EXPECT_NEAR(*material.FindFloat("thickness"), 2, 0.05f);
    EXPECT_EQ(*material.FindColor("glow"), Color(1, 0, 0, 1));
    EXPECT_EQ(wrong.State(), TweenState::Error);
    EXPECT_EQ(TakeErrors(), "[Error] MaterialPlugin: Property glow not found on Material .\n");
}

TEST_F(TweenPluginsTest, MoveAndScaleThePictureOfAMaterial) {
    using enum TweenMaterial::PropertyType;
    Material material;
    // The first two numbers are the scale and the last two the offset. A plain name with a vec2
    // moves the offset, and the textureScale prefix picks the scale.
    material.SetVector("lies", {1, 1, 0, 0});
    // Both tweens drive the same vector at once, so neither may cancel the other.
    TweenMaterial::Material(Animate::By(material, 0.1f, "lies", glm::vec2(3, 4)))
        .Overwrite(TweenOverwrite::None);
    TweenMaterial::Material(Animate::To(material, 0.2f, ":textureScale:lies", glm::vec2(2, 5)))
        .Overwrite(TweenOverwrite::None);
    RunSeconds(0.3);
    EXPECT_EQ(*material.FindVector("lies"), glm::vec4(2, 5, 3, 4));
    // Color is the property type here, brought in by the using enum, and a vec2 does not fit it.
    TweenMaterial::Material(Animate::To(material, 1, "lies", glm::vec2(1)), Color);
    RunFrames(1);
    EXPECT_EQ(
        TakeErrors(),
        "[Error] Error from plugin TweenMaterial: Invalid value type 'vec2' for property type Color.\n");
}

TEST_F(TweenPluginsTest, GoRoundTheOriginAndNotThroughIt) {
    struct Way {
        glm::vec3 from, to, half;
    };
    // Length and direction are blended apart: from 2 to 4 the length is 3 halfway, at 45 degrees.
    // Opposite directions have no single arc, and the one through +y is expected. A start at the
    // origin has no direction, so the way is straight.
    const Way ways[] = {
        {{2, 0, 0}, {0, 4, 0}, glm::vec3(3, 3, 0) / std::sqrt(2.0f)},
        {{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}},
        {{0, 0, 0}, {0, 6, 0}, {0, 3, 0}},
        {{1, 0, 0}, {3, 0, 0}, {2, 0, 0}},
    };
    for (const Way& way : ways) {
        TweenSlerp::Slerp(Animate::FromTo(spark, 1, "localPosition", way.from, way.to)).Ease(Easing::Linear);
        RunSeconds(0.5);
        EXPECT_LT(glm::distance(spark.transform.LocalPosition(), way.half), 0.1f)
            << way.from.x << " to " << way.to.x;
        // 0.5 s and 0.6 s go past the full second, so the end must be met exactly.
        RunSeconds(0.6);
        EXPECT_LT(glm::distance(spark.transform.LocalPosition(), way.to), 1e-5f);
    }
}

TEST_F(TweenPluginsTest, SeveralShareATween) {
    Object& hero = Object::Create("hero");
    hero.transform.SetLocalPosition({0, 2, 0});
    spark.Add<Body>();
    spark.transform.SetLocalPosition({2, 0, 0});
    // One plugin shapes the path while the other moves the body.
    TweenSlerp::Slerp(TweenRigidbody::Rigidbody(Animate::To(spark, 0.2f, "position", glm::vec3(0, 2, 0))));
    RunSeconds(0.1);
    // On the arc the distance stays 2; a straight line would pass at about 1.41.
    EXPECT_NEAR(glm::length(spark.transform.WorldPosition()), 2, 1e-4f);
}

TEST_F(TweenPluginsTest, FollowWhoMoves) {
    Object& hero = Object::Create("hero");
    TweenFollow::Follow(Animate::To(spark, 0.5f, "position", glm::vec3(0, 1, 0)), hero);
    RunSeconds(0.3);
    // The hero moves while the tween is under way, and the end moves by the same amount: (0, 1, 0)
    // + (4, 0, 0).
    hero.transform.SetLocalPosition({4, 0, 0});
    RunSeconds(0.3);
    EXPECT_EQ(spark.transform.WorldPosition(), glm::vec3(4, 1, 0));
    TweenFollow::Follow(Animate::From(spark, 0.5f, "position", glm::vec3(0)), hero);
    RunFrames(1);
    EXPECT_EQ(TakeErrors(), "[Error] Error from plugin TweenFollow: Tween needs to be a To tween.\n");
}

TEST_F(TweenPluginsTest, ReachDescribedFields) {
    auto& candle = spark.Add<Candle>();
    TweenReflection::Reflection(Animate::To(candle, 0.1f, "brightness", 0.5f));
    TweenReflection::Reflection(Animate::By(candle, 0.1f, "flame", glm::vec2(1, 2)));
    // The mismatching tween fails without disturbing the one above on the same field, so flame
    // still ends at (1, 2).
    TweenReflection::Reflection(Animate::To(candle, 0.1f, "flame", 1.0f));
    RunSeconds(0.2);
    EXPECT_EQ(candle.brightness, 0.5f);
    EXPECT_EQ(candle.flame, glm::vec2(1, 2));
    EXPECT_EQ(TakeErrors(),
              "[Error] Error from plugin Mismatching types: Property type is vec2 but tween type is float "
              "for tween of flame on spark: Candle.\n");
}

TEST_F(TweenPluginsTest, BodiesMustBeOne) {
    TweenRigidbody::Rigidbody(Animate::To(spark, 0.1f, "position", glm::vec3(1)));
    RunSeconds(0.2);
    EXPECT_EQ(
        TakeErrors(),
        "[Error] Error from plugin TweenRigidbody: Target needs to have a kinematic rigidbody attached.\n");
    // The same tween works once there is a Body to move.
    spark.Add<Body>();
    TweenRigidbody::Rigidbody(Animate::To(spark, 0.1f, "position", glm::vec3(1)));
    RunSeconds(0.2);
    EXPECT_EQ(spark.transform.WorldPosition(), glm::vec3(1));
}

TEST_F(TweenPluginsTest, GroupsCanBeMadeLikeATemplate) {
    const TweenTemplate quick = Animate::Template().Over(0.1f);
    Animate::On(spark, quick).To("localPosition", glm::vec3(1)).By("localScale", glm::vec3(1));
    // Two tweens of 0.1 s are done after 0.14 s only because they run side by side.
    RunSeconds(0.14);
    EXPECT_EQ(spark.transform.LocalPosition(), glm::vec3(1));
    EXPECT_EQ(spark.transform.LocalScale(), glm::vec3(2));
}

}  // namespace
}  // namespace quib
