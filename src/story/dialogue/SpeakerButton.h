#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace quib {

/// Makes the face beside a line that stays during play answer to taps: "Tap my face!" means this one, too. A
/// hero who speaks is selected, anybody else hops. A DialogueAvatar below it knows who it is.
class SpeakerButton : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

private:
    BOOST_DESCRIBE_CLASS(SpeakerButton, (Component), (), (), ())
};

}  // namespace quib
