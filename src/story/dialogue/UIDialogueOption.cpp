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

void UIDialogueOption::Fill(DialogueOptions& of, const DialogueOption& option, bool isFirst,
                            const std::optional<OptionsTextSettings>& settings) {
    options = &of;
    optionID = option.id;
    if (optionText) {
        optionText->SetText(option.line.text.text);
        UiRect& place = UiRect::Of(optionText->Owner());
        const glm::vec2 min = place.OffsetMin();
        if (!plainColor) {
            plainColor = optionText->GetColor();
            plainXPosition = min.x;
        }
        const auto wanted = !settings ? plainColor
                            : isFirst ? settings->colorLeftOption
                                      : settings->colorRightOption;
        optionText->SetColor(wanted.value_or(Color()));
        const auto x = !settings ? std::nullopt
                       : isFirst ? settings->optionLeftXPosition
                                 : settings->optionRightXPosition;
        place.SetOffsets({x.value_or(plainXPosition), min.y}, place.OffsetMax());
    }
    if (!avatar) return;
    const LineAttribute* expression = option.line.text.Find("expr");
    const LineProperty* wanted = expression ? expression->Find("expr") : nullptr;
    if (settings && settings->disableAvatar)
        avatar->Hide();
    else
        avatar->Show(DialogueSystem::Instance()->Cast(), "Quib",
                     wanted    ? wanted->text
                     : isFirst ? "happy"
                               : "shock");
}

void UIDialogueOption::Clicked() {
    if (options) options->SelectOption(optionID);
}

}  // namespace quib
