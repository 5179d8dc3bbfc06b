#include "story/dialogue/QuibLineProvider.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(QuibLineProvider)

std::string QuibLineProvider::TextOf(const Script& script, const ScriptLine& line) {
    return TranslatedText(script, line);
}

}  // namespace quib
