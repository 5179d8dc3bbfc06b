/*
 * Picks one of five sprites by language code and hands it to the renderer or UI image of the same
 * object, both when enabled and whenever another locale is selected.
 */
#include "spare/effects/BasicLocalizedSprite.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/locales/Locales.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiImage.h"

namespace quib {

REGISTER_COMPONENT(BasicLocalizedSprite)

void BasicLocalizedSprite::OnEnabled() {
    if (!Get<SpriteRenderer>() && !Get<UiImage>()) return SetEnabled(false);
    auto& locales = World::Current().Part<Locales>();
    WhileEnabled(locales.OnSelected, &BasicLocalizedSprite::Show);
    // The listener only hears of later selections, so the current one is shown here.
    Show(locales.Selected());
}

void BasicLocalizedSprite::Show(Locale* locale) {
    const std::pair<std::string_view, const Ref<Sprite>&> sprites[] = {
        {"en", en}, {"fr", fr}, {"ja", ja}, {"es", es}, {"zh", zh}};
    // Codes must match exactly. A null locale matches nothing, which leads to English below.
    auto found = std::ranges::find_if(
        sprites, [&](const auto& sprite) { return locale && sprite.first == locale->Code(); });
    const Ref<Sprite>& shown = found == std::end(sprites) ? en : found->second;
    if (auto* renderer = Get<SpriteRenderer>())
        renderer->sprite = shown;
    else if (auto* image = Get<UiImage>())
        image->SetSprite(shown);
}

}  // namespace quib
