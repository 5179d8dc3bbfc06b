#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiEvents.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// What only shows something answers a touch, too: it wobbles. Whoever touches it must find a graphic there
/// that catches pointers.
class NodsWhenTouched : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

private:
    std::vector<Ref<Object>> nodding;  // none: itself
    Ref<SoundDef> sound;

    BOOST_DESCRIBE_CLASS(NodsWhenTouched, (Component), (), (), (nodding, sound))
};

}  // namespace quib
