#pragma once

#include <cstdint>
#include <string_view>

#include "story/script/Expression.h"

namespace quib {

/// Something that is said, or an answer that the player can choose.
struct ScriptLine {
    /// {$coins} in the text.
    struct Placeholder {
        std::string source;  // between the brackets
        Expression value;
    };

    std::string name;     // by which translations know it: no other line of the file has the same
    std::string speaker;  // empty if there is none
    std::string text;     // with markup and placeholders
    std::vector<std::string> tags;
    std::vector<Placeholder> placeholders;
    int node = 0;
    int line = 0;  // in the file
};

struct ScriptCommand {
    std::string name;
    std::vector<std::string> arguments;
    int line = 0, column = 0;  // in the file
};

struct ScriptNode {
    std::string name;
    int firstStep = 0;
    int line = 0;  // in the file
};

/// What a script does next. Loops and branches are steps that lead to another one.
struct ScriptStep {
    enum class Kind : uint8_t {
        Line,     // index: among the lines
        Option,   // index: the line; target: the next option, or the choice. Its answer follows
        Choice,   // between the options before it
        Command,  // index: among the commands
        Set,      // index: the expression; target: the variable
        GoTo,     // target: a step
        Unless,   // index: the expression; target: where to go unless it is true
        Jump,     // index: a node
        End,
    };

    Kind kind = Kind::End;
    int index = -1;
    int target = -1;
    int condition = -1;  // of an option: an expression, if it has one
};

/// A file of dialogues, compiled. `ReadScript` makes it, a `DialogueRunner` plays it.
struct Script {
    /// None if there is no such node.
    const ScriptNode* FindNode(std::string_view name) const;

    std::string file;
    std::vector<ScriptNode> nodes;  // in the order of the file
    std::vector<ScriptLine> lines;  // the same
    std::vector<ScriptCommand> commands;
    std::vector<Expression> expressions;
    std::vector<std::string> variables;  // that are set
    std::vector<ScriptStep> steps;
};

}  // namespace quib
