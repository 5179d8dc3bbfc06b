/*
 * Builds the language buttons once, on creation, by copying a template for each available locale,
 * then hands them to the navigation loop beside it, if there is one, in the same order.
 */
#include "ui/settings/UILanguageChoice.h"

#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "engine/objects/Copy.h"
#include "ui/navigation/UINavigationLoop.h"
#include "ui/settings/UILanguageButton.h"

namespace quib {

REGISTER_COMPONENT(UILanguageChoice)

void UILanguageChoice::OnCreated() {
    if (!Check(button && button->Get<UILanguageButton>(), "UILanguageChoice: No language button set")) return;
    std::vector<Ref<Object>> buttons;
    for (const Ref<Locale>& locale : World::Current().Part<Locales>().Available()) {
        // The locale is set while the copy is being made, because UILanguageButton disables itself
        // if it is enabled without one.
        buttons.push_back(&Copy(*button, [&](Object& copy) {
            copy.SetName(locale->Code());
            copy.SetParent(&Owner());
            copy.Get<UILanguageButton>()->SetLocale(*locale);
        }));
    }
    if (auto* loop = Get<UINavigationLoop>())
        loop->SetLoop(std::move(buttons), UINavigationLoop::Direction::LeftToRight);
}

}  // namespace quib
