/*
 * Turns the input of pointers and keys into calls to handlers on objects. For each pointer it
 * keeps the place, the objects entered and the state of each button. Press decides which objects
 * get the click, the drag and the release, and later events go by that, even if the pointer has
 * moved elsewhere. Handlers may call back into this class, so state is mostly updated before they
 * are notified.
 */
#include "engine/ui/EventSystem.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Canvases.h"

namespace engine {
namespace {

template <class Handler>
Handler* AsHandler(Component* component) {
    // Disabled components count as missing, so a search goes on past them to the parents.
    return component->IsActiveAndEnabled() ? dynamic_cast<Handler*>(component) : nullptr;
}

/// The nearest object with such a component, going up the tree.
template <class Handler>
Object* FindHandler(Object* from) {
    for (Object* object = from; object; object = object->Parent())
        for (Component* component : object->Components())
            if (AsHandler<Handler>(component)) return object;
    return nullptr;
}

/// Calls all such components of one object.
template <class Handler, class... Args>
void Notify(Object* object, void (Handler::*method)(Args...), std::type_identity_t<Args>... args) {
    if (!object) return;
    auto components = object->Components();  // a copy: a handler may add some
    for (Component* component : components) {
        try {
            // Checked just before each call, so a handler that disables a later component keeps it
            // from being called. An exception doesn't stop the others.
            if (auto* handler = AsHandler<Handler>(component)) (handler->*method)(args...);
        } catch (...) {
            LogCurrentException(component, "a UI event");
        }
    }
}

}  // namespace

constexpr PointerButton allButtons[] = {PointerButton::Left, PointerButton::Right, PointerButton::Middle};

EventSystem::EventSystem() {
    World::Current().Part<Fingers>().SetUiArea(this);
    World::Current().OnUiEvents.Subscribe(this, &EventSystem::UpdateAllHovers);
}

void EventSystem::Select(Object* object) {
    if (selected == object) return;
    Ref<Object> before = selected;
    // Set before anyone is told, so that a handler of OnDeselect can select something else and
    // have that stand.
    selected = object;
    Notify(before.Get(), &DeselectHandler::OnDeselect);
    if (selected == object) Notify(object, &SelectHandler::OnSelect);  // else it has been deselected already
}

Object* EventSystem::Listener() const {
    // An object in a group that can't be used stays selected but hears nothing until the group can
    // be used again.
    return selected && CanvasGroup::Over(*selected).isInteractable ? selected.Get() : nullptr;
}

void EventSystem::Move(MoveDirection direction) {
    MoveEvent event{direction, {}};
    Notify(Listener(), &MoveHandler::OnMove, event);
    // The handlers fill in where to go; if none does, the selection stays.
    if (event.next) Select(event.next.Get());
}

void EventSystem::Submit() {
    Notify(Listener(), &SubmitHandler::OnSubmit);
}

void EventSystem::Cancel() {
    Notify(Listener(), &CancelHandler::OnCancel);
}

PointerEvent EventSystem::Describe(int id, PointerButton button) {
    const Pointer& pointer = pointers[id];
    return {.pointer = id,
            .button = button,
            .place = pointer.place,
            .pressPlace = pointer.pressed[int(button)].place,
            .camera = pointer.camera};
}

void EventSystem::MovePointer(int id, glm::vec2 place) {
    Pointer& pointer = pointers[id];
    // Has to be taken before the old place is overwritten.
    glm::vec2 moved = place - pointer.place;
    pointer.place = place;
    UpdateHover(id);
    for (PointerButton button : allButtons)
        if (pointer.pressed[int(button)].draggable) Drag(id, button, moved);
}

void EventSystem::Drag(int id, PointerButton button, glm::vec2 moved) {
    Pressed& pressed = pointers[id].pressed[int(button)];
    PointerEvent event = Describe(id, button);
    event.moved = moved;
    if (!pressed.isDragging) {
        // Measured from where the press began, not from the last move. With a threshold of 10, a
        // press at (100, 100) is no drag yet at (106, 108), which is exactly 10 away.
        if (!pressed.dragsAtOnce && glm::distance(event.place, pressed.place) <= dragThreshold) return;
        pressed.isDragging = true;
        // Dragging a list by a button on it takes the press away from the button: it is told that
        // the pointer is up, and there will be no click. The object is cleared first so that
        // Release doesn't tell it again. If one object handles both, it keeps its press.
        if (pressed.object != pressed.draggable) {
            Ref<Object> robbed = std::exchange(pressed.object, {});
            pressed.clickable = {};
            Notify(robbed.Get(), &PointerUpHandler::OnPointerUp, event);
        }
        Notify(pressed.draggable.Get(), &DragHandler::OnDragBegun, event);
    }
    Notify(pressed.draggable.Get(), &DragHandler::OnDragged, event);
}

void EventSystem::Press(int id, PointerButton button) {
    Pointer& pointer = pointers[id];
    UpdateHover(id);
    Object* over = pointer.over.Get();
    // Pressing anything outside the selected object, even empty space, deselects it. Selecting
    // something new is left to the handlers.
    if (selected && FindHandler<SelectHandler>(over) != selected.Get()) Select(nullptr);

    Pressed& pressed = pointer.pressed[int(button)];
    pressed = {};
    pressed.isDown = true;
    pressed.place = pointer.place;
    // Each search climbs the tree on its own, so they may end at different objects: on the text of
    // a button in a list, the button can get the click and the list the drag.
    pressed.clickable = FindHandler<PointerClickHandler>(over);
    pressed.draggable = FindHandler<DragHandler>(over);
    pressed.object = FindHandler<PointerDownHandler>(over);
    // Something that only handles clicks still counts as pressed, so it hears of the release and
    // can lose the press to a drag.
    if (!pressed.object) pressed.object = pressed.clickable;
    if (pressed.draggable) pressed.dragsAtOnce = pressed.draggable->Get<DragHandler>()->DragsAtOnce();
    PointerEvent event = Describe(id, button);
    Notify(pressed.object.Get(), &PointerDownHandler::OnPointerDown, event);
    // Sent at the press, before it is known whether a drag follows; OnDragEnded comes only if one
    // has begun.
    Notify(pressed.draggable.Get(), &DragHandler::OnDragPrepared, event);
}

void EventSystem::Release(int id, PointerButton button) {
    Pointer& pointer = pointers[id];
    UpdateHover(id);
    // Must come before the next line, which clears the place of the press.
    PointerEvent event = Describe(id, button);
    // Cleared before the handlers run, so that they find the button released if they cause another
    // call.
    Pressed pressed = std::exchange(pointer.pressed[int(button)], {});
    Notify(pressed.object.Get(), &PointerUpHandler::OnPointerUp, event);
    // A click needs the release to be over the same clickable object as the press. Leaving and
    // coming back in between is fine.
    if (pressed.clickable && FindHandler<PointerClickHandler>(pointer.over.Get()) == pressed.clickable.Get())
        Notify(pressed.clickable.Get(), &PointerClickHandler::OnPointerClick, event);
    if (pressed.isDragging) Notify(pressed.draggable.Get(), &DragHandler::OnDragEnded, event);
    // The mouse goes on hovering after a release, while a finger is gone and its pointer is
    // removed.
    if (id == mouse) return;
    Enter(id, nullptr);  // a lifted finger is over nothing
    pointers.erase(id);
}

void EventSystem::ReleaseAll() {
    // The ids are copied because Release removes fingers from the map being walked.
    std::vector<int> ids;
    for (const auto& [id, pointer] : pointers)
        ids.push_back(id);
    for (int id : ids) {
        for (PointerButton button : allButtons) {
            auto pointer = pointers.find(id);  // releasing a finger removes it
            if (pointer == pointers.end() || !pointer->second.pressed[int(button)].isDown) continue;
            // Without this, a pointer still over its object would click it.
            pointer->second.pressed[int(button)].clickable = {};
            Release(id, button);
        }
    }
}

void EventSystem::Scroll(int id, glm::vec2 notches) {
    UpdateHover(id);
    PointerEvent event = Describe(id, PointerButton::Left);
    event.scrolled = notches;
    Notify(FindHandler<ScrollHandler>(pointers[id].over.Get()), &ScrollHandler::OnScroll, event);
}

void EventSystem::UpdateHover(int id) {
    Pointer& pointer = pointers[id];
    // Anything but the mouse is a finger, for which small controls count as larger.
    Canvases::Hit hit = World::Current().Part<Canvases>().HitAt(pointer.place, id != mouse);
    // Updated even if the object stays the same, as events pass the camera on.
    pointer.camera = hit.camera;
    if (pointer.over != hit.object) Enter(id, hit.object);
}

/// Things appear, vanish, scroll and fade while a pointer rests.
void EventSystem::UpdateAllHovers() {
    for (const auto& [id, pointer] : pointers)
        UpdateHover(id);
}

void EventSystem::Enter(int id, Object* object) {
    Pointer& pointer = pointers[id];
    pointer.over = object;
    // The new chain is in place before any handler runs, so a nested call compares with it and
    // doesn't repeat these events.
    auto before = std::exchange(pointer.entered, {});
    for (Object* above = object; above; above = above->Parent())
        pointer.entered.push_back(above);
    auto now = pointer.entered;  // a copy: a handler may cause another call

    auto contains = [](const std::vector<Ref<Object>>& list, const Ref<Object>& item) {
        return std::find(list.begin(), list.end(), item) != list.end();
    };
    PointerEvent event = Describe(id, PointerButton::Left);
    // Objects in both chains hear nothing. Going from button A to button B on one panel, A is left
    // and B entered, but the panel stays entered. Exits go from the inside out, enters from the
    // outside in.
    for (const auto& left : before)
        if (!contains(now, left)) Notify(left.Get(), &PointerExitHandler::OnPointerExit, event);
    for (size_t i = now.size(); i-- > 0;)
        if (!contains(before, now[i])) Notify(now[i].Get(), &PointerEnterHandler::OnPointerEnter, event);
}

bool EventSystem::Covers(glm::vec2 place) const {
    // Asks as for a mouse, so the wider reach of small controls doesn't count here.
    return World::Current().Part<Canvases>().HitAt(place, false).object;
}

}  // namespace engine
