#pragma once

#include <vector>

#include "game/catalog/GameLoadReference.h"
#include "ui/navigation/UINavigationLoop.h"

namespace quib {

/// A button for each of these places; without any, for all levels and rooms that there are. With a loop, keys
/// come to the places before its own controls.
class UISaveTemplateContinueList : public Component {
public:
    std::vector<GameLoadReference> presets;
    Ref<Object> buttonTemplate;
    Ref<Object> container;
    Ref<UINavigationLoop> addToLoop;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static std::vector<GameLoadReference> AllPlaces();

    std::vector<Ref<Object>> buttons;
    std::vector<Ref<Object>> originalLoop;  // while it is enabled

    BOOST_DESCRIBE_CLASS(UISaveTemplateContinueList, (Component),
                         (presets, buttonTemplate, container, addToLoop), (), ())
};

}  // namespace quib
