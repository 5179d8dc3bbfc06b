#pragma once

#include <memory>

#include "engine/drawing/Material.h"  // not only declared: all that derive describe a field with it
#include "engine/objects/Component.h"

namespace engine {

class DrawList;

/// Something visible. Greater layers lie in front, within a layer greater orders, and between equal ones what
/// is nearer to the camera.
class Renderer : public Component {
public:
    Renderer();
    ~Renderer() override;

    /// Adds what is to be seen. Its order is set already. Called once for each camera that shows the object,
    /// and never without a window: nothing in play may depend on it.
    virtual void Draw(DrawList& list) = 0;

    /// The shared material, or the own copy once there is one.
    const Material* CurrentMaterial() const;
    /// A copy for this renderer alone, made at the first call.
    Material& OwnMaterial();
    void DropOwnMaterial();

    int sortingLayer = 0;
    int sortingOrder = 0;
    Ref<Material> material;  // none: plain

protected:
    void OnEnabled() override;  // call it from yours

private:
    friend class Stage;

    std::unique_ptr<Material> ownMaterial;
    bool isOnStage = false;

    BOOST_DESCRIBE_CLASS(Renderer, (Component), (sortingLayer, sortingOrder, material), (), ())
};

}  // namespace engine
