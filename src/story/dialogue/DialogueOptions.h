#pragma once

#include <optional>
#include <vector>

#include "engine/basics/Color.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "story/script/DialogueView.h"

namespace quib {

class UIDialogueOption;

/// How a script wants its answers to look. "Left" is the first answer, "right" means all others.
struct OptionsTextSettings {
    // Where the text starts on its button; empty: the usual place.
    std::optional<float> optionLeftXPosition, optionRightXPosition;
    std::optional<engine::Color> colorLeftOption, colorRightOption;
    bool disableAvatar = false;
};

/// Shows the player's possible answers, one after another.
class DialogueOptions : public engine::Component, public DialogueView {
public:
    void DialogueStarted() override;
    void RunOptions(std::span<const DialogueOption> options, OptionAnswer selected) override;
    void DialogueComplete() override { Hide(); }

    void SelectOption(int optionID);
    void SetTextSettings(std::optional<OptionsTextSettings> value) { textSettings = std::move(value); }

private:
    void Hide();
    engine::Routine Present();

    std::vector<engine::Ref<UIDialogueOption>> optionButtons;
    float secondsBetween = 0.08f;  // between the appearance of two answers

    std::optional<OptionsTextSettings> textSettings;
    OptionAnswer currentOptionSelectionHandler;
    bool waitingForOptionSelection = false;
    size_t offered = 0;
    engine::RoutineHandle presenting;

    BOOST_DESCRIBE_CLASS(DialogueOptions, (engine::Component), (), (), (optionButtons, secondsBetween))
};

}  // namespace quib
