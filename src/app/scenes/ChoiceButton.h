#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class EffectShow;

/// Plays one entry of an EffectShow when the button beside it is pressed.
class ChoiceButton : public Component {
public:
    Ref<EffectShow> show;
    std::string choice;

protected:
    void OnEnabled() override;

private:
    void Pressed();

    BOOST_DESCRIBE_CLASS(ChoiceButton, (Component), (show, choice), (), ())
};

}  // namespace quib
