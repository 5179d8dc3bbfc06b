#pragma once

#include <map>
#include <memory>
#include <span>
#include <type_traits>
#include <utility>

#include "engine/references/Ref.h"
#include "engine/routines/RoutineHandle.h"
#include "story/script/Script.h"

namespace quib {

class VariableStorage;

/// A command's argument, converted to the type of its parameter.
struct CommandArgument {
    enum class Type : uint8_t { Boolean, Integer, Number, Text };

    template <class T>
    static constexpr Type TypeOf() {
        if constexpr (std::is_same_v<T, bool>)
            return Type::Boolean;
        else if constexpr (std::is_same_v<T, int>)
            return Type::Integer;
        else if constexpr (std::is_same_v<T, float>)
            return Type::Number;
        else {
            static_assert(std::is_same_v<T, std::string>, "a command takes bool, int, float and std::string");
            return Type::Text;
        }
    }
    template <class T>
    T Get() const {
        if constexpr (std::is_same_v<T, std::string>)
            return text;
        else if constexpr (std::is_same_v<T, float>)
            return number;
        else
            return T(whole);
    }

    int whole = 0;  // 1 for true
    float number = 0;
    std::string text;
};

/// The commands that scripts can call, by name:
///
///     commands.Add("wait", this, &Stage::Wait);  // <<wait 1.5>>
///
/// Parameters can be bool, int, float or std::string. If the method returns a RoutineHandle, the script waits
/// for that routine.
class CommandTable {
public:
    template <class Target, class Class, class Result, class... Parameters>
    void Add(std::string name, Target* object, Result (Class::*method)(Parameters...)) {
        handlers[std::move(name)] = std::make_unique<HandlerOf<Class, Result, Parameters...>>(object, method);
    }

    /// Logs an error and does nothing if the command is unknown or its arguments don't fit. An argument such
    /// as $coins is replaced by the variable's value.
    engine::RoutineHandle Run(const Script& script, const ScriptCommand& command,
                              const VariableStorage& variables) const;

    /// Adds the mistakes in a script's commands, in the format of `ReadScript`. For tests of a game's
    /// scripts.
    void Check(const Script& script, std::vector<std::string>& mistakes) const;

private:
    using Arguments = std::span<const CommandArgument>;

    struct Handler {
        explicit Handler(std::vector<CommandArgument::Type> parameters) : parameters(std::move(parameters)) {}
        virtual ~Handler() = default;
        virtual engine::RoutineHandle Call(Arguments arguments) const = 0;

        const std::vector<CommandArgument::Type> parameters;
    };

    template <class Class, class Result, class... Parameters>
    struct HandlerOf final : Handler {
        using Method = Result (Class::*)(Parameters...);

        HandlerOf(Class* object, Method method)
            : Handler({CommandArgument::TypeOf<std::decay_t<Parameters>>()...}),
              object(object),
              method(method) {}

        engine::RoutineHandle Call(Arguments arguments) const override {
            return CallWith(arguments, std::index_sequence_for<Parameters...>());
        }
        template <size_t... places>
        engine::RoutineHandle CallWith([[maybe_unused]] Arguments arguments,
                                       std::index_sequence<places...>) const {
            Class& target = *object;
            if constexpr (std::is_same_v<Result, engine::RoutineHandle>)
                return (target.*method)(arguments[places].template Get<std::decay_t<Parameters>>()...);
            else
                (target.*method)(arguments[places].template Get<std::decay_t<Parameters>>()...);
            return {};
        }

        engine::Ref<Class> object;
        Method method;
    };

    /// Sets `mistake` and returns null if the command doesn't fit.
    const Handler* Read(const ScriptCommand& command, const VariableStorage* variables,
                        std::vector<CommandArgument>& arguments, std::string& mistake) const;

    std::map<std::string, std::unique_ptr<Handler>, std::less<>> handlers;
};

}  // namespace quib
