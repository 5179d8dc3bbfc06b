#pragma once

#include <string>
#include <vector>

#include "ui/layout/ShowRule.h"

namespace engine {
class Scene;
}

namespace quib {

/// There, or not, while a scene is loaded. Of several that are named the one that came first decides.
class UIShowInScenes : public ShowRule {
protected:
    void Listen() override;
    bool IsShown() const override;

private:
    struct SceneCondition {
        std::string sceneName;  // "scenes/garden.json"
        bool show = false;

        BOOST_DESCRIBE_CLASS(SceneCondition, (), (sceneName, show), (), ())
    };
    void SceneLoaded(Scene*) { Apply(); }
    void SceneUnloaded(std::string) { Apply(); }

    std::vector<SceneCondition> scenes;
    bool showInOtherScenes = false;

    BOOST_DESCRIBE_CLASS(UIShowInScenes, (ShowRule), (), (), (scenes, showInOtherScenes))
};

}  // namespace quib
