#pragma once

#include <vector>

#include "engine/basics/Rect.h"

namespace engine {
class Object;
}

namespace quib {

/// What dialogues ask of whatever moves the camera in a battle or in the house. It stands beside the rig of
/// that place.
class DialogueCamera {
public:
    /// Goes to a character and stays there. A zoom of 0 leaves it as it is.
    virtual void LookAt(engine::Object& /*who*/, float /*zoom*/) {}
    /// Goes back to what it does without dialogues.
    virtual void LookBack(float zoom) = 0;
    /// Where on the screen the things and people are that the dialogue is about, in parts of it from 0 to 1.
    /// The first one matters most.
    virtual std::vector<engine::Rect> Subjects() const { return {}; }

protected:
    ~DialogueCamera() = default;
};

}  // namespace quib
