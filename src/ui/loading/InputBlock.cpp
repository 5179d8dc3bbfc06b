#include "ui/loading/InputBlock.h"

#include "engine/frame/World.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "engine/scenes/Scenes.h"
#include "game/flow/LoadingScreen.h"

namespace quib {

InputBlock::InputBlock() {
    auto* found = World::Current().scenes.FindFirst<LoadingScreen>();
    if (!found || found->IsUp()) return;
    screen = found;
    dynamic_cast<Component&>(*found).Start(found->FadeIn({}));
}

InputBlock::~InputBlock() {
    if (screen) dynamic_cast<Component&>(*screen).Start(screen->FadeOut({}));
}

}  // namespace quib
