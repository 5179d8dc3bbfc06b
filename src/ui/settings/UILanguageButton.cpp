/*
 * Offers one language, marks whether it is in use, and on a click selects it and stores its code
 * in the player's settings. The mark follows the selection event rather than the click, so buttons
 * for other languages can update too.
 */
#include "ui/settings/UILanguageButton.h"

#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiText.h"
#include "game/save/SettingsKeeper.h"

namespace quib {

REGISTER_COMPONENT(UILanguageButton)

void UILanguageButton::OnEnabled() {
    if (!Check(bool(locale), "UILanguageButton: No locale set")) return SetEnabled(false);
    UIButtonBase::OnEnabled();
    if (text) text->SetText(locale->Name());
    auto& locales = World::Current().Part<Locales>();
    WhileEnabled(locales.OnSelected, &UILanguageButton::ShowWhetherSelected);
    // The event reports only later changes, so the present language is shown by hand.
    ShowWhetherSelected(locales.Selected());
}

void UILanguageButton::ShowWhetherSelected(Locale* current) {
    if (selected) selected->SetActive(locale == current);
}

void UILanguageButton::OnClick() {
    World::Current().Part<Locales>().Select(*locale);
    // Without loaded settings, the language is still selected but not stored.
    if (GameUserSettings* settings = SettingsKeeper::Current().UserSettings())
        settings->SetLocale(locale->Code());
}

}  // namespace quib
