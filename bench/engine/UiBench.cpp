/*
 * Measures the user interface with a menu of 500 buttons: a frame in which nothing changes, a new
 * layout of all buttons, and closing and opening the menu. The baseline puts similar pictures and
 * texts into the same draw list by hand, so its distance to the steady frame is what the UI adds.
 * Each benchmark builds its own Menu, whose constructor already runs a few frames, so timing
 * begins with pictures and letters in place.
 */
#include <benchmark/benchmark.h>

#include <glm/mat4x4.hpp>
#include <vector>

#include "engine/data/Assets.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Stage.h"
#include "engine/frame/World.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/UiGrid.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

namespace engine {
namespace {

/// A menu of 500 buttons, each a sliced picture with a text.
class Menu {
public:
    Menu() {
        world.assets.SetFolder("content");
        grid.SetCellSize({50, 34});
        for (int i = 0; i < 500; ++i) {
            Object& button = Object::Create("button", &grid.Owner());
            button.Add<UiImage>().SetSprite(Assets::Get<Sprite>("interface/button.svg"));
            button.Add<Button>();
            auto& text = Object::Create("text", &button).Add<UiText>();
            // Changes the size in a copy and hands it back, so the rest of the text's default
            // style is kept.
            TextStyle style = text.Style();
            style.size = 12;
            text.SetStyle(style);
            text.SetText("No. " + std::to_string(i));
        }
        for (int i = 0; i < 3; ++i)
            DrawFrame();  // until pictures and letters are drawn
    }

    void DrawFrame() {
        // The frame has to run first, so that DrawScreen fills the list from the current state of
        // the objects. Sorting ends the work; nothing is uploaded.
        world.RunFrame(0.02);
        world.Part<Stage>().DrawScreen(list);
        list.Sort();
    }

    // The world must stay above the grid: members are initialized in this order, and the grid's
    // initializer already creates an object.
    World world;
    UiGrid& grid = Object::Create("menu").Add<Canvas>().Owner().Add<UiGrid>();
    DrawList list;
};

void SteadyFrame(benchmark::State& state) {
    Menu menu;
    for (auto _ : state)
        menu.DrawFrame();
    // The list still holds the last frame, so sorting it once more gives the number of draws
    // without adding to the time.
    state.counters["draws"] = double(menu.list.Sort().size());
}
BENCHMARK(SteadyFrame)->Unit(benchmark::kMicrosecond);

/// Baseline: the same pictures and texts without any UI, at known places.
void SamePictureByHand(benchmark::State& state) {
    Menu menu;
    const auto& sprite = *Assets::Get<Sprite>("interface/button.svg");
    // The texts are laid out once, before the loop, because the steady frame doesn't change its
    // texts either.
    std::vector<TextLayout> texts(500);
    TextStyle style = menu.grid.Owner().GetInChildren<UiText>()->Style();
    for (int i = 0; i < 500; ++i)
        texts[i].LayOut("No. " + std::to_string(i), style, {50, 34});
    for (auto _ : state) {
        menu.list.Start({.origin = {640, 360, 0}, .halfSize = {640, 360}, .pixelsPerUnit = 1});
        const SpriteImage* image = sprite.Image(100);
        for (int i = 0; i < 500; ++i) {
            // 25 buttons to a row: button 30 is in column 5 of row 1, at (250, 34). The 20 rows
            // take up 1250 by 680 units, which fits the view of 1280 by 720.
            const glm::vec3 corner{i % 25 * 50, i / 25 * 34, 0};
            // Pictures get sequence 0 and texts 1, so sorting can gather the pictures before the
            // texts instead of switching between them 500 times.
            menu.list.SetOrder({.sequence = 0});
            // A sliced picture consists of nine parts, so nine quads are added per button. They
            // all cover the whole button, as the count matters and not the look.
            for (int part = 0; part < 9; ++part)
                menu.list.AddQuad({.texture = image->texture},
                                  {{corner, image->uv.min, ~0u},
                                   {corner + glm::vec3(50, 0, 0), image->uv.min, ~0u},
                                   {corner + glm::vec3(50, 34, 0), image->uv.Max(), ~0u},
                                   {corner + glm::vec3(0, 34, 0), image->uv.min, ~0u}});
            menu.list.SetOrder({.sequence = 1});
            glm::mat4 toWorld(1);
            // The fourth column of a glm matrix holds the translation.
            toWorld[3] = glm::vec4(corner, 1);
            texts[i].Draw(menu.list, toWorld, Color());
        }
        menu.list.Sort();
    }
}
BENCHMARK(SamePictureByHand)->Unit(benchmark::kMicrosecond);

void LayOutAll(benchmark::State& state) {
    Menu menu;
    float width = 50;
    for (auto _ : state) {
        // Swings between 49 and 50, so no round finds the width it needs already set.
        width = 99 - width;  // so that every button changes its size
        menu.grid.SetCellSize({width, 34});
        menu.world.Part<Layouts>().Rebuild();
    }
}
BENCHMARK(LayOutAll)->Unit(benchmark::kMicrosecond);

void OpenAndClose(benchmark::State& state) {
    Menu menu;
    for (auto _ : state) {
        // Both switches happen before the frame runs, so a round pays for closing, opening and the
        // first frame afterwards.
        menu.grid.Owner().SetActive(false);
        menu.grid.Owner().SetActive(true);
        menu.DrawFrame();
    }
}
BENCHMARK(OpenAndClose)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
