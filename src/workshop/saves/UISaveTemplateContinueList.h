#pragma once

#include <vector>

#include "game/catalog/GameLoadReference.h"
#include "ui/navigation/UINavigationLoop.h"

namespace quib {

/// Creates a button for each of the `presets`, or if there are none, for every level and room in the catalog.
/// In `addToLoop`, they come before the loop's own controls.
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
    std::vector<Ref<Object>> originalLoop;  // restored when this is disabled

    BOOST_DESCRIBE_CLASS(UISaveTemplateContinueList, (Component),
                         (presets, buttonTemplate, container, addToLoop), (), ())
};

}  // namespace quib
