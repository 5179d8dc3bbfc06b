#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/LocalizedText.h"
#include "ui/buttons/PressGuard.h"

namespace quib {

/// For buttons that lead out of a battle, which is lost then: the first press only says so, the second one
/// means it. Elsewhere they do at once what they are there for.
class UIAskBeforeLeaving : public Component, public PressGuard {
public:
    bool MayPress() override;

protected:
    void OnEnabled() override;

private:
    void ShowQuestion(bool value);

    Ref<Object> question;
    Ref<LocalizedText> label;  // what the button says
    std::string usual, sure;   // its keys before and after the question

    bool hasAsked = false;

    BOOST_DESCRIBE_CLASS(UIAskBeforeLeaving, (Component), (), (), (question, label, usual, sure))
};

}  // namespace quib
