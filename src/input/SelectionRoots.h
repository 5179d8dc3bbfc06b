#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace engine {
class Object;
class Selectable;
}  // namespace engine

namespace quib {

/// Knows where the selection belongs when it is lost: to the control that was last selected in the topmost
/// menu, or to the first of those the menu names.
class SelectionRoots {
public:
    using Controls = std::vector<Ref<Selectable>>;  // to be tried in this order

    /// With `confirmsFirst`, a press before anything is selected means the first of them.
    void Push(Object& root, Controls defaultSelection, bool confirmsFirst = false);
    void SetDefault(const Object& root, Controls defaultSelection);
    void Pop(const Object& root);
    bool IsEmpty() const { return roots.empty(); }

    void Restore();
    /// In the topmost menu.
    bool ConfirmsFirst();
    /// What has just been selected.
    void Remember(Object& selection);

    /// Something that keys can use now is selected.
    static bool IsSelectionValid();

private:
    struct SelectionRoot {
        Ref<Object> root;
        Ref<Selectable> lastSelection;
        Controls defaultSelection;
        bool confirmsFirst = false;
    };

    SelectionRoot* Find(const Object& root);
    SelectionRoot* Top();

    std::vector<SelectionRoot> roots;  // the last one is on top
};

}  // namespace quib
