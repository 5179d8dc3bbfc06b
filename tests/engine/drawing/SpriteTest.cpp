/*
 * Checks what sprites read from their files and how their images come into being without a window.
 * Asking a sprite for an Image at some number of pixels per unit returns the best one there is, or
 * null, and orders a better one if needed, which later frames draw. So the tests ask, run a frame
 * and ask again. Images share an Atlas with limited room, where those in use have to survive.
 */
#include "engine/drawing/Sprite.h"

#include <algorithm>
#include <cmath>

#include "engine/FileTest.h"
#include "engine/drawing/Atlas.h"
#include "engine/drawing/PicturesDrawn.h"
#include "engine/drawing/Texture.h"
#include "engine/frame/Tasks.h"

namespace engine {
namespace {

class SpriteTest : public FileTest {
protected:
    Sprite& Load(const std::string& path) {
        Sprite* sprite = Assets::Get<Sprite>(path);
        if (!sprite) throw std::runtime_error("no sprite");
        return *sprite;
    }
};

TEST_F(SpriteTest, ReadsItsMeasuresFromTheRoot) {
    // The reader has to get past the > within the comment to find the root. Without a viewBox the
    // size comes from width and height, 100 pixels to a unit, and the pivot is the middle.
    Write("plain.svg", R"(<?xml version="1.0"?><!-- a > b --><svg width="256px" height='128'/>)");
    EXPECT_EQ(Load("plain.svg").Size(), glm::vec2(2.56f, 1.28f));
    EXPECT_EQ(Load("plain.svg").Pivot(), glm::vec2(0.5f));

    Write("full.svg", R"(<!DOCTYPE svg [<!ATTLIST svg a CDATA "<b>">]>
        <svg xmlns="http://www.w3.org/2000/svg" width="9" height="9" data-pixels-per-unit="50"
             viewBox="-100, -50 200 100" data-pivot="-100 50" data-border="10"></svg>)");
    // The viewBox wins over width and height: 200 / 50 = 4 units. SVG counts downwards, so a pivot
    // at y = 50, the lowest line of the box, is 0 here.
    Sprite& full = Load("full.svg");
    EXPECT_EQ(full.Size(), glm::vec2(4, 2));
    EXPECT_EQ(full.Pivot(), glm::vec2(0, 0));
    EXPECT_FLOAT_EQ(full.Border().top, 0.2f);
}

TEST_F(SpriteTest, KnowsItsVisibleArea) {
    Write("hat.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400" data-pivot="200 300">
        <rect x="100" y="50" width="200" height="250"/><rect x="0" y="300" width="400" height="50" opacity=".2"/></svg>)");
    // The area is measured in units from the pivot: x from (100 - 200) / 100 = -1 and y up to (300
    // - 50) / 100 = 2.5. With the faint shadow it would begin at -0.5.
    const Rect seen = Assets::Get<Sprite>("hat.svg")->VisibleArea();
    EXPECT_NEAR(seen.min.x, -1, 0.13f);
    EXPECT_NEAR(seen.Max().x, 1, 0.13f);
    EXPECT_NEAR(seen.min.y, 0, 0.13f) << "the shadow below his feet doesn't count";
    EXPECT_NEAR(seen.Max().y, 2.5f, 0.13f);
}

TEST_F(SpriteTest, IsDrawnAtTheSizeThatIsWantedAndShowsTheLastOneMeanwhile) {
    auto sprite =
        Sprite::FromSvg("dot", R"(<svg viewBox="0 0 100 100" xmlns="http://www.w3.org/2000/svg"/>)");
    // The picture is one unit wide, so its width in pixels should match the number asked for. 0
    // means that there is no image yet.
    auto width = [&](float pixelsPerUnit) {
        const SpriteImage* image = sprite->Image(pixelsPerUnit);
        return image ? std::lround(image->uv.size.x * float(image->texture->Size().x)) : 0;
    };
    EXPECT_EQ(width(64), 0);
    RunFrames(1);
    EXPECT_EQ(width(64), 64);
    EXPECT_EQ(width(60), 64);  // close enough
    EXPECT_EQ(width(200), 64);
    RunFrames(1);
    // Images may come out somewhat larger than asked for, which lets one serve several similar
    // sizes, as 64 served 60.
    EXPECT_GE(width(200), 200);
    EXPECT_LT(width(200), 260);
    EXPECT_EQ(width(64), 64);  // both sizes are in use
    // An absurd size is cut down to what a texture can hold instead of failing.
    width(1e9f);
    RunFrames(1);
    EXPECT_LE(width(1e9f), 4096);
}

/// Requests its pictures in every frame, as a renderer does.
class Viewer : public Component {
public:
    Routine Uncover() {
        co_await PicturesDrawn(1e9);  // a long limit, as test frames pass quickly
        // Looks at the very moment the wait ends: a single picture that is still missing makes
        // this false.
        wasWhole = std::ranges::all_of(pictures, [](const auto& one) { return one->Image(2000); });
    }

    std::vector<std::unique_ptr<Sprite>> pictures;
    bool wasWhole = false;

protected:
    void OnLateFrame() override {
        for (const auto& one : pictures)
            one->Image(2000);
    }

private:
    BOOST_DESCRIBE_CLASS(Viewer, (Component), (), (), ())
};
REGISTER_COMPONENT(Viewer)

TEST_F(SpriteTest, AllWantedPicturesAreAwaitedWithSeveralThreads) {
    // With several threads the three pictures may get done in any order, and the routine has to
    // wait for the last.
    world.tasks.StartThreads(4);
    Viewer& viewer = Make<Viewer>();
    for (int i = 0; i < 3; ++i)
        viewer.pictures.push_back(
            Sprite::FromSvg("dot", R"(<svg viewBox="0 0 100 100" xmlns="http://www.w3.org/2000/svg"/>)"));
    const RoutineHandle uncovering = viewer.Start(viewer.Uncover());
    while (uncovering.IsRunning())
        RunFrames(1);
    EXPECT_TRUE(viewer.wasWhole);
}

TEST_F(SpriteTest, BrokenPicturesAreReportedAndPink) {
    // The root is left open so that each case can add its mistake and close it, or not.
    std::string svg = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">)";
    Write("secret.txt", "secret");
    struct Case {
        std::string text, mistake;
    };
    for (const Case& bad :
         {Case{"", "no SVG"},
          {"hello", "no SVG"},
          {"<!-- <svg viewBox='0 0 9 9'>", "no SVG"},
          {"<svg viewBox='0 0 1e30 1e30'/>", "no size"},
          {"<svg viewBox='0 0 -5 5'/>", "no size"},
          {svg + "\n<rect>\n</circle></svg>", "bad.svg: 3:10: "},
          {svg, "bad.svg: 1:"},
          {svg + "<rect filter='url(#f)'/></svg>", "filters"},
          {svg + "<text>hello</text></svg>", "text"},
          {svg + "<image href='data:image/svg+xml;base64,PHN2Zy8+'/></svg>", "within"},
          {"<?xml version='1.0' encoding='UTF-7'?>" + svg + "+ADw-text+AD4-</svg>", "UTF-8"},
          {svg + "<g id='a'/><use href='#a'/></svg>", "used again"},
          {svg + std::string(300'000, ' ') + "</svg>", "256 KB"},
          {"<!DOCTYPE svg [<!ENTITY x SYSTEM 'secret.txt'>]>" + svg + "<text>&x;</text></svg>",
           "entities"}}) {
        auto sprite = Sprite::FromSvg("bad.svg", bad.text);
        sprite->Image(64);
        RunFrames(1);
        // Asks again after the failure, which mustn't report the mistake a second time.
        sprite->Image(64);
        RunFrames(1);
        std::string errors = TakeErrors();
        EXPECT_NE(errors.find(bad.mistake), errors.npos) << bad.mistake << " in " << errors;
        EXPECT_EQ(errors.rfind("bad.svg"), 0u) << "reported more than once: " << errors;
        const SpriteImage* image = sprite->Image(64);
        ASSERT_TRUE(image);
        Texture::Change drawn = image->texture->TakeChanges()[0];
        EXPECT_EQ(drawn.pixels[drawn.size.x * 12 + drawn.size.x / 2], 0xffff00ff);
    }
    // Missing and broken files still give a sprite, one unit in size, so callers needn't handle
    // null.
    EXPECT_EQ(Load("nothing.png").Size(), glm::vec2(1));
    Write("broken.png", "\x89PNG and no more");
    EXPECT_EQ(Load("broken.png").Size(), glm::vec2(1));
    EXPECT_NE(TakeErrors().find("broken.png: "), std::string::npos);
}

TEST_F(SpriteTest, ImagesThatNobodyDrawsMakeRoomForOthers) {
    auto& atlas = world.Part<Atlas>();
    // Room for ten images of this size, while a hundred are made. The check below lets the atlas
    // exceed this by two.
    atlas.SetMaxPixels(10 * 102 * 102);
    std::vector<std::unique_ptr<Sprite>> sprites;
    auto draw = [](const Sprite& sprite) { return sprite.Image(100) != nullptr; };
    for (int i = 0; i < 100; ++i) {
        sprites.push_back(Sprite::FromSvg("dot", R"(<svg viewBox="0 0 100 100"/>)"));
        draw(*sprites.back());
        RunFrames(1);
        EXPECT_TRUE(draw(*sprites.back()));
        EXPECT_TRUE(draw(*sprites.front())) << "is always on the screen";
        EXPECT_LE(atlas.PixelCount(), 12 * 102 * 102);
    }
    // Nobody has asked for this one in a long time, so it had to make room. Asking still orders it
    // again, and the next frame brings it back.
    EXPECT_FALSE(draw(*sprites[10]));
    RunFrames(1);
    EXPECT_TRUE(draw(*sprites[10])) << "is drawn again when it is wanted";
}

TEST_F(SpriteTest, APictureShownInsteadOfALargerOneIsKept) {
    world.Part<Atlas>().SetMaxPixels(1);
    const auto near = Sprite::FromSvg("near", R"(<svg viewBox="0 0 100 100"/>)");
    const auto first = Sprite::FromSvg("first", R"(<svg viewBox="0 0 100 100"/>)");
    near->Image(10);
    RunFrames(10);
    // This request comes before near's, so the next frame draws first and near still waits. Its
    // small image is then in use as a substitute, though nobody asks for that size, and must stay
    // in spite of the tiny limit.
    first->Image(2100);  // so large that only one is drawn per frame
    EXPECT_TRUE(near->Image(2100));
    RunFrames(1);
    EXPECT_TRUE(near->Image(2100));
}

}  // namespace
}  // namespace engine
