/*
 * Matches script commands with registered handlers and converts their arguments. Run and Check
 * share the member Read, which finds the handler by name, converts each argument to the
 * parameter's type, and describes the mistake if something doesn't fit. Run looks up variables and
 * calls the handler, while Check has no variables and only collects mistakes, so it can go through
 * a script without playing it.
 */
#include "story/script/CommandTable.h"

#include "engine/basics/ReadNumber.h"
#include "engine/log/Log.h"
#include "story/script/VariableStorage.h"

namespace quib {
namespace {

using Type = CommandArgument::Type;

/// Returns false if the text can't be converted to the type.
bool Read(Type type, CommandArgument& argument) {
    switch (type) {
        case Type::Text: return true;
        case Type::Boolean:
            // Booleans share `whole` with integers, as 1 or 0. Only the exact words fit, so "True"
            // and "1" are mistakes.
            argument.whole = argument.text == "true";
            return argument.whole || argument.text == "false";
        case Type::Integer: {
            const std::optional<int> whole = engine::ReadNumber<int>(argument.text);
            argument.whole = whole.value_or(0);
            return whole.has_value();
        }
        case Type::Number: break;
    }
    const std::optional<float> number = engine::ReadNumber<float>(argument.text);
    argument.number = number.value_or(0);
    return number.has_value();
}

std::string PlaceOf(const Script& script, const ScriptCommand& command) {
    // Gives a prefix such as "intro.txt:12:5: ".
    return script.file + ":" + std::to_string(command.line) + ":" + std::to_string(command.column) + ": ";
}

}  // namespace

const CommandTable::Handler* CommandTable::Read(const ScriptCommand& command,
                                                const VariableStorage* variables,
                                                std::vector<CommandArgument>& arguments,
                                                std::string& mistake) const {
    auto found = handlers.find(command.name);
    if (found == handlers.end()) {
        mistake = "there is no command \"" + command.name + "\"";
        return nullptr;
    }
    const std::vector<Type>& parameters = found->second->parameters;
    // With a wrong number of arguments, the loop doesn't run at all. Otherwise it stops at the
    // first argument that doesn't fit.
    bool fits = command.arguments.size() == parameters.size();
    for (size_t i = 0; fits && i < parameters.size(); ++i) {
        CommandArgument& argument = arguments.emplace_back();
        argument.text = command.arguments[i];
        // A "$" alone is ordinary text. The "$" is part of the name that is looked up.
        if (argument.text.size() > 1 && argument.text[0] == '$') {
            const ScriptValue* value = variables ? variables->Find(argument.text) : nullptr;
            argument.text = value ? ToText(*value) : "";
            // Skips the conversion, since "" would not fit a number. In Check this applies to all
            // variables, so a wrong type in a variable shows only when the command runs.
            if (!value) continue;  // defaults to false, 0 or ""
        }
        // The qualified name is needed, because the member Read hides the function above.
        fits = quib::Read(parameters[i], argument);
    }
    if (fits) return found->second.get();
    // Indexed by the type's number, so the order must follow CommandArgument::Type. A command
    // "wait" with one number gives "expected <<wait number>>".
    constexpr const char* names[] = {" true/false", " whole-number", " number", " text"};
    mistake = "expected <<" + command.name;
    for (Type parameter : parameters)
        mistake += names[int(parameter)];
    mistake += ">>";
    return nullptr;
}

engine::RoutineHandle CommandTable::Run(const Script& script, const ScriptCommand& command,
                                        const VariableStorage& variables) const {
    std::vector<CommandArgument> arguments;
    std::string mistake;
    if (const Handler* handler = Read(command, &variables, arguments, mistake))
        return handler->Call(arguments);
    engine::LogError("{0}{1}", PlaceOf(script, command), mistake);
    // A command that doesn't fit is logged and calls no handler, and the caller gets an empty
    // handle.
    return {};
}

void CommandTable::Check(const Script& script, std::vector<std::string>& mistakes) const {
    for (const ScriptCommand& command : script.commands) {
        // Both start empty for each command, because Read appends to the arguments.
        std::vector<CommandArgument> arguments;
        std::string mistake;
        if (!Read(command, nullptr, arguments, mistake))
            mistakes.push_back(PlaceOf(script, command) + mistake);
    }
}

}  // namespace quib
