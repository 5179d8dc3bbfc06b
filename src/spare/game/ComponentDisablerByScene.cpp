/*
 * Turns off the listed components once, on creation, if the named scene is found in the current
 * world at that moment; nothing here turns them on again.
 */
#include "spare/game/ComponentDisablerByScene.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"

namespace quib {

REGISTER_COMPONENT(ComponentDisablerByScene)

void ComponentDisablerByScene::OnCreated() {
    if (sceneName.empty() || !World::Current().scenes.Find(sceneName)) return;
    for (const Ref<Component>& component : components)
        if (component) component->SetEnabled(false);
}

}  // namespace quib
