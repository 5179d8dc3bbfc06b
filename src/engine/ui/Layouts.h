#pragma once

#include <vector>

#include "engine/frame/World.h"
#include "engine/ui/LayoutItem.h"

namespace engine {

class Object;

/// Updates the layouts that have changed: once a frame before drawing, or at once on request.
class Layouts : public WorldPart {
public:
    /// Call this when an object's size, its children or its wishes have changed. Does nothing if no layout is
    /// affected.
    void Mark(Object& object);

    /// Lays out everything that was marked.
    void Rebuild();
    /// Lays out an object, with all connected layouts on it and below.
    void Rebuild(Object& root);

    /// The size that an object wants, from all its components together.
    static LayoutSize Measure(Object& object, int axis);

private:
    void Arrange(Object& object, int axis);

    std::vector<Ref<Object>> marked;
    const Object* rebuilt = nullptr;  // the root that is being laid out, or null
};

}  // namespace engine
