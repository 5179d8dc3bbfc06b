/*
 * Picks a sprite by the code of the selected language, once when enabled and again whenever the
 * selection changes.
 */
#include "story/comics/LocalizedPicture.h"

#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiImage.h"

namespace quib {

REGISTER_COMPONENT(LocalizedPicture)

void LocalizedPicture::OnEnabled() {
    auto& locales = World::Current().Part<Locales>();
    WhileEnabled(locales.OnSelected, &LocalizedPicture::LocaleSelected);
    LocaleSelected(locales.Selected());
}

void LocalizedPicture::LocaleSelected(Locale* locale) {
    const Ref<Sprite>* sprite = locale ? sprites.Find(locale->Code()) : nullptr;
    // Null removes the override, so a language without an entry gets the image's own picture.
    if (auto* image = Get<UiImage>()) image->SetOverrideSprite(sprite ? *sprite : nullptr);
}

}  // namespace quib
