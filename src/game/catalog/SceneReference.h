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

/// A scene by the path of its file.
class SceneReference {
public:
    SceneReference() = default;
    SceneReference(std::string path) : path(std::move(path)) {}

    std::string path;

    /// It names a scene that there is.
    bool IsSet() const;
    /// None while it is not loaded.
    engine::Scene* Scene() const;

    /// Beside the scenes that are loaded. Throws if it is not set.
    Ref<SceneOperation> LoadAsync() const;
    /// Throws if it is not loaded.
    Ref<SceneOperation> UnloadAsync() const;

private:
    BOOST_DESCRIBE_CLASS(SceneReference, (), (path), (), ())
};

/// The assets that name scenes: settings, levels, rooms.
class SceneReferenceContainer : public Asset {
    BOOST_DESCRIBE_CLASS(SceneReferenceContainer, (Asset), (), (), ())
};

}  // namespace quib
