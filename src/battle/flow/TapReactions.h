#pragma once

#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

class CellElement;

/// Answers every tap on the field: monsters look up, sleepers snore, things wobble, and the floor sounds like
/// a footstep. Belongs on the Battleground's object, and has no effect on play.
class TapReactions : public Component {
public:
    /// Whatever is visible at this point of the ground answers.
    void Answer(glm::vec3 place);

private:
    void Nod(CellElement& touched);

    Ref<SoundDef> sleeper, thing, floor;  // `floor` is for fields without a sound of their own
    Ref<Object> floorEffect;              // for fields without dust of their own

    BOOST_DESCRIBE_CLASS(TapReactions, (Component), (), (), (sleeper, thing, floor, floorEffect))
};

}  // namespace quib
