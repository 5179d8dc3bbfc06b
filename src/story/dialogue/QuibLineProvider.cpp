#include "story/dialogue/QuibLineProvider.h"

#include "engine/data/Describe.h"
#include "input/InputNames.h"
#include "story/script/LineText.h"

namespace quib {

REGISTER_COMPONENT(QuibLineProvider)

std::string QuibLineProvider::TextOf(const Script& script, const ScriptLine& line) {
    std::string text = TranslatedText(script, line);
    if (text.find('%') == text.npos) return text;
    return World::Current().Part<InputNames>().ReplaceSubstitutions(text, &EscapeMarkup);
}

}  // namespace quib
