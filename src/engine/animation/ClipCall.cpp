#include "engine/animation/ClipCall.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiGraphic.h"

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
    bool isHeard = false;
    const std::vector<Held<Component>> components = object.Components();  // a call may add or remove some
    for (Component* component : components) {
        if (!component->IsAlive()) continue;
        try {
            auto fits = [&](Call call) { return call(*component, argument); };
            if (std::any_of(found->second.begin(), found->second.end(), fits)) isHeard = true;
        } catch (...) {
            isHeard = true;
            LogCurrentException(component, name);
        }
    }
    // The same figures also appear as pictures in menus. There they only move.
    if (!isHeard && !object.Get<UiGraphic>())
        LogWarning("{0}: a clip calls {1}, but no component has it", object.Path(), name);
}

}  // namespace engine
