/*
 * Keeps the text with its placeholders apart from the text shown. A new text from outside becomes
 * the original, and new input names are filled into that original again, because the shown text no
 * longer has the placeholders.
 */
#include "input/labels/TextInputNamesUpdater.h"

#include "engine/data/Describe.h"
#include "engine/ui/UiText.h"
#include "input/InputNames.h"
#include "input/labels/TextGlyphs.h"

namespace quib {

REGISTER_COMPONENT(TextInputNamesUpdater)

void TextInputNamesUpdater::OnEnabled() {
    auto* text = Get<UiText>();
    if (!text) return;
    if (!Get<TextGlyphs>()) Owner().Add<TextGlyphs>();
    WhileEnabled(text->OnChanged, &TextInputNamesUpdater::TextChanged);
    WhileEnabled(World::Current().Part<InputNames>().OnInputNamesUpdated,
                 &TextInputNamesUpdater::UpdateInputNamesInText);
    TextChanged();
}

void TextInputNamesUpdater::TextChanged() {
    const std::string& text = Get<UiText>()->Text();
    if (text == shown) return;  // caused by our own change
    originalValue = text;
    UpdateInputNamesInText();
}

void TextInputNamesUpdater::UpdateInputNamesInText() {
    // Stored before SetText, so that TextChanged recognizes the change as ours and doesn't take it
    // for a new original.
    shown = World::Current().Part<InputNames>().ReplaceSubstitutions(originalValue);
    Ref(Get<UiText>())->SetText(shown);
}

}  // namespace quib
