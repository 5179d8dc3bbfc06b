#pragma once

#include <string_view>

#include "engine/objects/Object.h"
#include "input/camera/CameraRig.h"

namespace engine {
class Camera;
class Scene;
}  // namespace engine

namespace quib {

/// Moves the game's only camera from rig to rig. Each scene with a view of its own has a rig; when it is
/// unloaded, the camera returns to its home scene.
class CameraManager : public Component {
public:
    static constexpr int order = -50;
    static constexpr std::string_view UICameraTag = "UICamera";

    /// May be null.
    static CameraManager* Main();

    Camera* Cam() const;
    /// The camera for things above the world that aren't part of the screen's UI. Null if no object has the
    /// tag.
    static Camera* UICamera();

    CameraRig* CurrentRig() const { return currentRig.Get(); }
    void SetRig(CameraRig& rig);
    /// Throws if it isn't the current rig.
    void RemoveRig(CameraRig& rig);

    /// The component of this class that moves the camera now, or null.
    template <class T>
    T* GetController() const {
        return currentRig ? currentRig->Get<T>() : nullptr;
    }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override { UpdateAspectLimit(); }
    void OnDisabled() override;

private:
    void SceneUnloading(Scene* scene);
    void UpdateAspectLimit();

    Ref<CameraAspectRatioRange> aspectLimit;  // for rigs without one of their own
    Ref<Scene> defaultScene;
    Ref<CameraRig> currentRig;

    BOOST_DESCRIBE_CLASS(CameraManager, (Component), (), (), (aspectLimit))
};

}  // namespace quib
