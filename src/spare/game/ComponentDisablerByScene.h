#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Switches components off if a certain scene is there when it wakes, such as the preview of dialogues.
class ComponentDisablerByScene : public Component {
protected:
    void OnCreated() override;

private:
    std::vector<Ref<Component>> components;
    std::string sceneName;  // its file

    BOOST_DESCRIBE_CLASS(ComponentDisablerByScene, (Component), (), (), (components, sceneName))
};

}  // namespace quib
