#pragma once

#include <string_view>

namespace quib {

/// The pictures that explain a battle during a dialogue about it. Its display implements it, as a
/// component.
class DialogueLesson {
public:
    /// Shows this topic, such as "SoloAttack", instead of the one before; none if it is empty. "SoloAttack-2"
    /// is its second picture alone. With a background the rest of the screen is dimmed.
    virtual void ChangeTutoWindow(std::string_view tutoWindow, bool backgroundActive) = 0;
    /// Whether it is showing how to look around.
    virtual bool IsAboutCamera() const = 0;

protected:
    ~DialogueLesson() = default;
};

}  // namespace quib
