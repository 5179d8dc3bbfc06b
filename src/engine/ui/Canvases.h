#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "engine/frame/World.h"
#include "engine/references/Ref.h"

namespace engine {

class Camera;
class Canvas;
class DrawList;
class Object;

/// All enabled canvases, and how they lie above each other.
class Canvases : public WorldPart {
public:
    Canvases();

    void Add(Canvas& canvas);
    void Remove(Canvas& canvas);
    /// Call this when graphics were added or removed, or have moved in the tree.
    void TreeChanged() { ++treeVersion; }

    struct Hit {
        Object* object = nullptr;
        Ref<Camera> camera;
    };
    /// The topmost object that catches pointers at this place of the screen.
    Hit HitAt(glm::vec2 place, bool isFinger);

    /// Draws what this camera shows. Null stands for the screen itself, in pixels.
    void Draw(const Camera* camera, DrawList* list);

private:
    static constexpr int inFrontOfTheWorld = 1 << 20;  // a sorting layer

    void Update();

    std::vector<Canvas*> canvases;  // from the back to the front
    uint32_t treeVersion = 1;
    uint32_t collectedVersion = 0;  // the treeVersion at which the canvases were last sorted
};

}  // namespace engine
