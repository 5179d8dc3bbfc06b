#include "battle/grid/rendering/Splatmaps.h"

#include "engine/drawing/DrawingTest.h"

namespace quib {
namespace {

class SplatmapsTest : public DrawingTest {
protected:
    SplatmapsTest() {
        std::filesystem::create_directories(Folder() + "/shaders");
        std::filesystem::copy("content/shaders/splatmap.glsl", Folder() + "/shaders/splatmap.glsl");
        ground = &Make<Splatmaps>();
        ground->data = &data;
        data.size = {2, 1};
    }
    /// A picture with differently coloured halves.
    Ref<Sprite> Halves(const std::string& name, const char* left, const char* right) {
        Write(
            name,
            std::string(
                R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 100"><path d="M0 0H100V100H0Z" fill=")") +
                left + R"("/><path d="M100 0H200V100H100Z" fill=")" + right + R"("/></svg>)");
        return Assets::Get<Sprite>(name);
    }
    void AddLayer(const char* color) {
        data.layers.push_back({Halves(std::string(color) + ".svg", color, color)});
    }

    SplatmapsData data;
    Ref<Splatmaps> ground;
};

TEST_F(SplatmapsTest, EachMapMixesFourLayers) {
    data.splatmaps = {Halves("first.svg", "#ff0000", "none"), Halves("second.svg", "none", "#ff0000")};
    for (const char* color : {"#ffffff", "#00ff00", "#0000ff", "#ffff00", "#ff00ff"})
        AddLayer(color);
    RunFrames(4);  // the layers are drawn after the maps
    EXPECT_EQ(ColorAt({-0.5f, 0}), "#ffffff");
    EXPECT_EQ(ColorAt({0.5f, 0}), "#ff00ff") << "the fifth one is the second map's first";
    EXPECT_EQ(ColorAt({0.5f, 0.6f}), "#000000");
}

TEST_F(SplatmapsTest, BlackMeansTheFourthLayerAndLayersRepeat) {
    data.splatmaps = {Halves("map.svg", "#00ff00", "#000000")};
    for (const char* color : {"#ffffff", "#00ff00", "#0000ff"})
        AddLayer(color);
    data.layers.push_back({Halves("striped.svg", "#ff0000", "#0000ff"), {4, 1, 0, 0}});
    RunFrames(4);
    EXPECT_EQ(ColorAt({-0.5f, 0}), "#00ff00");
    EXPECT_EQ(ColorAt({0.1f, 0}), "#ff0000");
    EXPECT_EQ(ColorAt({0.4f, 0}), "#0000ff");
    EXPECT_EQ(ColorAt({0.6f, 0}), "#ff0000");
}

TEST_F(SplatmapsTest, NothingIsDrawnWhileSomethingIsMissing) {
    data.splatmaps = {Halves("map.svg", "#ff0000", "#ff0000")};
    AddLayer("#ffffff");
    data.layers.emplace_back();
    RunFrames(4);
    EXPECT_EQ(ColorAt({0, 0}), "#000000");
}

}  // namespace
}  // namespace quib
