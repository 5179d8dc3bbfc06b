#pragma once

#include <memory>

#include "story/script/LineText.h"
#include "story/script/Script.h"

namespace quib {

/// A line as the player sees it: translated, with its placeholders filled in.
struct DialogueLine {
    /// Sets the text in any language. Markup at a single point of the original, such as [expr=shock/],
    /// applies to translations too.
    void SetText(std::string_view marked);

    std::shared_ptr<const ScriptLine> source;  // also keeps its script alive
    std::vector<std::string> values;           // of the placeholders
    LineText text;
};

struct DialogueOption {
    int id = 0;
    bool isAvailable = true;
    DialogueLine line;
};

}  // namespace quib
