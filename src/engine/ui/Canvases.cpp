/*
 * Keeps the enabled canvases sorted from back to front, draws them in that order and looks for
 * hits in the opposite one. Update runs before drawing and before each hit test, so pointers meet
 * the current layout. It fits the canvases and rebuilds layouts each time, but sorts and collects
 * only after TreeChanged.
 */
#include "engine/ui/Canvases.h"

#include <algorithm>
#include <tuple>

#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/UiRect.h"

namespace engine {

Canvases::Canvases() {
    World::Current().OnBeforeDraw.Subscribe(this, &Canvases::Update);
    World::Current().Part<Stage>().OnDraw.Subscribe(this, &Canvases::Draw);
}

void Canvases::Add(Canvas& canvas) {
    canvases.push_back(&canvas);
    TreeChanged();
}

void Canvases::Remove(Canvas& canvas) {
    std::erase(canvases, &canvas);
    TreeChanged();
}

/// Higher ones lie in front: canvases on the screen, then those of cameras, then those in the world.
static auto PlaceOf(const Canvas& canvas) {
    // Compared from left to right. The mode is negated so that World (-2) sorts behind Camera (-1)
    // and Screen (0); then the camera's depth counts, then the sorting order.
    const Canvas& root = canvas.Root();
    const Camera* camera = canvas.ViewingCamera();
    int order = 0;
    // Orders add up along the tree: a canvas of order 1 on one of order 2 gets 3.
    for (const Object* above = &canvas.Owner(); above; above = above->Parent())
        if (auto* outer = above->Get<Canvas>()) order += outer->SortingOrder();
    return std::tuple(-int(root.Mode()), camera ? camera->depth : 0, order);
}

void Canvases::Update() {
    // Canvases get their size first, as layouts are worked out within it.
    for (size_t i = 0; i < canvases.size(); ++i)
        canvases[i]->Fit();
    World::Current().Part<Layouts>().Rebuild();
    // The version is noted before collecting, so a change made during that leads to another round
    // at the next update. The two start out different, which forces the first one.
    if (std::exchange(collectedVersion, treeVersion) == treeVersion) return;
    // Equal ones stay in the order in which they were enabled.
    std::stable_sort(canvases.begin(), canvases.end(),
                     [](Canvas* one, Canvas* other) { return PlaceOf(*one) < PlaceOf(*other); });
    for (size_t i = 0; i < canvases.size(); ++i)
        canvases[i]->contents.Collect(*canvases[i]);
}

Canvases::Hit Canvases::HitAt(glm::vec2 place, bool isFinger) {
    Update();
    for (size_t i = canvases.size(); i-- > 0;) {
        Canvas& canvas = *canvases[i];
        Camera* camera = canvas.ViewingCamera();
        // Without a camera, a canvas in the world can't be seen, while others lie on the screen
        // itself.
        const bool isSeen = camera ? camera->IsActiveAndEnabled() && camera->PixelRect().Contains(place)
                                   : canvas.Root().Mode() != CanvasMode::World;
        if (!isSeen) continue;
        const float smallest = isFinger ? canvas.MinTouchTarget() : 0;
        if (Object* object = canvas.contents.HitAt(canvas.FromScreen(place), smallest))
            return {object, camera};
    }
    return {};
}

void Canvases::Draw(const Camera* camera, DrawList* drawn) {
    DrawList& list = *drawn;
    for (size_t i = 0; i < canvases.size(); ++i) {
        Canvas& canvas = *canvases[i];
        const CanvasMode mode = canvas.Root().Mode();
        const int layer = canvas.Owner().Layer();
        // A canvas in the world shows up in any camera that shows its layer. The others belong to
        // one camera, or to the screen if both sides are null.
        const bool isShown = mode == CanvasMode::World ? camera && camera->ShowsLayer(layer)
                                                       : canvas.ViewingCamera() == camera;
        if (!isShown) continue;
        // In the world, canvases are sorted by their depth among other things. The rest go in a
        // layer of their own, with their index in the sorted list as order.
        if (mode == CanvasMode::World)
            list.SetOrder({.order = canvas.SortingOrder(),
                           .depth = list.DepthAt(canvas.Owner().transform.WorldPosition())});
        else
            list.SetOrder({.layer = inFrontOfTheWorld, .order = int(i)});
        const glm::vec2 half = list.View().halfSize;
        canvas.contents.Draw(list, {glm::vec2(list.View().origin) - half, 2.0f * half}, canvas);
    }
}

}  // namespace engine
