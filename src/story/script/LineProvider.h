#pragma once

#include "story/script/Script.h"

namespace quib {

/// Provides the text of lines in the player's language, including markup and placeholders. Implement it to
/// modify the text.
class LineProvider {
public:
    virtual ~LineProvider() = default;

    virtual std::string TextOf(const Script& script, const ScriptLine& line) = 0;
};

/// The text in the selected language. Translations are keyed by the line's name: those of dialogue/Garden.txt
/// into Japanese are in texts/ja/dialogue/Garden.json. The game's first language and missing translations use
/// the script's own text.
std::string TranslatedText(const Script& script, const ScriptLine& line);

}  // namespace quib
