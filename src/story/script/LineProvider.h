#pragma once

#include "story/script/Script.h"

namespace quib {

/// Gives a line's text, with its markup and placeholders, in the language of the player. Implement it to
/// change it on the way.
class LineProvider {
public:
    virtual ~LineProvider() = default;

    virtual std::string TextOf(const Script& script, const ScriptLine& line) = 0;
};

/// The text in the selected language: that of dialogue/Garden.txt in Japanese stands in
/// texts/ja/dialogue/Garden.json, under the line's name. What has no translation, and the first language of
/// the game, has the script's own text.
std::string TranslatedText(const Script& script, const ScriptLine& line);

}  // namespace quib
