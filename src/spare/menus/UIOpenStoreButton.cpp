/*
 * Reads the store link from the game settings each time it is needed: on enabling, to decide
 * whether the button stays, and on a click, to open it.
 */
#include "spare/menus/UIOpenStoreButton.h"

#include "engine/data/Describe.h"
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
    // Returns before the base class is enabled, so a button without a usable link skips the rest
    // of its setup.
    if (!link.CanOpen()) return Owner().SetActive(false);
    if (label && !link.Label().empty()) ShowLabel(link.Label());
    UIButtonBase::OnEnabled();
}

void UIOpenStoreButton::ShowLabel(const std::string& text) {
    // A LocalizedText beside the label takes the text as its key; otherwise it is shown literally.
    if (auto* localized = label->Get<LocalizedText>())
        localized->SetKey(text);
    else
        label->SetText(text);
}

void UIOpenStoreButton::OnClick() {
    Link().Open();
}

}  // namespace quib
