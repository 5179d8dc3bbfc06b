#pragma once

#include <vector>

#include "game/catalog/GameLoadReference.h"
#include "ui/navigation/UINavigationLoop.h"

namespace quib {

/// A button for each of these places; without any, for all levels and rooms that there are.
class UISaveTemplateContinueList : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static std::vector<GameLoadReference> AllPlaces();

    std::vector<GameLoadReference> presets;
    Ref<Object> buttonTemplate;
    Ref<Object> container;

    std::vector<Ref<Object>> buttons;

    BOOST_DESCRIBE_CLASS(UISaveTemplateContinueList, (Component), (), (),
                         (presets, buttonTemplate, container))
};

}  // namespace quib
