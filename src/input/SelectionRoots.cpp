/*
 * Keeps the roots of menus in the order they were pushed, each with the control last selected in
 * it, and puts the event system's selection back there. Remember writes that control, and Restore
 * reads it or falls back on the defaults. A root that is inactive stays registered but is passed
 * over by Top, so the next active one below it gets the selection.
 */
#include "input/SelectionRoots.h"

#include <algorithm>

#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"

namespace quib {

static bool IsValid(const Selectable* control) {
    return control && control->Owner().IsActiveInTree() && control->IsInteractable();
}

static EventSystem& Events() {
    return World::Current().Part<EventSystem>();
}

bool SelectionRoots::IsSelectionValid() {
    const Object* selected = Events().Selected();
    return selected && IsValid(selected->Get<Selectable>());
}

SelectionRoots::SelectionRoot* SelectionRoots::Find(const Object& root) {
    auto found = std::ranges::find_if(roots, [&](const SelectionRoot& entry) { return entry.root == &root; });
    return found == roots.end() ? nullptr : &*found;
}

SelectionRoots::SelectionRoot* SelectionRoots::Top() {
    const auto top = std::find_if(roots.rbegin(), roots.rend(), [](const SelectionRoot& entry) {
        return entry.root && entry.root->IsActiveInTree();
    });
    return top == roots.rend() ? nullptr : &*top;
}

void SelectionRoots::SelectDefaultToConfirm() {
    SelectionRoot* top = Top();
    if (!top || !top->confirmActivatesDefault) return;
    // Forgetting the last control makes Restore take the first usable default.
    top->lastSelection = nullptr;
    Restore();
}

void SelectionRoots::Push(Object& root, Controls defaultSelection, bool confirmActivatesDefault) {
    if (Find(root)) return LogWarning("Selection root '{0}' already registered.", root.Name());
    roots.push_back({&root, nullptr, std::move(defaultSelection), confirmActivatesDefault});
}

void SelectionRoots::SetDefault(const Object& root, Controls defaultSelection) {
    SelectionRoot* entry = Find(root);
    if (!Check(entry, "SetDefaultSelection: Root '{0}' not registered.", root.Name())) return;
    entry->defaultSelection = std::move(defaultSelection);
}

void SelectionRoots::Pop(const Object& root) {
    if (SelectionRoot* entry = Find(root)) roots.erase(roots.begin() + (entry - roots.data()));
}

void SelectionRoots::Restore() {
    // Must come before Top(), because erasing moves the entries its pointer refers to.
    std::erase_if(roots, [](const SelectionRoot& entry) { return !entry.root; });
    SelectionRoot* top = Top();
    if (!top) return LogWarning("Could not restore selection, no suitable target in stack.");

    // A default that gets chosen is stored as the last selection, so later calls return to it
    // while it is usable. If none is usable, the current selection is left alone.
    if (!IsValid(top->lastSelection.Get())) {
        const auto& controls = top->defaultSelection;
        const auto first = std::ranges::find_if(controls, IsValid, &Ref<Selectable>::Get);
        if (first == controls.end()) return;
        top->lastSelection = *first;
    }
    Events().Select(&top->lastSelection->Owner());
}

void SelectionRoots::Remember(Object& selection) {
    auto* control = selection.Get<Selectable>();
    if (!control)
        return LogWarning("Selected game object '{0}' does not have a Selectable component",
                          selection.Name());
    // The search below dereferences the roots, so entries whose object is gone have to go first.
    // For nested roots, the one pushed last gets the control, even if it is inactive.
    std::erase_if(roots, [](const SelectionRoot& entry) { return !entry.root; });
    const auto top = std::find_if(roots.rbegin(), roots.rend(),
                                  [&](const SelectionRoot& entry) { return selection.IsBelow(*entry.root); });
    if (top == roots.rend())
        return LogWarning("Could not update last selection, no root registered for '{0}'", selection.Name());
    top->lastSelection = control;
}

}  // namespace quib
