/*
 * Measures what animated figures cost, in two ways. For a crowd, a thousand renderers either get
 * their pictures by hand or through an Animator, and both run the same world frame. For a single
 * figure, posing and drawing are timed alone and together. The figure and its moves are generated
 * as text; the fixture writes them to a temporary folder and makes it the asset folder of a fresh
 * world, from which the clips are read.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "engine/animation/Animator.h"
#include "engine/animation/FigureClip.h"
#include "engine/animation/FigureDrawing.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

/// A figure of twelve parts, about as expensive to draw as a hero.
std::string FigureText() {
    std::string text = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256" stroke="#2b2440"
        stroke-width="7" stroke-linejoin="round"><g id="all" data-joint="128 224">)";
    // The ids part0 to part11 must match the names in MovesText, which is how the moves find their
    // parts. The joints lie at x = 30, 46 and so on up to 206.
    for (int i = 0; i < 12; ++i) {
        std::string number = std::to_string(i), x = std::to_string(30 + 16 * i);
        text += "<g id=\"part" + number + "\" data-joint=\"" + x + " 120\">";
        for (const char* color : {"#ffc65c", "#f2a541", "#d9822b", "#fff1cf"})
            text += "<path fill=\"" + std::string(color) + "\" d=\"M" + x +
                    " 100 c40 -60 90 -20 60 40 s-90 60 -80 -10 c-10 -30 10 -40 20 -30z\"/>";
        text += "</g>";
    }
    return text + "</g></svg>";
}

// One clip with the name walk, so clips[0] is the whole content of the file. Its eight frames are
// the reason for the % 8 in the benchmarks.
std::string MovesText() {
    std::string text = R"({"walk": {"frames": 8, "loop": true)";
    for (int i = 0; i < 12; ++i)
        text += R"(, "part)" + std::to_string(i) + R"(": {"turn": [-20, 25], "squash": [0.1, 0, -0.1, 0]})";
    return text + "}}";
}

class AnimationBench : public benchmark::Fixture {
public:
    void SetUp(const benchmark::State&) override {
        std::string folder = std::filesystem::temp_directory_path() / "quib-animation-bench";
        std::filesystem::create_directories(folder);
        // The stream is a temporary, so the file is written out and closed at the end of the
        // statement, before the world can read it.
        std::ofstream(folder + "/figure.svg") << FigureText();
        std::ofstream(folder + "/figure.json") << MovesText();
        // The library may call SetUp several times for one benchmark while it looks for a good
        // number of rounds. TearDown deletes the world after each, so objects from one run don't
        // burden the next.
        world = new World;
        world->assets.SetFolder(folder);
    }
    void TearDown(const benchmark::State&) override { delete world; }

    World* world = nullptr;
};

/// Baseline: only sets the pictures of a thousand renderers.
BENCHMARK_F(AnimationBench, SetThousandPictures)(benchmark::State& state) {
    auto* walk = Assets::Get<SpriteClip>("figure/walk.clip");
    std::vector<Ref<SpriteRenderer>> renderers;
    for (int i = 0; i < 1000; ++i)
        renderers.push_back(&Object::Create("figure").Add<SpriteRenderer>());
    int frame = 0;
    for (auto _ : state) {
        // The picture changes with every fifth frame, twelve times a second at 60 frames: frames 5
        // to 9 show picture 1, and frame 40 is back at picture 0.
        ++frame;
        for (const Ref<SpriteRenderer>& renderer : renderers)
            renderer->sprite = walk->SpriteAt(frame / 5 % 8);
        world->RunFrame(1 / 60.0);
    }
}

// The world frame is the same as in the baseline, so what comes on top is the work of the
// animators.
BENCHMARK_F(AnimationBench, PlayThousandClips)(benchmark::State& state) {
    auto* walk = Assets::Get<SpriteClip>("figure/walk.clip");
    for (int i = 0; i < 1000; ++i) {
        Object& figure = Object::Create("figure");
        figure.Add<SpriteRenderer>();
        figure.Add<Animator>().Play(*walk, true);
    }
    for (auto _ : state)
        world->RunFrame(1 / 60.0);
}

BENCHMARK_F(AnimationBench, PoseAFigure)(benchmark::State& state) {
    FigureDrawing drawing(FigureText(), false);
    // The clips are read for the parts of this very drawing, so the drawing has to be made first.
    std::vector<FigureClip> clips = ReadFigureClips("figure.json", drawing.Parts());
    int frame = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(drawing.Pose(clips[0], ++frame % 8));
}

/// Baseline: the figure without animation.
BENCHMARK_F(AnimationBench, DrawAFigureAt256Pixels)(benchmark::State& state) {
    // The text is parsed once, outside the loop, so this is the time for drawing alone.
    auto picture = ReadSvg("figure", FigureText());
    for (auto _ : state)
        benchmark::DoNotOptimize(picture->Draw({256, 256}));
}

// A pose is a new SVG text, so it has to be parsed again in each round. The distance to the
// baseline is therefore posing plus parsing.
BENCHMARK_F(AnimationBench, PoseAndDrawAFigureAt256Pixels)(benchmark::State& state) {
    FigureDrawing drawing(FigureText(), false);
    std::vector<FigureClip> clips = ReadFigureClips("figure.json", drawing.Parts());
    int frame = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(ReadSvg("figure", drawing.Pose(clips[0], ++frame % 8))->Draw({256, 256}));
}

}  // namespace
}  // namespace engine
