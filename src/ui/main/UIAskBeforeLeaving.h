#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/LocalizedText.h"
#include "ui/buttons/PressGuard.h"

namespace quib {

/// For buttons that lead out of a battle, which is lost then: the first press only asks, the second one does
/// it. Elsewhere they act at once. Of several in a column one asks at a time, and they may share their
/// question.
class UIAskBeforeLeaving : public Component, public PressGuard {
public:
    bool MayPress() override;

protected:
    void OnEnabled() override;

private:
    void ShowQuestion(bool value);
    void TakeBack();

    Ref<Object> question;
    std::vector<Ref<Object>> putAside;  // what would lie behind it, or speak as well
    Ref<LocalizedText> label;           // what the button says
    std::string usual, sure;            // its keys before and after the question

    bool hasAsked = false;

    BOOST_DESCRIBE_CLASS(UIAskBeforeLeaving, (Component), (), (), (question, putAside, label, usual, sure))
};

}  // namespace quib
