/*
 * Produces the text of a script line: translates it, fills in button names if it contains a '%',
 * and finally turns placeholders into '#'.
 */
#include "story/dialogue/QuibLineProvider.h"

#include "engine/data/Describe.h"
#include "input/InputNames.h"
#include "story/script/LineText.h"

namespace quib {

REGISTER_COMPONENT(QuibLineProvider)

std::string QuibLineProvider::TextOf(const Script& script, const ScriptLine& line) {
    std::string text = TranslatedText(script, line);
    // EscapeMarkup is passed along so that inserted names aren't read as tags.
    if (text.find('%') != text.npos)
        text = World::Current().Part<InputNames>().ReplaceSubstitutions(text, &EscapeMarkup);
    constexpr std::string_view hashSign = "HASH_SIGN";  // older scripts had no other way to write #
    for (size_t at = text.find(hashSign); at != text.npos; at = text.find(hashSign, at))
        text.replace(at, hashSign.size(), "#");
    return text;
}

}  // namespace quib
