#pragma once

#include "battle/elements/markers/DialogueMarkerElement.h"
#include "battle/grid/elements/MovingElement.h"

namespace quib {

/// Makes a character walk or jump here when a dialogue says so. If the dialogue is skipped, he goes back to
/// where he stood before it.
class MovementMarkerElement : public DialogueMarkerElement {
public:
    enum class MovementTarget { None = 0, Quib = 1, Zendri = 2, Boss = 3, TargetMarkerId = 4 };
    BOOST_DESCRIBE_NESTED_ENUM(MovementTarget, None, Quib, Zendri, Boss, TargetMarkerId)

    Routine MarkerCoroutine() override;
    void Reset() override;
    /// Null if he isn't there.
    MovingElement* GetTargetElement() const;

    MovementTarget target = MovementTarget::None;
    std::string targetMarkerId;  // of his component TargetMarkerId
    bool teleport = false;
    float speed = 0;                   // in units per second; 0: his usual one
    glm::ivec2 faceDirectionAfter{0};  // (0, 0): stays as it is
    float faceDirectionDelay = 0;      // seconds
    bool damageOnReset = false;
    int damageAmount = 0;

private:
    Routine Move(Ref<MovingElement> element);

    RoutineHandle moving;

    BOOST_DESCRIBE_CLASS(MovementMarkerElement, (DialogueMarkerElement),
                         (target, targetMarkerId, teleport, speed, faceDirectionAfter, faceDirectionDelay,
                          damageOnReset, damageAmount),
                         (), ())
};

}  // namespace quib
