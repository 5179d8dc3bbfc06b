#pragma once

#include <vector>

#include "engine/frame/World.h"
#include "engine/ui/LayoutItem.h"

namespace engine {

class Object;

/// Lays out again whatever has changed: once a frame before drawing, or at once when somebody needs to know.
class Layouts : public WorldPart {
public:
    /// Its size, its children or what it wants to be have changed. Does nothing if no layout cares.
    void Mark(Object& object);

    /// Lays out everything that was marked.
    void Rebuild();
    /// An object with all connected layouts on it and below.
    void Rebuild(Object& root);

    /// What an object would like to be, as all its components say together.
    static LayoutSize Measure(Object& object, int axis);

private:
    void Arrange(Object& object, int axis);

    std::vector<Ref<Object>> marked;
    const Object* rebuilt = nullptr;  // the root that is being laid out
};

}  // namespace engine
