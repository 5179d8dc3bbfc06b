/*
 * Works out which control comes next when the player moves through an ordered list of items, which
 * are controls or inner loops in the other direction. UpdateLoop writes fixed neighbors into the
 * controls' navigation, while OnMove searches the list afresh and so respects items that have
 * since been hidden or disabled. Moves along the loop's own axis are handled here, and the others
 * go to the parent loop. That link is set by the parent's UpdateLoop, so moving from row to row
 * needs it to have run.
 */
#include "ui/navigation/UINavigationLoop.h"

#include <glm/gtx/norm.hpp>

#include "core/collections/PooledList.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/routines/Waits.h"
#include "engine/ui/Selectable.h"

namespace quib {

REGISTER_COMPONENT(UINavigationLoop)

namespace {

/// The component, if it is there and enabled.
template <class T>
T* FindActive(const Ref<Object>& item) {
    T* found = item ? item->Get<T>() : nullptr;
    return found && found->IsActiveAndEnabled() ? found : nullptr;
}

Selectable* FindUsable(const Ref<Object>& item) {
    auto* control = FindActive<Selectable>(item);
    return control && control->IsInteractable() ? control : nullptr;
}

}  // namespace

void UINavigationLoop::SetLoop(std::vector<Ref<Object>> items, Direction value) {
    loop = std::move(items);
    direction = value;
}

void UINavigationLoop::OnEnabled() {
    Start(UpdateInNextFrame());
}

/// All items exist by then.
Routine UINavigationLoop::UpdateInNextFrame() {
    co_await NextFrame();
    UpdateLoop();
}

void UINavigationLoop::UpdateLoop() {
    // Holds only usable items, so that neighbors are linked across hidden or disabled ones.
    PooledList<Object*> ring;
    for (const auto& item : loop) {
        if (!item) continue;
        // Unusable items are told too, so they know their loop if they become usable later.
        for (Component* component : item->Components())
            if (auto* loopItem = dynamic_cast<ILoopItem*>(component)) loopItem->SetIsPartOfLoop(this);
        const bool isControl = item->Get<Selectable>();
        if (!Check(isControl || item->Get<UINavigationLoop>(),
                   "UINavigationLoop: Loop can only contain Selectable or other loops (got {0})",
                   item->Path()))
            continue;
        if (isControl ? bool(FindUsable(item)) : bool(FindActive<UINavigationLoop>(item)))
            ring.push_back(item.Get());
    }
    // With three items, the first gets (0 + 3 - 1) % 3 = 2 as previous and 1 as next. Adding the
    // size first keeps the unsigned index from dropping below zero. A single item is its own
    // neighbor.
    for (size_t i = 0; i < ring.size(); ++i) {
        const Object& previous = *ring[(i + ring.size() - 1) % ring.size()];
        const Object& next = *ring[(i + 1) % ring.size()];
        if (auto* control = ring[i]->Get<Selectable>())
            SetExplicitNavigation(*control, previous, next);
        else
            ring[i]->Get<UINavigationLoop>()->SetPerpendicularNavigation(*this, previous, next);
    }
}

void UINavigationLoop::SetExplicitNavigation(Selectable& control, const Object& previous,
                                             const Object& next) const {
    auto resolve = [](const Object& neighbor) {
        auto* neighborLoop = neighbor.Get<UINavigationLoop>();
        auto* neighborControl = neighbor.Get<Selectable>();
        return neighborControl || !neighborLoop ? neighborControl : neighborLoop->GetFirstSelectable();
    };
    control.navigation.mode = NavigationMode::Explicit;
    Connect(control.navigation, resolve(previous), resolve(next));
}

// Sets one axis and leaves the other alone, so a row and the column around it can both write to
// the same control.
void UINavigationLoop::Connect(Navigation& navigation, Selectable* previous, Selectable* next) const {
    const bool isColumn = direction == Direction::TopToBottom;
    (isColumn ? navigation.up : navigation.left) = previous;
    (isColumn ? navigation.down : navigation.right) = next;
}

void UINavigationLoop::SetPerpendicularNavigation(UINavigationLoop& parent, const Object& previous,
                                                  const Object& next) {
    if (!Check(parent.direction != direction,
               "UINavigationLoop: Loops can only contain loops in the opposite direction ({0} is the same "
               "direction)",
               Owner().Path()))
        return;
    // A second parent would overwrite the first one's links, and parentLoop can hold only one.
    if (!Check(!parentLoop || parentLoop == &parent,
               "UINavigationLoop: Loops can only be in a single parent loop ('{0}' is in '{1}' and '{2}')",
               Owner().Path(), parentLoop ? parentLoop->Owner().Path() : "", parent.Owner().Path()))
        return;
    parentLoop = &parent;
    for (const auto& item : loop) {
        auto* control = item ? item->Get<Selectable>() : nullptr;
        if (control)
            parent.Connect(control->navigation, ResolveSelectableToLoop(*item, previous),
                           ResolveSelectableToLoop(*item, next));
        else
            Check(!item || !item->Get<UINavigationLoop>(),
                  "UINavigationLoop: Loops cannot be nested more than once ({0} is nested too deep)",
                  item ? item->Path() : "");
    }
}

/// The neighbor itself, or if it is a loop, its control nearest to the origin.
Selectable* UINavigationLoop::ResolveSelectableToLoop(const Object& origin, const Object& neighbor) {
    // The neighbor comes from the ring in UpdateLoop, so if it isn't a control it has a loop, and
    // the lookup below needs no null check.
    if (auto* control = neighbor.Get<Selectable>()) return control;
    Selectable* nearest = nullptr;
    float nearestDistance = 0;
    for (const auto& item : neighbor.Get<UINavigationLoop>()->loop) {
        Selectable* control = FindUsable(item);
        if (!control) continue;
        // Squared distances have the same order as real ones. On a tie the earlier item stays.
        const float distance =
            glm::distance2(item->transform.WorldPosition(), origin.transform.WorldPosition());
        if (!nearest || distance < nearestDistance) nearest = control, nearestDistance = distance;
    }
    return nearest;
}

int UINavigationLoop::FindItemIndex(const Object& item) const {
    for (size_t i = 0; i < loop.size(); ++i)
        if (loop[i] == &item) return int(i);
    return -1;
}

Selectable* UINavigationLoop::FindNextSelectable(const Object& current, MoveDirection move) {
    const bool isColumn = direction == Direction::TopToBottom;
    const MoveDirection back = isColumn ? MoveDirection::Up : MoveDirection::Left;
    const MoveDirection forward = isColumn ? MoveDirection::Down : MoveDirection::Right;
    // A move across this loop is passed to the parent, with this loop as the current item. A
    // column inside a row thus hands left and right to the row.
    if (move != back && move != forward)
        return parentLoop && move != MoveDirection::None ? parentLoop->FindNextSelectable(Owner(), move)
                                                         : nullptr;

    const int index = FindItemIndex(current);
    if (!Check(index >= 0, "UINavigationLoop: Item is not part of this loop ('{0}' not in '{1}')",
               current.Path(), Owner().Path()))
        return nullptr;
    const int count = int(loop.size());
    // Tries every other item once, nearest first. Going back from index 0 of 4 gives (0 + 4 - 1) %
    // 4 = 3, then 2 and 1. Without endless, the first step that wraps around ends the search.
    for (int distance = 1; distance < count; ++distance) {
        const int next = (index + (move == forward ? distance : count - distance)) % count;
        if (!endless && (next > index) != (move == forward)) break;
        Selectable* found = FindUsable(loop[next]);
        auto* inner = FindActive<UINavigationLoop>(loop[next]);
        if (!found && inner) found = inner->GetLastSelectable();
        if (!found && inner) found = inner->GetFirstSelectable();
        if (!found) continue;
        // OnSelect only reaches the loop that was handed to the control, so an outer loop notes
        // here which row was entered.
        lastSelectedIndex = next;
        return found;
    }
    return nullptr;
}

Selectable* UINavigationLoop::GetFirstSelectable() const {
    for (const auto& item : loop)
        if (Selectable* control = FindUsable(item)) return control;
    return nullptr;
}

Selectable* UINavigationLoop::GetLastSelectable() const {
    // SetLoop and SetItems keep the index, so it can lie beyond the end of a shorter new list.
    return size_t(lastSelectedIndex) < loop.size() ? FindUsable(loop[lastSelectedIndex]) : nullptr;
}

bool UINavigationLoop::OnMove(const Object& item, MoveEvent& event) {
    Selectable* next = FindNextSelectable(item, event.direction);
    // If nothing was found, event.next keeps the value it had.
    if (next) event.next = &next->Owner();
    return next;
}

void UINavigationLoop::OnSelect(const Object& item) {
    const int index = FindItemIndex(item);
    if (index >= 0) lastSelectedIndex = index;
}

}  // namespace quib
