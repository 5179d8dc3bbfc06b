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

/// What a mouse or a finger does. Places are pixels of the screen.
struct PointerEvent {
    int pointer = -1;  // below 0 for mice
    PointerButton button = PointerButton::Left;
    glm::vec2 place{0};
    glm::vec2 pressPlace{0};  // where the press began
    glm::vec2 moved{0};       // since the last event
    glm::vec2 scrolled{0};    // in notches; up and right are above 0
    Ref<Camera> camera;  // through which the player sees what was hit; none: it lies on the screen itself
};

/// The player wants to go on to another control.
struct MoveEvent {
    MoveDirection direction;
    Ref<Object> next;  // a handler may name what is selected next
};

// Components that want to hear of something implement these. A pointer tells the topmost thing under it: the
// nearest object on the way up that has such a component, and there all of them that are enabled.

/// These two go to all objects on the way up.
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
/// Pressed and released on the same object, without a drag that belongs to another one.
struct PointerClickHandler {
    virtual void OnPointerClick(const PointerEvent&) = 0;
};

/// Once the pointer has moved far enough while it is pressed. What was pressed loses the pointer if another
/// object handles the drag.
struct DragHandler {
    /// For things that follow every movement of a finger, such as a slider.
    virtual bool DragsAtOnce() const { return false; }
    /// It is pressed; perhaps a drag follows.
    virtual void OnDragPrepared(const PointerEvent&) {}
    virtual void OnDragBegun(const PointerEvent&) {}
    virtual void OnDragged(const PointerEvent&) = 0;
    virtual void OnDragEnded(const PointerEvent&) {}
};
struct ScrollHandler {
    virtual void OnScroll(const PointerEvent&) = 0;
};

// The following go to the selected object only.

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
