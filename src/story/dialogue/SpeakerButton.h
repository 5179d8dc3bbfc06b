#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace quib {

/// Makes the face beside an invitation respond to taps, for lines such as "Tap my face!". The face hops, and
/// if it belongs to a hero, he is selected. A DialogueAvatar below it tells whose face it is.
class SpeakerButton : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

private:
    BOOST_DESCRIBE_CLASS(SpeakerButton, (Component), (), (), ())
};

}  // namespace quib
