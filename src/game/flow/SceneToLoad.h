#pragma once

#include "game/catalog/SceneReference.h"

namespace quib {

/// A scene that a load needs. If it is already loaded, it is kept unless `forceReload` is set.
struct SceneToLoad {
    SceneReference scene;
    bool forceReload = false;
};

}  // namespace quib
