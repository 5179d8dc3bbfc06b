#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/LocalizedText.h"
#include "ui/buttons/PressGuard.h"

namespace quib {

/// Asks for confirmation on buttons that end a battle, because its progress is lost: the first press asks,
/// the second one acts. Outside of battles the button acts at once. Only one button in a column asks at a
/// time, and several can share a question.
class UIAskBeforeLeaving : public Component, public PressGuard {
public:
    bool MayPress() override;

protected:
    void OnEnabled() override;

private:
    void ShowQuestion(bool value);
    void TakeBack();

    Ref<Object> question;
    std::vector<Ref<Object>> hiddenWhileAsking;  // hidden while the question shows
    Ref<LocalizedText> label;                    // the button's text
    std::string usual, sure;                     // text keys without and with the question

    bool hasAsked = false;
    double askedAt = 0;  // in unscaled seconds

    BOOST_DESCRIBE_CLASS(UIAskBeforeLeaving, (Component), (), (),
                         (question, hiddenWhileAsking, label, usual, sure))
};

}  // namespace quib
