#pragma once

#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/scenes/Scenes.h"

namespace quib {

using namespace engine;

/// For tests in one of the game's own scenes. Errors in its data are logged and fail the test.
class SceneTest : public EngineTest {
protected:
    explicit SceneTest(const char* path) {
        world.assets.SetFolder("content");
        world.scenes.Load(path);
        RunFrames(2);
    }
};

}  // namespace quib
