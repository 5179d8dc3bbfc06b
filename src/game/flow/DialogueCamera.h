#pragma once

namespace engine {
class Object;
}

namespace quib {

/// What dialogues ask of whatever moves the camera in a battle or in the house. It stands beside the rig of
/// that place.
class DialogueCamera {
public:
    /// Goes to somebody and stays with him. A zoom of 0 leaves it as it is.
    virtual void LookAt(engine::Object& /*who*/, float /*zoom*/) {}
    /// Does again what it does without dialogues.
    virtual void LookBack(float zoom) = 0;

protected:
    ~DialogueCamera() = default;
};

}  // namespace quib
