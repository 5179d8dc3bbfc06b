/*
 * Times a line of 40 characters being laid out and drawn into a list: the same line again, two
 * lines in turn, and a line whose glyphs are still missing. The fixture draws the line once in a
 * fresh world before timing, so the first two cases find their glyphs ready. A baseline adds 40
 * plain quads instead.
 */
#include <benchmark/benchmark.h>

#include <glm/mat4x4.hpp>

#include "engine/data/Assets.h"
#include "engine/drawing/DrawList.h"
#include "engine/frame/World.h"
#include "engine/text/Fonts.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"

namespace engine {
namespace {

// 40 characters, all different.
constexpr const char* line = "ABCDEFGHIJKLMNOPQRSTUVWXYZ鍵地下室暗猫兎家床月火水木金";
// The last two characters are swapped. The text differs, so the layout has to be made anew, but it
// needs no new glyphs.
constexpr const char* otherLine = "ABCDEFGHIJKLMNOPQRSTUVWXYZ鍵地下室暗猫兎家床月火水金木";

class TextBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        MakeWorld();
        Draw(line);
    }
    void TearDown(benchmark::State&) override { world.reset(); }

    void MakeWorld() {
        // The old world has to go first: assigning the new one directly would create it while the
        // old one still exists.
        world.reset();
        world = std::make_unique<World>();
        world->assets.SetFolder("content");
        // Asks for the font now, so that loading it isn't counted as part of drawing new glyphs.
        world->Part<Fonts>().Default();
        style.size = 24;
        // The layout outlives the world as a member, so it is emptied to keep nothing from the old
        // one.
        layout = {};
    }
    void Draw(const char* text) {
        list.Start({.halfSize = {640, 360}, .pixelsPerUnit = 1});
        layout.LayOut(text, style, {1200, 100});
        layout.Draw(list, glm::mat4(1), Color());
    }

    std::unique_ptr<World> world;
    TextStyle style;
    TextLayout layout;
    DrawList list;
};

/// Baseline for the others: the same number of plain pictures.
BENCHMARK_F(TextBench, DrawAsManyQuads)(benchmark::State& state) {
    const Texture& texture = world->Part<GlyphAtlas>().Picture();
    const DrawVertex corner{{0, 0, 0}, {0, 0}, ~0u};
    for (auto _ : state) {
        list.Start({});
        // One quad per character of the line. The four corners coincide, since what matters here
        // is the work of adding them.
        for (int i = 0; i < 40; ++i)
            list.AddQuad({.texture = &texture}, {corner, corner, corner, corner});
        benchmark::DoNotOptimize(list.Vertices().data());
    }
}

BENCHMARK_F(TextBench, DrawTheSameAgain)(benchmark::State& state) {
    for (auto _ : state)
        Draw(line);
}

BENCHMARK_F(TextBench, DrawAnotherText)(benchmark::State& state) {
    bool isOther = false;
    // The first round takes otherLine, because SetUp has just drawn line. So no round repeats the
    // text before it.
    for (auto _ : state)
        Draw((isOther = !isOther) ? otherLine : line);
}

BENCHMARK_F(TextBench, DrawNewGlyphs)(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        // A new world has an empty glyph atlas. Building it is kept out of the time, which leaves
        // layout and the making of the glyphs.
        MakeWorld();
        state.ResumeTiming();
        Draw(line);
    }
}

}  // namespace
}  // namespace engine
