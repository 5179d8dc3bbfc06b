#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace engine {
class Scene;
class SceneOperation;
}  // namespace engine

namespace quib {

/// A scene, given by the path of its file.
class SceneReference {
public:
    SceneReference() = default;
    SceneReference(std::string path) : path(std::move(path)) {}

    std::string path;

    /// Whether the scene exists.
    bool IsSet() const;
    /// Null while it isn't loaded.
    engine::Scene* Scene() const;

    /// Loads it in addition to the other scenes. Throws if it doesn't exist.
    Ref<SceneOperation> LoadAsync() const;
    /// Throws if it is not loaded.
    Ref<SceneOperation> UnloadAsync() const;

private:
    BOOST_DESCRIBE_CLASS(SceneReference, (), (path), (), ())
};

/// Base of the assets that refer to scenes: settings, levels, rooms.
class SceneReferenceContainer : public Asset {
    BOOST_DESCRIBE_CLASS(SceneReferenceContainer, (Asset), (), (), ())
};

}  // namespace quib
