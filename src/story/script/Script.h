#pragma once

#include <cstdint>
#include <string_view>

#include "story/script/Expression.h"

namespace quib {

/// Something a character says, or an answer the player can choose.
struct ScriptLine {
    /// An expression in the text, such as {$coins}.
    struct Placeholder {
        std::string source;  // the text between the brackets
        Expression value;
    };

    std::string name;     // the key for translations; unique in the file
    std::string speaker;  // empty if there is none
    std::string text;     // with markup and placeholders
    std::vector<std::string> tags;
    std::vector<Placeholder> placeholders;
    int node = 0;
    int line = 0;  // line number in the file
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

/// One instruction of a compiled script. Loops and branches are steps with a target.
struct ScriptStep {
    enum class Kind : uint8_t {
        Line,     // index: the line
        Option,   // index: the line; target: the next option or the choice. Its answer's steps follow
        Choice,   // offers the options collected so far
        Command,  // index: the command
        Set,      // index: the expression; target: the variable
        GoTo,     // target: the next step
        Unless,   // index: the expression; target: where to go if it is false
        Jump,     // index: the node
        End,
    };

    Kind kind = Kind::End;
    int index = -1;
    int target = -1;
    int condition = -1;  // index of an option's expression; -1: always available
};

/// A compiled file of dialogues. Created by `ReadScript`, played by a `DialogueRunner`.
struct Script {
    /// Null if there is no such node.
    const ScriptNode* FindNode(std::string_view name) const;

    std::string file;
    std::vector<ScriptNode> nodes;  // in the order of the file
    std::vector<ScriptLine> lines;  // in the order of the file
    std::vector<ScriptCommand> commands;
    std::vector<Expression> expressions;
    std::vector<std::string> variables;  // those that <<set>> assigns to
    std::vector<ScriptStep> steps;
};

}  // namespace quib
