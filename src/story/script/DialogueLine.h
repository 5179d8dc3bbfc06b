#pragma once

#include <memory>

#include "story/script/LineText.h"
#include "story/script/Script.h"

namespace quib {

/// A line as the player sees it: in the game's language, with the values of its placeholders.
struct DialogueLine {
    /// Takes the text in any language. Markup of the script's own text about the whole line, such as
    /// [expr=shock/], applies in all of them.
    void SetText(std::string_view marked);

    std::shared_ptr<const ScriptLine> source;  // also keeps its script
    std::vector<std::string> values;           // of its placeholders
    LineText text;
};

struct DialogueOption {
    int id = 0;
    bool isAvailable = true;
    DialogueLine line;
};

}  // namespace quib
