#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Disables components if a certain scene is loaded when it wakes, such as the dialogue preview.
class ComponentDisablerByScene : public Component {
protected:
    void OnCreated() override;

private:
    std::vector<Ref<Component>> components;
    std::string sceneName;  // path of the scene file

    BOOST_DESCRIBE_CLASS(ComponentDisablerByScene, (Component), (), (), (components, sceneName))
};

}  // namespace quib
