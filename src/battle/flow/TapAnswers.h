#pragma once

#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

class CellElement;

/// Every tap on the field gets an answer: monsters look up, sleepers snore, things wobble, and the floor
/// sounds like a step on it. It stands beside the Battleground and changes nothing in play.
class TapAnswers : public Component {
public:
    /// What is seen at this place of the ground answers.
    void Answer(glm::vec3 place);

private:
    void Nod(CellElement& touched);

    Ref<SoundDef> sleeper, thing, floor;  // the last one where the field has no sound of its own
    Ref<Object> floorEffect;              // on the cell

    BOOST_DESCRIBE_CLASS(TapAnswers, (Component), (), (), (sleeper, thing, floor, floorEffect))
};

}  // namespace quib
