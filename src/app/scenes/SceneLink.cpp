#include "app/scenes/SceneLink.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/AuthoredCall.h"

namespace quib {

using namespace engine;

REGISTER_COMPONENT(SceneLink)
REGISTER_CALL(SceneLink, Follow)

void SceneLink::Follow() {
    if (!Owner().HomeScene()->IsLoaded()) return;  // another finger was faster
    Scenes& scenes = World::Current().scenes;
    scenes.Unload(Owner().HomeScene()->Path());
    scenes.Load(scene);
}

}  // namespace quib
