/*
 * Reaches methods of components by name, along two routes. CallMethod passes texts to CallByName,
 * and both SendMessage and CreateDelegate rest on it, while CallFunction searches a table that
 * AddFunction fills. An exception from a call ends here as false or as an empty result.
 */
#include "spare/data/DirtyFingers.h"

#include <map>

#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/CallByName.h"

namespace quib {

bool DirtyFingers::CallMethod(Component& component, std::string_view name, const std::string& with) {
    try {
        return CallByName(component, name, with);
    } catch (...) {
        return false;
    }
}

void DirtyFingers::SendMessage(Object& object, std::string_view name, const std::string& with,
                               bool requireReceiver) {
    bool isHeard = false;
    const auto components = object.Components();  // copied, since the calls may change them
    // The |= doesn't short-circuit, so later components are still called after one has answered.
    for (Component* component : components)
        isHeard |= CallMethod(*component, name, with);
    Check(isHeard || !requireReceiver, "SendMessage: {0} has no receiver for {1}", object.Path(), name);
}

// Static initializers elsewhere add entries, in an order that C++ leaves open across files, so the
// table is created on first use.
static std::multimap<std::string, DirtyFingers::Function, std::less<>>& Functions() {
    static std::multimap<std::string, DirtyFingers::Function, std::less<>> functions;
    return functions;
}

bool DirtyFingers::AddFunction(std::string name, Function function) {
    Functions().emplace(std::move(name), std::move(function));
    return true;
}

std::any DirtyFingers::CallFunction(Component& component, std::string_view name,
                                    const std::vector<std::any>& arguments) {
    // Classes may share a function name. std::bad_any_cast derives from std::bad_cast, so
    // unsuitable arguments also lead on to the next entry.
    for (auto [place, end] = Functions().equal_range(name); place != end; ++place) {
        try {
            return place->second(component, arguments);
        } catch (const std::bad_cast&) {  // one of another class, perhaps
        } catch (...) {
            return {};
        }
    }
    return {};
}

std::function<bool()> DirtyFingers::CreateDelegate(Component& component, std::string name, std::string with) {
    return [target = Ref<Component>(&component), name, with] {
        return target && CallMethod(*target, name, with);
    };
}

}  // namespace quib
