/*
 * Follows ten thousand sprites through the drawing code in stages, each benchmark adding work to
 * the one before. First bare vertices are uploaded, then a DrawList sorts them, then the Stage
 * fills that list from live objects, and at last a whole world frame is run. Another benchmark
 * times the way from nothing to a picture. The first three use the same plans with the same
 * places, so their times can be compared. An offscreen window is opened in all of them before
 * anything is uploaded or drawn.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <random>

#include "Allocations.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Stage.h"
#include "engine/drawing/Window.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

// Eight textures on four layers make 32 combinations, far fewer than there are sprites, so sorting
// has a lot to bring together.
constexpr int spriteCount = 10'000, textureCount = 8, layerCount = 4;

/// A sprite's properties, in random order.
struct Plan {
    int texture, layer;
    glm::vec2 place;
};

std::vector<Plan> MakePlans() {
    // The fixed seed gives the same sprites in each run and in each benchmark. The standard
    // prescribes the numbers of mt19937, so they don't depend on the platform either.
    std::mt19937 random(1);
    std::vector<Plan> plans(spriteCount);
    // Values in braces are evaluated from left to right, so texture, layer, x and y take their
    // numbers in a fixed order. Places reach from -6 to 5.99 across and from -3 to 2.99 upwards.
    for (Plan& plan : plans)
        plan = {int(random() % textureCount),
                int(random() % layerCount),
                {float(random() % 1200) / 100 - 6, float(random() % 600) / 100 - 3}};
    return plans;
}

// Goes around a square with sides of 0.2, beginning at the lower left. The second texture
// coordinate is 1 at the bottom and 0 at the top, since pictures count their rows downwards.
void MakeCorners(glm::vec2 place, DrawVertex (&corners)[4]) {
    corners[0] = {{place.x, place.y, 0}, {0, 1}, ~0u};
    corners[1] = {{place.x + 0.2f, place.y, 0}, {1, 1}, ~0u};
    corners[2] = {{place.x + 0.2f, place.y + 0.2f, 0}, {1, 0}, ~0u};
    corners[3] = {{place.x, place.y + 0.2f, 0}, {0, 0}, ~0u};
}

std::unique_ptr<Sprite> MakeDot() {
    return Sprite::FromSvg(
        "dot", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 -10 20 20"><circle r="9"/></svg>)");
}

/// Baseline: copies and uploads the same triangles, unsorted.
void UploadBareSprites(benchmark::State& state) {
    World world;
    Window window{{.title = "bench", .isOffscreen = true}};
    std::vector<Plan> plans = MakePlans();
    // Sized once for four corners and six indices per sprite, so the loop itself doesn't allocate
    // for them.
    std::vector<DrawVertex> vertices(4 * spriteCount);
    std::vector<uint32_t> indices(6 * spriteCount);
    for (auto _ : state) {
        for (uint32_t i = 0; i < spriteCount; ++i) {
            DrawVertex corners[4];
            MakeCorners(plans[i].place, corners);
            std::copy_n(corners, 4, &vertices[4 * i]);
            for (uint32_t k : {0, 1, 2, 3, 4, 5})
                indices[6 * i + k] = 4 * i + (k < 3 ? k : (k - 2) % 4);
        }
        Graphics::Upload(vertices, indices);
    }
}
BENCHMARK(UploadBareSprites)->Unit(benchmark::kMillisecond);

/// Filling, sorting and uploading the list; the drawing itself is the driver's.
void ListSprites(benchmark::State& state) {
    World world;
    Window window{{.title = "bench", .isOffscreen = true}};
    std::vector<Plan> plans = MakePlans();
    std::vector<std::unique_ptr<Texture>> textures;
    // The textures differ in identity, not in use: what counts is that the list has to keep them
    // apart when it sorts.
    for (int i = 0; i < textureCount; ++i)
        textures.push_back(std::make_unique<Texture>(glm::ivec2(8)));
    DrawList list;
    auto draw = [&] {
        list.Start({});
        for (const Plan& plan : plans) {
            DrawVertex corners[4];
            MakeCorners(plan.place, corners);
            // The order applies to the quads added after it, so it has to be set before AddQuad.
            list.SetOrder({plan.layer});
            list.AddQuad({textures[plan.texture].get()}, corners);
        }
        // Sort has to come before the upload, which takes the vertices and indices in their sorted
        // state. Its result has one entry per draw call.
        size_t draws = list.Sort().size();
        Graphics::Upload(list.Vertices(), list.Indices());
        return draws;
    };
    // This pass also lets the list grow to its full size, so the count below starts after the
    // first allocations.
    state.counters["draws"] = double(draw());
    size_t before = Allocations();
    for (auto _ : state)
        draw();
    // The sum over all rounds, not an average: a single allocation anywhere in the loop shows up.
    state.counters["allocations"] = double(Allocations() - before);
}
BENCHMARK(ListSprites)->Unit(benchmark::kMillisecond);

/// The same from live objects: with world positions, culling and pictures.
void ListSpriteRenderers(benchmark::State& state) {
    World world;
    Window window{{.title = "bench", .isOffscreen = true}};
    std::vector<std::unique_ptr<Sprite>> sprites;
    // Eight sprites made from the same drawing, so that there are several pictures to tell apart,
    // as with the textures above.
    for (int i = 0; i < textureCount; ++i)
        sprites.push_back(MakeDot());
    for (const Plan& plan : MakePlans()) {
        Object& object = Object::Create("sprite");
        object.transform.SetLocalPosition({plan.place, 0});
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = sprites[plan.texture].get();
        renderer.sortingLayer = plan.layer;
    }
    Camera& camera = Object::Create("camera").Add<Camera>();
    DrawList list;
    auto draw = [&] {
        // The Stage fills the list from what the camera sees; sorting and uploading then go on as
        // in ListSprites.
        world.Part<Stage>().Draw(camera, list);
        size_t draws = list.Sort().size();
        Graphics::Upload(list.Vertices(), list.Indices());
        return draws;
    };
    // One pass and one frame come first, and the draws are counted in a second pass, when pictures
    // requested by the first have had a chance to be made.
    draw();
    world.RunFrame(0.02);
    state.counters["draws"] = double(draw());
    size_t before = Allocations();
    for (auto _ : state)
        draw();
    state.counters["allocations"] = double(Allocations() - before);
}
BENCHMARK(ListSpriteRenderers)->Unit(benchmark::kMillisecond);

/// The whole frame, including the software renderer's work.
void DrawFrame(benchmark::State& state) {
    World world;
    Window window{{.title = "bench", .isOffscreen = true}};
    auto sprite = MakeDot();
    // Just the places of the plans are used here: the objects share one sprite and keep their
    // default layer.
    for (const Plan& plan : MakePlans()) {
        Object& object = Object::Create("sprite");
        object.transform.SetLocalPosition({plan.place, 0});
        object.Add<SpriteRenderer>().sprite = sprite.get();
    }
    Object::Create("camera").Add<Camera>();
    for (int i = 0; i < 3; ++i)
        world.RunFrame(0.02);
    size_t before = Allocations();
    for (auto _ : state)
        world.RunFrame(0.02);
    state.counters["allocations"] = double(Allocations() - before) / double(state.iterations());
}
BENCHMARK(DrawFrame)->Unit(benchmark::kMillisecond);

/// Opens a window, shows the first picture in it, and closes everything.
void ShowFirstFrame(benchmark::State& state) {
    // The world, the window and the sprite are created inside the loop, so setting them up and
    // tearing them down in reverse order belongs to the measured time. That makes rounds slow,
    // hence the fixed number of five.
    for (auto _ : state) {
        World world;
        Window window{{.title = "bench", .isOffscreen = true}};
        auto sprite = MakeDot();
        Object::Create("camera").Add<Camera>();
        Object::Create("sprite").Add<SpriteRenderer>().sprite = sprite.get();
        world.RunFrame(0.02);
        world.RunFrame(0.02);
    }
}
BENCHMARK(ShowFirstFrame)->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
}  // namespace engine
