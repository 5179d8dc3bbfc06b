#include "engine/drawing/SpriteRenderer.h"

#include "engine/drawing/DrawingTest.h"
#include "engine/drawing/Sprite.h"

namespace engine {
namespace {

class SpriteRendererTest : public DrawingTest {
protected:
    /// A square of one unit.
    SpriteRenderer& Place(const std::string& color, glm::vec2 place, int order = 0) {
        std::string path = color.substr(1) + ".svg";
        Write(path,
              R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100"
            fill=")" +
                  color + R"("/></svg>)");
        auto& renderer = Make<SpriteRenderer>();
        renderer.sprite = Assets::Get<Sprite>(path);
        renderer.sortingOrder = order;
        renderer.Owner().transform.SetLocalPosition({place, 0});
        return renderer;
    }
};

TEST_F(SpriteRendererTest, DrawsAPictureAtItsPlace) {
    Place("#ffc65c", {1, 0});
    DrawFrame();
    EXPECT_EQ(ColorAt({1, 0}), "#ffc65c");
    EXPECT_EQ(ColorAt({1.48f, 0.48f}), "#ffc65c");
    EXPECT_EQ(ColorAt({1.52f, 0}), "#000000");
    EXPECT_EQ(ColorAt({0.48f, 0}), "#000000");
    SavePicture("/tmp/first.png");
}

}  // namespace
}  // namespace engine
