#pragma once

#include <optional>

#include "story/script/Script.h"

namespace quib {

class ScriptSource;

/// What a character says, or the player may answer:
///
///     Owl: [expr=shock/]Only {$count}? #line:few
///     -> Two, please. <<if $count >= 2>>
struct Said {
    ScriptLine line;    // its name is empty unless a tag gives it one
    std::string words;  // without markup
    std::optional<Expression> condition;
};

enum class SaidKind { Line, Option };

/// Reads from this place of the current line to its end.
Said ReadSaid(ScriptSource& source, size_t begin, SaidKind kind);

}  // namespace quib
