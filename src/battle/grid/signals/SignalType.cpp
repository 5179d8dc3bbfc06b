#include "battle/grid/signals/SignalType.h"

#include <algorithm>
#include <vector>

#include "engine/log/Log.h"

namespace quib {

static std::vector<SignalType>& AllTypes() {
    static std::vector<SignalType> types;  // filled before main() starts
    return types;
}

const SignalType* FindSignalType(std::string_view name) {
    auto found = std::ranges::find(AllTypes(), name, &SignalType::name);
    return found != AllTypes().end() ? &*found : nullptr;
}

bool AddSignalType(const SignalType& type) {
    if (!Check(!FindSignalType(type.name), "there are two signals called {0}", type.name)) return false;
    AllTypes().push_back(type);
    return true;
}

}  // namespace quib
