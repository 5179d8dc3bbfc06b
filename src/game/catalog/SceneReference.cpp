/*
 * Resolves a scene's path through the current world, to check, find, load or unload the scene.
 */
#include "game/catalog/SceneReference.h"

#include <stdexcept>

#include "engine/data/Assets.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"

namespace quib {

bool SceneReference::IsSet() const {
    // This asks for the file among the assets, not whether the scene is loaded.
    return !path.empty() && World::Current().assets.Has(path);
}

engine::Scene* SceneReference::Scene() const {
    return World::Current().scenes.Find(path);
}

Ref<SceneOperation> SceneReference::LoadAsync() const {
    // IsSet is false for an empty path too; checking that first gives a clearer message.
    if (path.empty()) throw std::logic_error("Invalid scene reference: path not set");
    if (!IsSet()) throw std::logic_error("Invalid scene reference: there is no scene " + path);
    return World::Current().scenes.Load(path);
}

Ref<SceneOperation> SceneReference::UnloadAsync() const {
    if (!Scene()) throw std::logic_error("Cannot unload scene " + path + ": Not loaded");
    return World::Current().scenes.Unload(path);
}

}  // namespace quib
