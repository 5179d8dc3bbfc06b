#include "story/script/DialogueLine.h"

namespace quib {

/// Replaces {$coins} by its value. Placeholders that the original doesn't have stay visible as written.
static std::string FillPlaceholders(const DialogueLine& line, std::string_view text) {
    std::string filled;
    while (!text.empty() && filled.size() < Expression::maxTextLength) {
        const size_t length = std::min(text.find_first_of("\\{"), text.size());
        filled += text.substr(0, length);
        text.remove_prefix(length);
        if (text.empty()) break;
        size_t taken = std::min<size_t>(text[0] == '\\' ? 2 : 1, text.size());
        std::string_view shown = text.substr(0, taken);
        std::string value;
        for (size_t i = 0; i < line.values.size() && text[0] == '{'; ++i) {
            const std::string& source = line.source->placeholders[i].source;
            if (!text.substr(1).starts_with(source) || text.substr(1 + source.size(), 1) != "}") continue;
            taken = source.size() + 2;
            value = EscapeMarkup(line.values[i]);
            shown = value;
            break;
        }
        filled += shown;
        text.remove_prefix(taken);
    }
    return filled;
}

void DialogueLine::SetText(std::string_view marked) {
    text.Read(values.empty() ? marked : FillPlaceholders(*this, marked));
    if (marked != source->text) {
        LineText original;
        original.Read(source->text);
        text.AddMissing(original);
    }
    if (!source->speaker.empty()) text.AddSpeaker(source->speaker);
}

}  // namespace quib
