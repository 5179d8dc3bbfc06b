#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class EffectViewer;

/// Plays one entry of an EffectViewer when the button beside it is pressed.
class ChoiceButton : public Component {
public:
    Ref<EffectViewer> viewer;
    std::string choice;

protected:
    void OnEnabled() override;

private:
    void Pressed();

    BOOST_DESCRIBE_CLASS(ChoiceButton, (Component), (viewer, choice), (), ())
};

}  // namespace quib
