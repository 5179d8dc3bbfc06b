#pragma once

#include <string_view>

namespace quib {

/// The pictures that explain a battle during its tutorial dialogue. Implemented by a component.
class DialogueLesson {
public:
    /// Replaces the current topic, such as "SoloAttack"; an empty name hides it. "SoloAttack-2" shows only
    /// its second picture. `backgroundActive` dims the rest of the screen.
    virtual void ChangeTutoWindow(std::string_view tutoWindow, bool backgroundActive) = 0;

protected:
    ~DialogueLesson() = default;
};

}  // namespace quib
