#pragma once

#include <optional>

#include "story/script/Script.h"

namespace quib {

class ScriptSource;

/// A parsed line of a character, or an answer of the player:
///
///     Owl: [expr=shock/]Only {$count}? #line:few
///     -> Two, please. <<if $count >= 2>>
struct SpokenLine {
    ScriptLine line;    // its name is empty unless a #line tag gives it one
    std::string words;  // without markup
    std::optional<Expression> condition;
};

enum class SpokenLineKind { Line, Option };

/// Reads from `begin` to the end of the current line.
SpokenLine ReadSpokenLine(ScriptSource& source, size_t begin, SpokenLineKind kind);

}  // namespace quib
