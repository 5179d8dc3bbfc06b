/*
 * Checks the small drawing helpers: the arc and the line along it, the outline, the cloned sprite
 * and the colour mixer. The arc is tested as pure geometry, while the others are placed in a scene
 * and judged by pixels of a drawn frame or by the fields they write to their renderer. Most of the
 * changes are made after setup, to see that a helper follows its source and doesn't keep a first
 * copy.
 */
#include <cmath>
#include <filesystem>

#include "core/objects/Containers.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/DrawingTest.h"
#include "presentation/effects/Arc.h"
#include "presentation/effects/ArcLine.h"
#include "presentation/effects/ClonedSprite.h"
#include "presentation/effects/SpriteColorMixer.h"
#include "presentation/effects/SpriteOutline.h"

namespace quib {
namespace {

TEST(ArcTest, GoesFromEndToEndOverItsTop) {
    struct Case {
        glm::vec2 start, end;
        // The height is measured from the higher end. From (1, 0) to (1, 3) with height 1 the way
        // goes up to y = 4 and down again, 4 + 1 = 5 long.
        float height, length;  // the length was measured on a fine polygon; 0 skips the check
    };
    for (const Case& arc :
         {Case{{0, 0}, {4, 0}, 1, 4.59f}, Case{{0, 0}, {2, 3}, 1, 0}, Case{{2, 3}, {-5, 1}, 0.5f, 0},
          Case{{1, 0}, {1, 3}, 1, 5}, Case{{0, 0}, {3, 4}, 0, 0}}) {
        const Arc built(arc.start, arc.end, arc.height);
        float highest = -100, length = 0;
        glm::vec2 last = built.Evaluate(0);
        // Adds up 10000 short chords as an independent measure of the length. The first round adds
        // nothing, as it starts at the same point, and the last one evaluates exactly 1, the end.
        for (int i = 0; i <= 10000; ++i) {
            const glm::vec2 place = built.Evaluate(float(i) / 10000);
            highest = std::max(highest, place.y);
            length += std::hypot(place.x - last.x, place.y - last.y);
            last = place;
        }
        EXPECT_NEAR(built.Evaluate(0).x, arc.start.x, 1e-3);
        EXPECT_NEAR(built.Evaluate(0).y, arc.start.y, 1e-3);
        EXPECT_NEAR(last.x, arc.end.x, 1e-3);
        EXPECT_NEAR(last.y, arc.end.y, 1e-3);
        EXPECT_NEAR(highest, std::max(arc.start.y, arc.end.y) + arc.height, 1e-3);
        EXPECT_NEAR(built.CalculateArcLength(), length, 0.01);
        if (arc.length > 0) EXPECT_NEAR(length, arc.length, 0.01);
    }
}

class SmallEffectsTest : public DrawingTest {
protected:
    SmallEffectsTest() {
        std::filesystem::create_directories(Folder() + "/shaders");
        // The path is relative, so the tests must run in the directory that holds "content". The
        // copy throws if the source is missing or the target already exists.
        std::filesystem::copy("content/shaders/outline.glsl", Folder() + "/shaders/outline.glsl");
    }
};

TEST_F(SmallEffectsTest, AnOutlineRunsAroundThePicture) {
    SpriteRenderer& square = Place("#ff0000", {0, 0});
    auto& outline = square.Owner().Add<SpriteOutline>();
    outline.SetStyle({0.2f, {0, 1, 0, 1}});
    DrawFrame();
    EXPECT_EQ(ColorAt({0, 0}), "#ff0000");
    // The square reaches to 0.5 and the outline is 0.2 thick, so 0.65 lies within it and 0.75
    // beyond it.
    for (glm::vec2 side : {glm::vec2(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
        EXPECT_EQ(ColorAt(side * 0.65f), "#00ff00");
        EXPECT_EQ(ColorAt(side * 0.75f), "#000000");
    }
    // This point is 0.18 from the corner along both axes, about 0.25 in a straight line and thus
    // farther than 0.2. A square outline would cover it.
    EXPECT_EQ(ColorAt({0.68f, 0.68f}), "#000000") << "its corners are round";
    outline.SetThicknessMultiplier(0);
    DrawFrame();
    EXPECT_EQ(ColorAt({0.55f, 0}), "#000000");
}

TEST_F(SmallEffectsTest, AClonedSpriteShowsThePictureOfItsTarget) {
    SpriteRenderer& square = Place("#ff0000", {0, 0});
    ClonedSprite& clone = ClonedSprite::Create(square);
    clone.CloneRenderer()->color = {0, 0, 1, 0.5f};
    // The target gets a white picture after it was cloned. White under half-transparent blue gives
    // #7f7fff; a clone that still had the red picture would look darker.
    square.sprite = Place("#ffffff", {5, 5}).sprite;
    DrawFrame();
    EXPECT_EQ(ColorAt({0, 0}), "#7f7fff");
    square.Destroy();
    RunFrames(2);
    EXPECT_FALSE(clone.IsEnabled());
}

TEST_F(SmallEffectsTest, ColoursOfClipsAndOfCodeAreMixed) {
    SpriteRenderer& square = Place("#ffffff", {0, 0});
    auto& mixer = square.Owner().Add<SpriteColorMixer>();
    mixer.SetScriptColor({0.5f, 1, 1, 0.5f});
    Write("redden.json", R"({"class": "SpriteClip", "frames": 4, "curves": [
        {"field": "SpriteColorMixer.animationColor", "colors": ["#ff0000"]}]})");
    square.Owner().Add<Animator>().Play(*Assets::Get<SpriteClip>("redden.json"));
    RunFrames(1);
    // The clip's red times the script's colour: (1 * 0.5, 0 * 1, 0 * 1, 1 * 0.5).
    EXPECT_EQ(square.color, Color(0.5f, 0, 0, 0.5f));
    mixer.SetScriptColor({1, 1, 1, 1});
    // No frame runs in between, so SetScriptColor itself has to update the renderer.
    EXPECT_EQ(square.color, Color(1, 0, 0, 1));

    // Red (1, 0, 0, 1) is mixed with a transparent yellow (1, 1, 0, 0). Blend takes the mean of
    // each channel, and Add is not cut off at 1, hence the red of 2.
    for (const auto& [mode, mixed] : {std::pair<std::string, Color>("Blend", {1, 0.5f, 0, 0.5f}),
                                      {"Add", {2, 1, 0, 1}},
                                      {"Multiply", {1, 0, 0, 0}}}) {
        Write(mode + ".json", R"({"components": [{"class": "SpriteRenderer"}, {"class": "SpriteColorMixer",
            "animationColor": "#ff0000", "scriptColor": "#ffff0000", "mode": ")" +
                                  mode + R"("}]})");
        const Object& mark = Containers::InstantiateAt(*Assets::Get<Object>(mode + ".json"), {});
        EXPECT_EQ(mark.Get<SpriteRenderer>()->color, mixed) << mode;
    }
}

TEST_F(SmallEffectsTest, ALineFollowsTheEndsOfAnArc) {
    Ref<Object> from = &Object::Create("from"), to = &Object::Create("to");
    to->transform.SetLocalPosition({4, 0, 0});
    Object& owner = Object::Create("arc");
    auto& line = owner.Add<LineRenderer>();
    // The arc is about 4.59 long, so 0.1 segments per unit come to less than one segment.
    owner.Add<ArcLine>(
        [&](ArcLine& arc) { arc.start = from, arc.end = to, arc.height = 1, arc.segmentsPerUnit = 0.1f; });
    RunFrames(1);
    EXPECT_EQ(line.points.size(), 2u) << "a line needs two ends";
    to->transform.SetLocalPosition({6, 0, 0});
    RunFrames(1);
    EXPECT_NEAR(line.points.back().x, 6, 1e-3);
}

}  // namespace
}  // namespace quib
