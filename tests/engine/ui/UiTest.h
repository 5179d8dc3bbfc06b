#pragma once

#include "engine/EngineTest.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

/// Counts the events of controls.
struct EventCounter : Tracked {
    void Nothing() { ++count; }
    void Bool(bool value) { ++count, last = value; }
    void Float(float value) { ++count, last = value; }
    int count = 0;
    float last = -1;
};

/// A screen of 1280 x 720 pixels with a canvas of the same units.
class UiTest : public EngineTest {
protected:
    /// A component on the canvas, 100 x 100 by default. Places count from the lower left corner.
    template <class T>
    T& Place(const std::string& name, glm::vec2 middle, glm::vec2 size = {100, 100},
             Object* parent = nullptr) {
        Object& object = Object::Create(name, parent ? parent : &canvas.Owner());
        auto& rect = object.Add<UiRect>();
        rect.SetPlace(UiPlace::BottomLeft);
        rect.SetPivot({0.5f, 0.5f});
        rect.SetAnchoredPosition(middle);
        rect.SetSizeDelta(size);
        if constexpr (std::is_base_of_v<UiGraphic, T>) return object.Add<T>();
        object.Add<UiGraphic>();
        return object.Add<T>();
    }

    void Click(glm::vec2 place, int pointer = EventSystem::mouse) {
        events.MovePointer(pointer, place);
        events.Press(pointer);
        events.Release(pointer);
    }

    Canvas& canvas = Object::Create("canvas").Add<Canvas>();
    EventSystem& events = world.Part<EventSystem>();
};

}  // namespace engine
