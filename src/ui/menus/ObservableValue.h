#pragma once

#include "core/events/Invoke.h"

namespace quib {

/// A value that notifies listeners of its changes. If a listener changes it again, all listeners hear of the
/// first change before any hears of the second, so the last notification is always right.
template <class Value, class Argument = Value>
class ObservableValue {
public:
    const Value& Get() const { return value; }

    void Set(const Value& now, const Multicast<Argument>& event) {
        value = now;
        if (isNotifying) return;  // the loop below picks up the new value
        isNotifying = true;
        while (!(told == value)) {
            told = value;
            InvokeWithCatch(event, ToArgument(told));
        }
        isNotifying = false;
    }

private:
    static Argument ToArgument(const Value& value) {
        if constexpr (std::is_same_v<Value, Argument>)
            return value;
        else
            return value.Get();
    }

    Value value{};
    Value told{};
    bool isNotifying = false;
};

}  // namespace quib
