/*
 * Finds functions by name and runs them on the objects that authored calls point to. AddCall fills
 * a table, and MakeCalls takes each call through Make and CallByName to the first component that
 * accepts it.
 */
#include "engine/ui/AuthoredCall.h"

#include <map>

#include "engine/log/Log.h"
#include "engine/ui/CallByName.h"

namespace engine {

// Created on first use, because calls are registered by static initialisers in other source files,
// whose order isn't fixed.
static std::multimap<std::string, CallFunction, std::less<>>& KnownCalls() {
    static std::multimap<std::string, CallFunction, std::less<>> calls;
    return calls;
}

bool AddCall(std::string_view name, CallFunction function) {
    KnownCalls().emplace(name, function);
    return true;
}

// Several classes may share a name; the functions of the wrong ones return false and the search
// goes on.
bool CallByName(Component& component, std::string_view name, const std::string& with) {
    const auto [first, last] = KnownCalls().equal_range(name);
    for (auto known = first; known != last; ++known)
        if (known->second(component, with)) return true;
    return false;
}

static bool Make(const AuthoredCall& call) {
    // Comes before the components, so none of them can replace it.
    if (call.call == "SetActive") {
        call.target->SetActive(ArgumentFrom<bool>(call.with));
        return true;
    }
    const auto components = call.target->Components();  // the call may change them
    for (Component* component : components)
        if (CallByName(*component, call.call, call.with)) return true;
    return false;
}

void MakeCalls(const std::vector<AuthoredCall>& calls, const Component& where) {
    const auto all = calls;  // a call may destroy the control that makes it
    // Taken before the first call, since `where` may be gone after it.
    const std::string path = where.Owner().Path();
    for (const AuthoredCall& call : all) {
        if (!Check(bool(call.target), "{0}: the target of the call \"{1}\" is missing", path, call.call))
            continue;
        Check(Make(call), "{0}: {1} knows no call \"{2}\"", path, call.target->Path(), call.call);
    }
}

}  // namespace engine
