#pragma once

#include "game/catalog/SceneReference.h"

namespace quib {

/// A scene that a load wants to have. If it is loaded already it stays as it is, unless it is to start again.
struct SceneToLoad {
    SceneReference scene;
    bool forceReload = false;
};

}  // namespace quib
