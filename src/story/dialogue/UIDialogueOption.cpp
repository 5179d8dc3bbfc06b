/*
 * Fills the button of one answer with text and a face, and reports a click to the DialogueOptions
 * given to Fill. Fill also keeps the option's id, which Clicked hands back, so the same button can
 * be filled again for other answers. The look depends on the DialogueSystem's current settings,
 * which are read at each Fill.
 */
#include "story/dialogue/UIDialogueOption.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiText.h"
#include "story/dialogue/DialogueAvatar.h"
#include "story/dialogue/DialogueOptions.h"
#include "story/dialogue/DialogueSystem.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

REGISTER_COMPONENT(UIDialogueOption)

void UIDialogueOption::OnEnabled() {
    if (auto* button = Get<QuibButton>()) WhileEnabled(button->OnClick, &UIDialogueOption::Clicked);
}

void UIDialogueOption::Fill(DialogueOptions& of, const DialogueOption& option) {
    options = &of;
    optionID = option.id;
    if (optionText) {
        optionText->SetText(option.line.text.text);
        ApplySettings();
    }
    if (avatar) ShowAvatar(option);
}

void UIDialogueOption::ApplySettings() {
    UiRect& place = UiRect::Of(optionText->Owner());
    const glm::vec2 min = place.OffsetMin();
    // The first call keeps the original color and position, because the code below overwrites
    // both. Without them, an option without settings would keep the look of the one before.
    if (!initialColor) {
        initialColor = optionText->GetColor();
        initialXPosition = min.x;
    }
    Color color = *initialColor;
    float x = initialXPosition;
    if (const auto& settings = DialogueSystem::Instance()->CurrentOptionsTextSettings()) {
        const bool isLeft = optionSide == OptionSide::Left;
        color = isLeft ? settings->colorLeftOption : settings->colorRightOption;
        x = isLeft ? settings->optionLeftXPosition : settings->optionRightXPosition;
    }
    optionText->SetColor(color);
    // Only the left offset changes. The others are passed back as they were.
    place.SetOffsets({x, min.y}, place.OffsetMax());
}

void UIDialogueOption::ShowAvatar(const DialogueOption& option) {
    const DialogueSystem& system = *DialogueSystem::Instance();
    const auto& settings = system.CurrentOptionsTextSettings();
    const bool isHidden = settings && settings->disableAvatar;
    // The icon is active exactly when the avatar is hidden. Without settings, the avatar is shown.
    if (icon) icon->SetActive(isHidden);
    if (isHidden) return avatar->Hide();
    // The attribute and its property are both called "expr". If either is missing, the side
    // decides: "happy" on the left, "shock" on the right.
    const LineAttribute* expression = option.line.text.Find("expr");
    const LineProperty* wanted = expression ? expression->Find("expr") : nullptr;
    avatar->Show(system.Cast(), "Quib",
                 wanted                           ? wanted->text
                 : optionSide == OptionSide::Left ? "happy"
                                                  : "shock");
}

void UIDialogueOption::Clicked() {
    // Until Fill has been called, there is nobody to tell.
    if (options) options->SelectOption(optionID);
}

}  // namespace quib
