#pragma once

#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiEvents.h"

namespace quib {

class SoundDef;

/// What can't be pressed answers a touch all the same: it wobbles, and is heard. It needs a picture that
/// catches pointers, its own or one below it.
class UIWobble : public UiComponent, public PointerDownHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;

private:
    Routine Wobble();

    Ref<SoundDef> sound;
    float most = 0.2f;  // of its size

    glm::vec3 usual{1};  // its scale
    RoutineHandle wobbling;

    BOOST_DESCRIBE_CLASS(UIWobble, (UiComponent), (), (), (sound, most))
};

}  // namespace quib
