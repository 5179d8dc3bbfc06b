#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace engine {
class Object;
class Selectable;
}  // namespace engine

namespace quib {

/// Restores the selection when it is lost: to the control last selected in the topmost menu, or to the first
/// usable one of the menu's defaults.
class SelectionRoots {
public:
    using Controls = std::vector<Ref<Selectable>>;  // in order of preference

    /// With `confirmActivatesDefault`, a press while nothing is selected activates the default control.
    void Push(Object& root, Controls defaultSelection, bool confirmActivatesDefault = false);
    void SetDefault(const Object& root, Controls defaultSelection);
    void Pop(const Object& root);
    bool IsEmpty() const { return roots.empty(); }

    void Restore();
    /// Selects the default control of the topmost menu, if a press may activate it unseen.
    void SelectDefaultToConfirm();
    /// Called when the selection has changed.
    void Remember(Object& selection);

    /// Whether something usable is selected.
    static bool IsSelectionValid();

private:
    struct SelectionRoot {
        Ref<Object> root;
        Ref<Selectable> lastSelection;
        Controls defaultSelection;
        bool confirmActivatesDefault = false;
    };

    SelectionRoot* Find(const Object& root);
    SelectionRoot* Top();

    std::vector<SelectionRoot> roots;  // the last is on top
};

}  // namespace quib
