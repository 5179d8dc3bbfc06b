#pragma once

#include <glm/vec3.hpp>
#include <vector>

#include "engine/basics/Rect.h"
#include "engine/ui/DrawLevels.h"

namespace engine {

class Canvas;
class CanvasGroup;
class DrawList;
class Object;
class UiGraphic;
class UiMask;
class UiRect;

/// Everything on a canvas, from back to front: children lie above their parents, in their order.
class CanvasContents {
public:
    void Collect(const Canvas& canvas);

    /// Uses the DrawOrder::sequence that the list has now, and those above it.
    void Draw(DrawList& list, const Rect& area, Canvas& canvas);

    /// The topmost object there that catches pointers. Controls count as at least `smallest` wide and high,
    /// unless another control is in the way.
    Object* HitAt(glm::vec3 place, float smallest);

private:
    struct Group {
        const CanvasGroup* group;
        int outer;  // an index, or -1
        float alpha = 1;
    };
    struct Mask {
        UiRect* rect;
        int outer;
        Rect clip;
    };
    struct Item {
        UiGraphic* graphic;
        UiRect* rect;
        int group, mask;
        bool isControl;
        uint32_t transformVersion = 0;
        Rect localRect{};
        Rect bounds{};  // in 2D world coordinates
    };
    /// The innermost group and mask around an object.
    struct Scope {
        int group = -1, mask = -1;
    };

    Scope Enter(Object& object, Scope scope);
    Scope ScopeAround(Object* object);
    void Collect(const Canvas& canvas, Object& object, Scope scope);
    void Update();
    void UpdateBounds(Item& item);

    std::vector<Group> groups;
    std::vector<Mask> masks;
    std::vector<Item> items;
    DrawLevels levels;
};

}  // namespace engine
