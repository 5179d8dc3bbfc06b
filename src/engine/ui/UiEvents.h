#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>

#include "engine/references/Ref.h"

namespace engine {

class Camera;
class Object;

enum class PointerButton { Left, Right, Middle };  // a finger is always the left one
enum class MoveDirection { Left, Up, Right, Down, None };
BOOST_DESCRIBE_ENUM(MoveDirection, Left, Up, Right, Down, None)

/// What a mouse or a finger does. Places are in pixels of the screen.
struct PointerEvent {
    int pointer = -1;  // below 0 for the mouse
    PointerButton button = PointerButton::Left;
    glm::vec2 place{0};
    glm::vec2 pressPlace{0};  // where the press began
    glm::vec2 moved{0};       // since the last event
    glm::vec2 scrolled{0};    // in notches; up and right are positive
    Ref<Camera> camera;       // shows what was hit; null if that lies on the screen itself
};

/// The player wants to move on to another control.
struct MoveEvent {
    MoveDirection direction;
    Ref<Object> next;  // a handler may set what is selected next
};

// Components implement these to hear of events. A pointer tells the topmost object under it or, if that has
// no such component, the nearest one above it in the tree that does. All enabled ones there hear the event.

/// These two go to all objects from there up.
struct PointerEnterHandler {
    virtual void OnPointerEnter(const PointerEvent&) = 0;
};
struct PointerExitHandler {
    virtual void OnPointerExit(const PointerEvent&) = 0;
};

struct PointerDownHandler {
    virtual void OnPointerDown(const PointerEvent&) = 0;
};
/// Goes to what was pressed, wherever the pointer is now.
struct PointerUpHandler {
    virtual void OnPointerUp(const PointerEvent&) = 0;
};
/// Pressed and released on the same object, unless another one has taken over the drag.
struct PointerClickHandler {
    virtual void OnPointerClick(const PointerEvent&) = 0;
};

/// Begins once a pressed pointer has moved far enough. If another object handles the drag, what was pressed
/// loses the pointer.
struct DragHandler {
    /// For controls that follow every movement of a finger, such as a slider.
    virtual bool DragsAtOnce() const { return false; }
    /// The pointer was pressed, and a drag may follow.
    virtual void OnDragPrepared(const PointerEvent&) {}
    virtual void OnDragBegun(const PointerEvent&) {}
    virtual void OnDragged(const PointerEvent&) = 0;
    virtual void OnDragEnded(const PointerEvent&) {}
};
struct ScrollHandler {
    virtual void OnScroll(const PointerEvent&) = 0;
};

// These go to the selected object only.

struct SelectHandler {
    virtual void OnSelect() = 0;
};
struct DeselectHandler {
    virtual void OnDeselect() = 0;
};
struct MoveHandler {
    virtual void OnMove(MoveEvent&) = 0;
};
struct SubmitHandler {
    virtual void OnSubmit() = 0;
};
struct CancelHandler {
    virtual void OnCancel() = 0;
};

}  // namespace engine
