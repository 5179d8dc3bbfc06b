#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiEvents.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Makes a display wobble when it is touched. Needs a graphic that catches pointers.
class WobblesWhenTouched : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

private:
    std::vector<Ref<Object>> wobblingObjects;  // empty: its own object
    Ref<SoundDef> sound;

    BOOST_DESCRIBE_CLASS(WobblesWhenTouched, (Component), (), (), (wobblingObjects, sound))
};

}  // namespace quib
