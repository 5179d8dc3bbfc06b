/*
 * Checks that properties of engine objects can be tweened by name, and that the value arrives
 * where the object's own methods and fields show it. Simple properties are finished at once, while
 * a rectangle and a turning object run through real frames, since there the way or the interplay
 * of several tweens matters.
 */
#include <glm/gtc/quaternion.hpp>

#include "engine/EngineTest.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioOutput.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"
#include "tween/Animate.h"

namespace quib {
namespace {

class EnginePropertiesTest : public EngineTest {
protected:
    /// Tweens the property to the value, and then from its default back to the value.
    template <class Target, class Value>
    void Tween(Target& target, const char* property, const Value& value) {
        // The first tween shows that the property can be written. The second starts at the default
        // and ends at what the property held before, so it gets back to the value only if the
        // property can be read as well.
        Animate::To(target, 1, property, value).Finish();
        Animate::From(target, 1, property, Value()).Finish();
    }
};

TEST_F(EnginePropertiesTest, AreWrittenAndReadByTheirNames) {
    auto& group = Make<CanvasGroup>();
    Tween(group, "alpha", 0.25f);
    EXPECT_EQ(group.Alpha(), 0.25f);

    const Color red{1, 0, 0, 1};
    auto& image = Make<UiImage>();
    Tween(image, "color", red);
    EXPECT_EQ(image.GetColor(), red);
    auto& sprite = Make<SpriteRenderer>();
    Tween(sprite, "color", red);
    EXPECT_EQ(sprite.color, red);
    Material material;
    Tween(material, "color", red);
    EXPECT_EQ(*material.FindColor("color"), red);

    auto& output = Make<AudioOutput>();
    Tween(output, "volume", 0.5f);
    EXPECT_EQ(output.Volume(), 0.5f);
}

TEST_F(EnginePropertiesTest, ARectangleMovesAsAWhole) {
    auto& rect = Make<UiRect>();
    const glm::quat turned(glm::vec3(0, 0, 1));
    // All of these run side by side on one rectangle and must not disturb each other. They last
    // 0.25 seconds of the 0.3 that are run, and the comparisons are exact, so each has to end on
    // its very value.
    Animate::On(rect)
        .To("anchorMin", glm::vec2(0, 0.5f))
        .To("anchorMax", glm::vec2(1, 0.5f))
        .To("pivot", glm::vec2(0, 1))
        .To("anchoredPosition", glm::vec2(3, 4))
        .To("sizeDelta", glm::vec2(50, 60))
        .To("localRotation", turned)
        .To("localScale", glm::vec3(2))
        .Over(0.25f);
    RunSeconds(0.3);
    EXPECT_EQ(rect.AnchorMin(), glm::vec2(0, 0.5f));
    EXPECT_EQ(rect.AnchorMax(), glm::vec2(1, 0.5f));
    EXPECT_EQ(rect.Pivot(), glm::vec2(0, 1));
    EXPECT_EQ(rect.AnchoredPosition(), glm::vec2(3, 4));
    EXPECT_EQ(rect.SizeDelta(), glm::vec2(50, 60));
    EXPECT_EQ(rect.Owner().transform.LocalRotation(), turned);
    EXPECT_EQ(rect.Owner().transform.LocalScale(), glm::vec3(2));
}

TEST_F(EnginePropertiesTest, AnObjectTurnsTheShorterWay) {
    Object& object = Object::Create("object");
    object.transform.SetLocalAngle(170);
    // From 170 to -170 degrees it is 20 degrees by way of 180, and 340 by way of 0. Halfway
    // through, the object's right side therefore points to -1 on the x axis; the longer way would
    // have it at +1.
    Animate::To(object, 1, "rotation", glm::quat(glm::radians(glm::vec3(0, 0, -170)))).Ease(Easing::Linear);
    RunFrames(25);
    const glm::vec3 right = object.transform.ToWorld({1, 0, 0});
    EXPECT_NEAR(right.x, -1, 1e-4f);

    // The first tween is only half done and would go on turning the object.
    Animate::Stop(object);
    object.transform.SetLocalAngle(0);
    Animate::To(object, 1, "localEulerAngles", glm::vec3(0, 0, 90)).Finish();
    EXPECT_NEAR(object.transform.ToWorld({1, 0, 0}).y, 1, 1e-4f);
}

}  // namespace
}  // namespace quib
