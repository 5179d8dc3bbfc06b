#pragma once

#include <string_view>

#include "engine/objects/Object.h"
#include "input/camera/CameraRig.h"

namespace engine {
class Camera;
class Scene;
}  // namespace engine

namespace quib {

/// Hands the one camera of the game from rig to rig. Each place that is shown has one; when its scene goes,
/// the camera returns to its own scene.
class CameraManager : public Component {
public:
    static constexpr int order = -50;
    static constexpr std::string_view UICameraTag = "UICamera";

    /// The one of the game, or none.
    static CameraManager* Main();

    Camera* Cam() const;
    /// What lies above the world without being on the screen itself. None if nothing has the tag.
    static Camera* UICamera();

    CameraRig* CurrentRig() const { return currentRig.Get(); }
    void SetRig(CameraRig& rig);
    /// Throws if it isn't the current one.
    void RemoveRig(CameraRig& rig);

    /// What moves the camera now, if it is of this class.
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

    Ref<CameraAspectRatioRange> aspectLimit;  // for rigs without one
    Ref<Scene> defaultScene;
    Ref<CameraRig> currentRig;

    BOOST_DESCRIBE_CLASS(CameraManager, (Component), (), (), (aspectLimit))
};

}  // namespace quib
