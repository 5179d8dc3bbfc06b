#include "spare/ui/RemoveRichTextTags.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/text/Markup.h"
#include "engine/ui/UiText.h"

namespace quib {

REGISTER_COMPONENT(RemoveRichTextTags)

void RemoveRichTextTags::OnEnabled() {
    auto* text = Get<UiText>();
    if (text) WhileEnabled(text->OnChanged, &RemoveRichTextTags::TextChanged);
    textChanged = text;
}

void RemoveRichTextTags::OnStep() {
    if (!textChanged) return;
    auto& text = *Ref(Get<UiText>());
    MarkedText read;
    ReadMarkup(text.Text(), text.Style().hasMarkup, read);
    text.SetText(read.text);
    textChanged = false;
}

}  // namespace quib
