#pragma once

namespace engine {
class Object;
}

namespace quib {

/// How dialogues control the camera of a battle or of the house. Attached beside the camera rig.
class DialogueCamera {
public:
    /// Moves to a character and stays there. A zoom of 0 keeps the current one.
    virtual void LookAt(engine::Object& /*who*/, float /*zoom*/) {}
    /// Returns to normal.
    virtual void EndLookAt(float zoom) = 0;

protected:
    ~DialogueCamera() = default;
};

}  // namespace quib
