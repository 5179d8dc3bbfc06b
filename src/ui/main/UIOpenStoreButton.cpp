/*
 * Opens the store page given in the settings, in a web browser. Link is read again at the click,
 * so nothing is kept between enabling and pressing.
 */
#include "ui/main/UIOpenStoreButton.h"

#include "engine/data/Describe.h"
#include "engine/frame/Application.h"
#include "engine/ui/LocalizedText.h"
#include "engine/ui/UiText.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"

namespace quib {

REGISTER_COMPONENT(UIOpenStoreButton)

static StoreLink Link() {
    const GameSettings* settings = Catalog::Current().Settings();
    return settings ? settings->mainVersion : StoreLink();
}

void UIOpenStoreButton::OnEnabled() {
    const StoreLink link = Link();
    // Without an address the button hides itself and skips the base's setup.
    if (link.generalUrl.empty()) return Owner().SetActive(false);
    if (label && !link.generalLabel.empty()) ShowLabel(link.generalLabel);
    UIButtonBase::OnEnabled();
}

void UIOpenStoreButton::ShowLabel(const std::string& text) {
    // A localized label takes the text as a key, a plain one shows it as it is.
    if (auto* localized = label->Get<LocalizedText>())
        localized->SetKey(text);
    else
        label->SetText(text);
}

void UIOpenStoreButton::OnClick() {
    World::Current().Part<Application>().OpenWebPage(Link().generalUrl);
}

}  // namespace quib
