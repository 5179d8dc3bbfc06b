#include "engine/animation/ClipCall.h"

#include <map>
#include <vector>

#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace engine {

using Call = bool (*)(Component&, const ClipArgument&);

/// Several classes may have a function of the same name. Filled before main() starts.
static std::map<std::string, std::vector<Call>, std::less<>>& Calls() {
    static std::map<std::string, std::vector<Call>, std::less<>> calls;
    return calls;
}

bool AddClipCall(std::string name, Call call) {
    Calls()[std::move(name)].push_back(call);
    return true;
}

bool IsClipCall(std::string_view name) {
    return Calls().contains(name);
}

void CallOnComponents(Object& object, std::string_view name, const ClipArgument& argument) {
    auto found = Calls().find(name);
    if (found == Calls().end()) return;
    const auto components = object.Components();  // a copy: calls may add or remove some
    for (Component* component : components) {
        if (!component->IsAlive()) continue;
        try {
            for (const Call call : found->second)
                if (call(*component, argument)) break;
        } catch (...) {
            LogCurrentException(component, name);
        }
    }
}

}  // namespace engine
