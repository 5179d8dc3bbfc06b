#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace quib {

/// A line that stays while one plays can be touched: "Tap my face!" means any of his faces. The hero who says
/// it is selected; whoever else speaks hops. A DialogueAvatar below it knows who that is.
class SpeakerButton : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

private:
    BOOST_DESCRIBE_CLASS(SpeakerButton, (Component), (), (), ())
};

}  // namespace quib
