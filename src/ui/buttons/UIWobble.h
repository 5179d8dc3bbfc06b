#pragma once

#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiEvents.h"

namespace quib {

class SoundDef;

/// Makes something that can't be pressed respond to touch, with a wobble and a sound. Needs a graphic that
/// catches pointers, on its object or below it.
class UIWobble : public UiComponent, public PointerDownHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;

protected:
    void OnDisabled() override;

private:
    Routine Wobble();

    Ref<SoundDef> sound;
    float most = 0.2f;  // fraction of its size

    glm::vec3 usual{1};  // its scale at rest
    RoutineHandle wobbling;

    BOOST_DESCRIBE_CLASS(UIWobble, (UiComponent), (), (), (sound, most))
};

}  // namespace quib
