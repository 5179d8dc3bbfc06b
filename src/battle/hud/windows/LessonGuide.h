#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace engine {
struct Finger;
}

namespace quib {

/// A hand that demonstrates what the lesson asks for, on the field or on a button, for players who can't
/// read. It appears when the player hasn't tried anything for a while, or taps where a drag is needed, but
/// not for those who play with keys. Sits on the same object as the TutoWindow.
class LessonGuide : public Component {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    struct HandMotion {
        glm::vec2 from, to;  // on the screen, in pixels; a press if they are the same
    };
    std::optional<HandMotion> FindHandMotion() const;
    std::optional<HandMotion> OnField(const std::string& topic) const;
    bool IsBusy() const;
    void Tapped(const Finger&) { waited = patience; }

    Ref<Object> hand;  // its pivot is the tip of its finger
    float patience = 2.5f, seconds = 1.6f;

    float waited = 0;

    BOOST_DESCRIBE_CLASS(LessonGuide, (Component), (), (), (hand, patience, seconds))
};

}  // namespace quib
