#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "story/script/DialogueView.h"

namespace quib {

class UIDialogueOption;

/// Shows the player's possible answers, one after another.
class DialogueOptions : public engine::Component, public DialogueView {
public:
    void DialogueStarted() override;
    void RunOptions(std::span<const DialogueOption> options, OptionAnswer selected) override;
    void DialogueComplete() override { Hide(); }

    void SelectOption(int optionID);

private:
    void Hide();
    engine::Routine Present();

    std::vector<engine::Ref<UIDialogueOption>> optionButtons;
    // In seconds.
    float secondsBetween = 0.08f;  // between the appearance of two answers
    float ignoreInputFor = 0.4f;   // presses right after the question were meant to continue

    OptionAnswer currentOptionSelectionHandler;
    bool waitingForOptionSelection = false;
    double askedAt = 0;
    size_t offered = 0;
    engine::RoutineHandle presenting;

    BOOST_DESCRIBE_CLASS(DialogueOptions, (engine::Component), (), (),
                         (optionButtons, secondsBetween, ignoreInputFor))
};

}  // namespace quib
