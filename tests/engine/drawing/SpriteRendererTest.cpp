/*
 * Draws sprites through the whole engine and checks colours at places in the world or at pixels.
 * Place puts down a coloured square one unit wide, DrawFrame makes the picture and ColorAt or
 * PixelAt looks into it. The tests cover placing, tinting, sorting and materials. The one about
 * groups reads the draw list instead, as it needs the order of six squares that lie on top of each
 * other.
 */
#include "engine/drawing/SpriteRenderer.h"

#include <memory>
#include <vector>

#include "engine/drawing/DrawingTest.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Stage.h"

namespace engine {
namespace {

constexpr auto red = "#ff0000", green = "#00ff00", blue = "#0000ff", black = "#000000";

class SpriteRendererTest : public DrawingTest {};

TEST_F(SpriteRendererTest, DrawsAPictureAtItsPlace) {
    Place(red, {1, 0});
    DrawFrame();
    // The square reaches from 0.5 to 1.5, and the samples lie two pixels to either side of its
    // edges.
    EXPECT_EQ(ColorAt({1, 0}), red);
    EXPECT_EQ(ColorAt({1.48f, 0.48f}), red);
    EXPECT_EQ(ColorAt({1.52f, 0}), black);
    EXPECT_EQ(ColorAt({0.48f, 0}), black);
}

TEST_F(SpriteRendererTest, TurnsScalesFlipsAndTints) {
    // Red on the left, blue on the right, and the pivot in the lower left corner.
    Write("two.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 50" data-pivot="0 50">
        <rect width="50" height="50" fill="#f00"/><rect x="50" width="50" height="50" fill="#00f"/></svg>)");
    auto& two = Make<SpriteRenderer>();
    two.sprite = Assets::Get<Sprite>("two.svg");
    auto expect = [&](glm::vec2 redAt, glm::vec2 blueAt, const char* what) {
        DrawFrame();
        EXPECT_EQ(ColorAt(redAt), red) << what;
        EXPECT_EQ(ColorAt(blueAt), blue) << what;
    };
    expect({0.25f, 0.25f}, {0.75f, 0.25f}, "as it is");
    two.flipX = true;
    expect({-0.25f, 0.25f}, {-0.75f, 0.25f}, "flipped about its pivot");
    two.flipX = false;
    two.Owner().transform.SetLocalAngle(90);
    expect({-0.25f, 0.25f}, {-0.25f, 0.75f}, "a quarter turn to the left");
    // The scale works before the quarter turn: the red half, 0 to 0.5 along the picture, becomes 0
    // to -0.75 and then points down, and the blue one follows to -1.5.
    two.Owner().transform.SetLocalScale({-1.5f, 1, 1});
    expect({-0.25f, -0.5f}, {-0.25f, -0.9f}, "mirrored and stretched");
    EXPECT_NEAR(two.Bounds().size.y, 1.5, 1e-5);

    two.color = {1, 1, 1, 0.5f};
    DrawFrame();
    // Pixel (175, 50) is the place (-0.25, -0.5), as rows count from the bottom. Red at half
    // opacity over black leaves 0.5.
    EXPECT_NEAR(PixelAt({175, 50}).r, 0.5f, 0.01f);
    two.color = {0, 1, 1, 1};
    DrawFrame();
    EXPECT_EQ(ColorAt({-0.25f, -0.5f}), black);
}

TEST_F(SpriteRendererTest, TakesLightFromOneSide) {
    const Color dark{0.2f, 0.2f, 0.4f}, white;
    // The first and the last colour belong to the left corners. Three pixels in from the left, the
    // light is 0.2 + 0.03 * 0.8 = 0.22.
    Place("#ffffff", {0, 0}).SetLight({dark, white, white, dark});
    DrawFrame();
    const Color left = PixelAt({153, 100}), right = PixelAt({247, 100});
    EXPECT_NEAR(left.r, 0.22f, 0.05f);
    EXPECT_NEAR(left.b, 0.42f, 0.05f);
    EXPECT_NEAR(right.r, 0.98f, 0.05f);
    EXPECT_EQ(right.a, 1);
}

TEST_F(SpriteRendererTest, ShowsTheLastPictureUntilTheNextOneIsDrawn) {
    SpriteRenderer& renderer = Place(red, {0, 0});
    DrawFrame();
    SpriteRenderer& other = Place(green, {1, 0});
    // The green picture hasn't been drawn yet, because its object came after the last frame. The
    // next frame asks for it and still shows red.
    renderer.sprite = other.sprite;
    other.sprite = nullptr;
    RunFrames(1);
    EXPECT_EQ(ColorAt({0, 0}), red);
    RunFrames(1);
    EXPECT_EQ(ColorAt({0, 0}), green);

    // The renderer just points at its sprite, so the vector keeps the poses alive. Each is
    // replaced after one frame, before its picture could be shown.
    std::vector<std::unique_ptr<Sprite>> poses;
    for (int i = 0; i < 20; ++i) {
        poses.push_back(
            Sprite::FromSvg("pose", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"/>)"));
        renderer.sprite = poses.back().get();
        RunFrames(1);
    }
    EXPECT_EQ(ColorAt({0, 0}), green) << "however many poses come too late";
}

TEST_F(SpriteRendererTest, SortsByLayerOrderAndDistance) {
    SpriteRenderer& first = Place(red, {0, 0});
    SpriteRenderer& second = Place(green, {0, 0});
    // Both squares cover the middle, so the colour there tells which one came last. Each change
    // below beats the one before: distance, then order, then layer.
    auto top = [&] {
        DrawFrame();
        return ColorAt({0, 0});
    };
    first.Owner().transform.SetLocalPosition({0, 0, -1});  // nearer to the camera
    EXPECT_EQ(top(), red);
    second.sortingOrder = 1;
    EXPECT_EQ(top(), green);
    first.sortingLayer = 1;
    EXPECT_EQ(top(), red);

    // With a sort axis, higher objects are behind lower ones.
    first.sortingLayer = second.sortingOrder = 0;
    camera.sortAxis = {0, 1, 0};
    first.Owner().transform.SetLocalPosition({0, 0.2f, -1});
    EXPECT_EQ(top(), green);
}

TEST_F(SpriteRendererTest, AGroupSortsAsOneThing) {
    Object& outer = Object::Create("outer");
    Object& inner = Object::Create("inner", &outer);
    outer.Add<SortingGroup>().sortingOrder = 5;
    inner.Add<SortingGroup>().sortingOrder = -1;
    auto place = [&](const char* color, int order, Object* parent) -> SpriteRenderer& {
        SpriteRenderer& one = Place(color, {0, 0}, order);
        one.Owner().SetParent(parent);
        return one;
    };
    // The drawing order, read from the colours in the draw list.
    auto drawn = [&] {
        DrawFrame();
        DrawList list;
        // DrawFrame has to come first, since a sprite has no image to put into the list before it
        // was drawn once.
        world.Part<Stage>().Draw(camera, list);
        std::string names;
        // A square is two triangles with six indices, so every sixth index leads to the next
        // square. The lowest byte of its colour is the red part, where named has put the letter.
        for (const auto& batch : list.Sort())
            for (uint32_t i = 0; i < batch.indexCount; i += 6)
                names += char(list.Vertices()[list.Indices()[batch.firstIndex + i]].color & 255);
        return names;
    };
    auto named = [](SpriteRenderer& one, char name) { one.color = {float(name) / 255, 1, 1, 1}; };
    named(place(red, 100, &inner), 'a');
    named(place(green, 90, &inner), 'b');
    named(place(blue, -50, &outer), 'c');
    named(place(red, 0, &outer), 'd');
    named(place(green, 4, nullptr), 'e');
    named(place(blue, 6, nullptr), 'f');
    // Outside the groups e has 4, the outer group 5 and f 6. Within the outer group c has -50, the
    // inner group -1 and d 0. The orders 90 and 100 of b and a count just within the inner one.
    EXPECT_EQ(drawn(), "ecbadf");
    // The inner group now competes with its own -1 against e, the outer group and f, so it goes to
    // the back.
    inner.Get<SortingGroup>()->ignoresOuterGroups = true;
    EXPECT_EQ(drawn(), "baecdf");
    inner.Get<SortingGroup>()->ignoresOuterGroups = false;
    // Without the outer group its members sort for themselves: c at -50, the inner group at -1, d
    // at 0, then e and f.
    outer.Get<SortingGroup>()->SetEnabled(false);
    EXPECT_EQ(drawn(), "cbadef");
}

TEST_F(SpriteRendererTest, AMaterialChangesHowItIsDrawn) {
    std::filesystem::create_directory(folder + "/shaders");
    Write("shaders/swap.glsl", R"(
        uniform float strength;
        uniform vec4 glow;
        vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
            return texture(picture, uv).bgra * tint * strength + glow;
        })");
    Write("swap.json",
          R"({"class": "Material", "shader": "swap", "floats": [{"name": "strength", "value": 1}]})");
    SpriteRenderer& shared = Place(red, {-1, 0});
    SpriteRenderer& own = Place(red, {1, 0});
    Place(red, {0, 0});
    shared.material = own.material = Assets::Get<Material>("swap.json");
    // Both renderers got the same Material, but a change to one's own leaves the other blue. The
    // picture's red is multiplied by 0 here, so just the green glow remains.
    own.OwnMaterial().SetFloat("strength", 0);
    own.OwnMaterial().SetColor("glow", {0, 1, 0, 1});
    DrawFrame();
    EXPECT_EQ(ColorAt({-1, 0}), blue);
    EXPECT_EQ(ColorAt({1, 0}), green);
    EXPECT_EQ(ColorAt({0, 0}), red);
    own.DropOwnMaterial();
    DrawFrame();
    EXPECT_EQ(ColorAt({1, 0}), blue);
}

TEST_F(SpriteRendererTest, ABrokenShaderIsPinkAndReportedOnce) {
    std::filesystem::create_directory(folder + "/shaders");
    Write("shaders/broken.glsl", "\nvec4 Shade(sampler2D picture, vec2 uv, vec4 tint) { return nothing; }");
    SpriteRenderer& one = Place(red, {0, 0});
    one.OwnMaterial().shader = "broken";
    DrawFrame();
    DrawFrame();
    EXPECT_EQ(ColorAt({0, 0}), "#ff00ff");
    std::string errors = TakeErrors();
    // The mistake is in the second line of the file and has to be reported there. Finding the path
    // first and last at 0 means one message, though two frames were drawn.
    EXPECT_EQ(errors.find("shaders/broken.glsl: 0:2"), 0u) << errors;
    EXPECT_EQ(errors.rfind("shaders/broken.glsl"), 0u) << errors;
}

}  // namespace
}  // namespace engine
