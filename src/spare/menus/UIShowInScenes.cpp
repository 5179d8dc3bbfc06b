/*
 * Goes through the loaded scenes in order and lets the first one with an entry in the list decide,
 * again after each load and unload.
 */
#include "spare/menus/UIShowInScenes.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scene.h"
#include "engine/scenes/Scenes.h"

namespace quib {

REGISTER_COMPONENT(UIShowInScenes)

void UIShowInScenes::Listen() {
    Scenes& all = World::Current().scenes;
    WhileEnabled(all.OnLoaded, &UIShowInScenes::SceneLoaded);
    WhileEnabled(all.OnUnloaded, &UIShowInScenes::SceneUnloaded);
}

bool UIShowInScenes::IsShown() const {
    for (const Ref<Scene>& scene : World::Current().scenes.Loaded()) {
        const auto found = std::ranges::find(scenes, scene->Path(), &SceneCondition::sceneName);
        // An entry left without a name never decides, even for a scene whose path is empty.
        if (found != scenes.end() && !found->sceneName.empty()) return found->show;
    }
    // Also the answer while no scene is loaded.
    return showInOtherScenes;
}

}  // namespace quib
