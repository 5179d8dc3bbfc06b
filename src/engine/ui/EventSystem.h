#pragma once

#include <map>
#include <vector>

#include "engine/frame/World.h"
#include "engine/input/Fingers.h"
#include "engine/ui/UiEvents.h"

namespace engine {

/// Brings pointers and keys to the UI, and knows which control is selected:
///
///     auto& events = world.Part<EventSystem>();
///     events.Select(&button.Owner());
///     events.Submit();
///
/// All calls take effect at once. UiInput makes them from the devices' events, and tests make them by hand.
class EventSystem : public WorldPart, public UiArea {
public:
    static constexpr int mouse = Fingers::mouse;

    EventSystem();

    /// The object that keys and gamepads act on, or null. It stays selected while it can't be used.
    Object* Selected() const { return selected.Get(); }
    /// Tells the old one first, then the new one.
    void Select(Object* object);

    // These go to the selected object, unless a group above it forbids its use.
    void Move(MoveDirection direction);
    void Submit();
    void Cancel();

    /// The mouse is always there, a finger from its first event to its release.
    void MovePointer(int pointer, glm::vec2 place);
    void Press(int pointer, PointerButton button = PointerButton::Left);
    void Release(int pointer, PointerButton button = PointerButton::Left);
    void Scroll(int pointer, glm::vec2 notches);
    /// Releases everything that is held, without any clicks.
    void ReleaseAll();

    /// Whether any part of the UI catches pointers there.
    bool Covers(glm::vec2 place) const override;

    /// In pixels. A pressed pointer that moves farther starts to drag.
    float dragThreshold = 12;

private:
    struct Pressed {
        Ref<Object> object;  // hears when the pointer is released
        Ref<Object> clickable;
        Ref<Object> draggable;
        glm::vec2 place{0};
        bool isDown = false;
        bool dragsAtOnce = false;
        bool isDragging = false;
    };
    struct Pointer {
        glm::vec2 place{0};
        Ref<Object> over;
        Ref<Camera> camera;
        std::vector<Ref<Object>> entered;  // what it is over, and everything above that in the tree
        Pressed pressed[3];                // by button
    };

    PointerEvent Describe(int id, PointerButton button);
    void UpdateHover(int id);
    void Enter(int id, Object* object);
    void Drag(int id, PointerButton button, glm::vec2 moved);
    void UpdateAllHovers();
    Object* Listener() const;

    std::map<int, Pointer> pointers;
    Ref<Object> selected;
};

}  // namespace engine
