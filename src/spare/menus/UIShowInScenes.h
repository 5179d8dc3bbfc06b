#pragma once

#include <string>
#include <vector>

#include "ui/layout/ShowRule.h"

namespace engine {
class Scene;
}

namespace quib {

/// Shows an object only while certain scenes are loaded. If several of them are, the one loaded first
/// decides.
class UIShowInScenes : public ShowRule {
protected:
    void Listen() override;
    bool IsShown() const override;

private:
    struct SceneCondition {
        std::string sceneName;  // such as "scenes/garden.json"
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
