/*
 * Keeps one list of signal kinds, which AddSignalType fills and the other functions search from
 * start to end.
 */
#include "battle/grid/signals/SignalType.h"

#include <algorithm>

#include "engine/log/Log.h"

namespace quib {

static std::vector<SignalType>& AllTypes() {
    // Created at first use, so kinds can register from any source file, whichever is initialised
    // first.
    static std::vector<SignalType> types;  // filled before main() starts
    return types;
}

const SignalType* FindSignalType(std::string_view name) {
    auto found = std::ranges::find(AllTypes(), name, &SignalType::name);
    // Points into the vector, so adding another kind later can invalidate it.
    return found != AllTypes().end() ? &*found : nullptr;
}

static std::vector<std::string_view> NamesOfThose(bool (*SignalType::*can)(const Tracked&),
                                                  const Tracked& one) {
    std::vector<std::string_view> names;
    for (const SignalType& type : AllTypes())
        if ((type.*can)(one)) names.push_back(type.name);
    return names;
}

std::vector<std::string_view> GetSendingSignals(const Tracked& sender) {
    return NamesOfThose(&SignalType::canSend, sender);
}

std::vector<std::string_view> GetReceivingSignals(const Tracked& recipient) {
    return NamesOfThose(&SignalType::canReceive, recipient);
}

bool AddSignalType(const SignalType& type) {
    if (!Check(!FindSignalType(type.name), "there are two signals called {0}", type.name)) return false;
    // The name is only a view, so its text must live as long as the list.
    AllTypes().push_back(type);
    return true;
}

}  // namespace quib
