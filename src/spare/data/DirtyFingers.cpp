#include "spare/data/DirtyFingers.h"

#include "engine/ui/CallByName.h"

namespace quib {

bool DirtyFingers::CallMethod(Component& component, std::string_view name, const std::string& with) {
    try {
        return CallByName(component, name, with);
    } catch (...) {
        return false;
    }
}

std::function<bool()> DirtyFingers::CreateDelegate(Component& component, std::string name, std::string with) {
    return [target = Ref<Component>(&component), name, with] {
        return target && CallMethod(*target, name, with);
    };
}

}  // namespace quib
