#include "spare/data/DirtyFingers.h"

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

int DirtyFingers::SendMessage(Object& tree, std::string_view name, const std::string& with) {
    int heard = 0;
    for (Component* component : tree.AllInChildren<Component>(Include::All))
        heard += CallMethod(*component, name, with);
    return heard;
}

std::function<bool()> DirtyFingers::CreateDelegate(Component& component, std::string name, std::string with) {
    return [target = Ref<Component>(&component), name, with] {
        return target && CallMethod(*target, name, with);
    };
}

}  // namespace quib
