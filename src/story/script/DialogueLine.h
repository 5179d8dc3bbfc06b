#pragma once

#include <memory>

#include "story/script/LineText.h"
#include "story/script/Script.h"

namespace quib {

/// A line as the player sees it: in his language, with the values of its placeholders.
struct DialogueLine {
    /// From a text in any language. What the script's own text says about the line as a whole, such as
    /// [expr=shock/], holds for all.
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
