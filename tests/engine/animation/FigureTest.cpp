/*
 * Checks how a figure, an SVG drawing whose groups turn and move about joints, is posed by the
 * clips of a JSON file. The first test calls Pose directly and compares the SVG text it returns.
 * The others use a fixture that writes the drawings and imp.json, ask for paths such as
 * imp/hop.clip, and look at the clip's frames, the colors drawn from them and the errors reported.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/FigureClip.h"
#include "engine/animation/FigureDrawing.h"
#include "engine/animation/SpriteClip.h"
#include "engine/drawing/DrawingTest.h"
#include "engine/drawing/Sprite.h"

namespace engine {
namespace {

TEST(FigureDrawingTest, PosesMoveEachPartAboutItsJoint) {
    FigureClip clip{.name = "jump", .frames = 5};
    PartAnimation all{.part = "all"}, body{.part = "body"}, face{.part = "face"};
    // Two values are spread over the five frames, so frame 3 is 3/4 of the way, which easing turns
    // into about 0.85. The turn below becomes -4 + 8 * 0.85 = 2.8.
    all.moves[int(PartProperty::Ahead)] = {0, 10};
    // Frame 3 lies halfway between the second and the third value, so the opacity is 0.75.
    all.moves[int(PartProperty::Fade)] = {1, 1, 0.5};
    body.moves[int(PartProperty::Turn)] = {-4, 4};
    // With as many values as frames, each frame has its own: y is -8 at frame 3, and 60.5 - 8 =
    // 52.5.
    body.moves[int(PartProperty::Y)] = {0, -8, -20, -8, 0};
    // A single value holds for the whole clip. Together with the squash it gives 2 * 1.1 = 2.2
    // across and 2 * 0.9 = 1.8 down.
    body.moves[int(PartProperty::Size)] = {2};
    body.moves[int(PartProperty::Squash)] = {0.1};
    face.show = {"ouch", "calm"};
    clip.parts = {all, body, face};

    // The group "plain" has no joint and comes out as it was. The tail has one but isn't in the
    // clip, so it gets a transform that changes nothing.
    FigureDrawing front(R"(<svg><g id="all" data-joint="50 90"><g id="plain"/>
<g id="body" data-joint="50 60.5"/>
<g id="tail" data-joint="9 9"/>
<g id="face.calm"/><g id="face.ouch" display="none" fill="none"/></g></svg>)",
                        false);
    // Eased to three quarters of the way; the face switches at once.
    EXPECT_EQ(front.Pose(clip, 3),
              R"svg(<svg><g id="all" opacity="0.75" transform="translate(57.0 95.0) rotate(0.0) )svg"
              R"svg(scale(1.000 1.000) translate(-50 -90)"><g id="plain"/>
<g id="body" opacity="1" transform="translate(50.0 52.5) rotate(2.8) scale(2.200 1.800) translate(-50 -60.5)"/>
<g id="tail" opacity="1" transform="translate(9.0 9.0) rotate(0.0) scale(1.000 1.000) translate(-9 -9)"/>
<g id="face.calm"/><g id="face.ouch" display="none" fill="none"/></g></svg>)svg");
    // Seen from behind, forward is up.
    std::string back = FigureDrawing(R"(<g id="all" data-joint="50 90">)", true).Pose(clip, 4);
    // The last frame is the full 10 ahead: 8.2 to the right, and up to 90 - 5.8 = 84.2, while the
    // front view above went down.
    EXPECT_NE(back.find("translate(58.2 84.2)"), back.npos) << back;
}

/// A figure that consists of a box on the left: red in front, blue at the back.
class FigureTest : public DrawingTest {
protected:
    FigureTest() {
        // The joint is the center of the box, 20 of 100 from the left and the top. On screen that
        // is (-0.3, 0.3), as the picture is one unit wide around the origin.
        Write("imp.svg", R"(<svg viewBox="0 0 100 100"><g id="box" data-joint="20 20">
            <rect width="40" height="40" fill="#ff0000"/></g></svg>)");
        // There is no imp-back.json: the back view takes its moves from imp.json.
        Write("imp-back.svg", R"(<svg viewBox="0 0 100 100"><g id="box" data-joint="20 20">
            <rect width="40" height="40" fill="#0000ff"/></g></svg>)");
        // As the clip loops, x goes there and back within the four frames: 0, 30, 60, 30. The
        // event calls something that doesn't exist, so loading the clip reports an error.
        Write("imp.json", R"({"hop": {"frames": 4, "loop": true, "box": {"x": [0, 60]},
            "events": [{"frame": 1, "call": "Nothing"}]}, "rest": {"box": {"x": 0}}})");
    }
};

TEST_F(FigureTest, ItsClipsAreClipsLikeAnyOther) {
    auto& renderer = Make<SpriteRenderer>();
    for (const auto& [path, color] :
         {std::pair("imp/hop.clip", "#ff0000"), {"imp-back/hop.clip", "#0000ff"}}) {
        auto* clip = Assets::Get<SpriteClip>(path);
        TakeErrors();  // the clip's event, which the next test checks
        ASSERT_TRUE(clip);
        EXPECT_TRUE(clip->Loops());
        EXPECT_EQ(clip->Frames(), 4);
        for (int frame : {0, 2}) {
            renderer.sprite = clip->SpriteAt(frame);
            DrawFrame();
            // Moving by 60 brings the center of the box from 20 to 80, which is 0.3 right of the
            // middle. Looking at both places also shows that the box has left the other one.
            EXPECT_EQ(ColorAt({-0.3f, 0.3f}), frame == 0 ? color : "#000000");
            EXPECT_EQ(ColorAt({0.3f, 0.3f}), frame == 2 ? color : "#000000");
        }
    }
}

TEST_F(FigureTest, EqualFramesAreOnePicture) {
    auto* hop = Assets::Get<SpriteClip>("imp/hop.clip");
    EXPECT_NE(hop->SpriteAt(0), hop->SpriteAt(1));
    EXPECT_EQ(hop->SpriteAt(1), hop->SpriteAt(3));  // the same pose, on the way up and down
    // A picture is shared even between clips, as "rest" keeps x at 0 like the first frame of
    // "hop".
    EXPECT_EQ(hop->SpriteAt(0), Assets::Get<SpriteClip>("imp/rest.clip")->SpriteAt(0));
    TakeErrors();
}

TEST_F(FigureTest, NoFrameOfAPlayingClipWaitsForItsPicture) {
    auto& renderer = Make<SpriteRenderer>();
    auto& animator = renderer.Owner().Add<Animator>();
    animator.Play(*Assets::Get<SpriteClip>("imp/hop.clip"), true);
    TakeErrors();
    for (int i = 0; i < 2; ++i)
        world.RunFrame(1.0 / 12);  // until the first picture is loaded
    for (int frame = 2; frame < 12; ++frame) {
        world.RunFrame(1.0 / 12);
        // The pose is one ahead of the frame number: frame 3 shows pose 0 on the left, frame 5
        // shows pose 2 on the right, and even frames show the box in the middle.
        glm::vec2 middle{frame % 4 == 3 ? -0.3f : frame % 4 == 1 ? 0.3f : 0, 0.3f};
        EXPECT_EQ(ColorAt(middle), "#ff0000") << frame;
    }
}

TEST_F(FigureTest, MistakesAreToldWithTheirPlaceAndTheRestWorks) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("wing": {"turn": 5})", "imp.json: hop: the figure has no part \"wing\""},
        {R"("box": {"spin": 5})", "imp.json: hop.box: a part can't \"spin\""},
        {R"("box": {"turn": "left"})", "imp.json: hop.box.turn: expected numbers"},
        {R"("box": {"turn": []})", "imp.json: hop.box.turn: expected numbers"},
        {R"("box": {"show": [1]})", "imp.json: hop.box.show: expected the names of variants"},
        {R"("box": {"show": "open"})", "imp.json: hop.box.show: there is no variant \"open\""},
        {R"("hold": -1)", "imp.json: hop.hold: expected a number from 1 to 1000"},
        {R"("loop": 1)", "imp.json: hop.loop: expected true or false"},
        {R"("events": [{"call": "Nothing"}])", "imp/hop.clip: event at frame 0: there is nothing to call"},
    };
    for (const auto& [entry, mistake] : cases) {
        // Otherwise Get would return the clip of the case before and not read the new file.
        world.assets.DestroyAll();
        Write("imp.json", std::string(R"({"hop": {"frames": 3, )") + entry + "}}");
        auto* clip = Assets::Get<SpriteClip>("imp/hop.clip");
        ASSERT_TRUE(clip) << entry;
        EXPECT_EQ(clip->Frames(), 3);
        std::string errors = TakeErrors();
        EXPECT_NE(errors.find(mistake), errors.npos) << entry << "\n" << errors;
    }
    EXPECT_FALSE(Assets::Get<SpriteClip>("imp/hip.clip"));
    EXPECT_EQ(TakeErrors(), "imp.json: there is no clip \"hip\"\n");
    EXPECT_FALSE(Assets::Get<SpriteClip>("imp.clip"));
    EXPECT_FALSE(Assets::Get<SpriteClip>("elf/hop.clip"));
    EXPECT_NE(TakeErrors(), "");
}

}  // namespace
}  // namespace engine
