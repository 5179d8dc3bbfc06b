/*
 * Collects the roots of changed layouts and arranges each tree from the outside in. Mark finds the
 * root, Rebuild works through the marked ones, and Arrange walks a tree once for widths and once
 * for heights. The root in progress is remembered, so that changes made by its own layout don't
 * mark it again.
 */
#include "engine/ui/Layouts.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/LayoutElement.h"

namespace engine {

/// Calls `act` for all enabled components of this kind.
template <class T, class Act>
static void ForEach(const Object& object, const Act& act) {
    const auto components = object.Components();  // a copy: one may add others
    for (Component* component : components)
        if (auto* found = dynamic_cast<T*>(component); found && component->IsActiveAndEnabled()) act(*found);
}

static bool IsLaidOut(const Object& object) {
    const auto& components = object.Components();
    return std::any_of(components.begin(), components.end(), [](Component* component) {
        return component->IsActiveAndEnabled() && dynamic_cast<LayoutController*>(component);
    });
}

// The object needs no layout of its own: a plain child marks its parent's layout. The climb stops
// at the first parent without one, so layouts further up are not affected.
void Layouts::Mark(Object& object) {
    // Directly nested layouts depend on each other, so they are done together.
    Object* root = IsLaidOut(object) ? &object : nullptr;
    for (Object* above = object.Parent(); above && IsLaidOut(*above); above = above->Parent())
        root = above;
    if (!root || root == rebuilt) return;
    if (std::find(marked.begin(), marked.end(), root) == marked.end()) marked.push_back(root);
}

void Layouts::Rebuild() {
    // A call from within a layout does nothing; what is marked waits for a later pass or call.
    if (rebuilt) return;
    constexpr int mostPasses = 10;  // one layout can cause another
    for (int pass = 0; !marked.empty(); ++pass) {
        if (pass == mostPasses) {
            LogWarning("{0}: its layout never comes to rest", marked[0] ? marked[0]->Path() : "");
            return marked.clear();
        }
        // The list is emptied first, so marks made during this pass go into the next one and don't
        // disturb the loop.
        for (const auto& root : std::exchange(marked, {}))
            if (root) Rebuild(*root);
    }
}

void Layouts::Rebuild(Object& root) {
    // The previous root is put back afterwards, so one rebuild can run inside another.
    const Object* outer = std::exchange(rebuilt, &root);
    Arrange(root, 0);
    Arrange(root, 1);
    rebuilt = outer;
}

void Layouts::Arrange(Object& object, int axis) {
    // An object without a layout ends the walk, just as it ends the climb in Mark.
    if (!object.IsActiveInTree() || !IsLaidOut(object)) return;
    ForEach<SelfLayoutController>(object, [&](SelfLayoutController& own) { own.SetLayout(axis); });
    ForEach<LayoutController>(object, [&](LayoutController& controller) {
        if (!dynamic_cast<SelfLayoutController*>(&controller)) controller.SetLayout(axis);
    });
    // Goes by index and asks for the size each time, because laying out may change the children.
    for (size_t i = 0; i < object.Children().size(); ++i)
        Arrange(*object.Children()[i], axis);
}

LayoutSize Layouts::Measure(Object& object, int axis) {
    LayoutSize sum;
    ForEach<LayoutItem>(object, [&](LayoutItem& item) {
        const LayoutSize size = item.Measure(axis);
        sum.least = std::max(sum.least, size.least);
        sum.preferred = std::max(sum.preferred, size.preferred);
        sum.flexible = std::max(sum.flexible, size.flexible);
    });
    ForEach<LayoutElement>(object, [&](LayoutElement& element) { element.OverrideSize(sum, axis); });
    sum.preferred = std::max(sum.preferred, sum.least);
    return sum;
}

}  // namespace engine
