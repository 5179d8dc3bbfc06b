/*
 * Looks up a text by table and key and puts it into the UiText on the same object, on enabling, on
 * a new key and whenever a locale is selected.
 */
#include "engine/ui/LocalizedText.h"

#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "engine/ui/UiText.h"

namespace engine {

REGISTER_COMPONENT(LocalizedText)

void LocalizedText::SetKey(std::string value) {
    key = std::move(value);
    Update();
}

void LocalizedText::Update() {
    auto* text = Get<UiText>();
    // Without a key, the UiText keeps the text it has.
    if (text && !key.empty()) text->SetText(World::Current().Part<Locales>().Text(table, key));
}

void LocalizedText::OnEnabled() {
    UiComponent::OnEnabled();
    WhileEnabled(World::Current().Part<Locales>().OnSelected, &LocalizedText::LocaleSelected);
    Update();
}

}  // namespace engine
