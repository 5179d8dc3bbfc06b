#pragma once

#include <memory>

#include "engine/drawing/Material.h"  // not just declared: derived classes describe a field with it
#include "engine/objects/Component.h"

namespace engine {

class DrawList;

/// Something visible. Renderers are sorted by layer, then by order, with higher ones in front. If both are
/// equal, the one nearer to the camera is in front.
class Renderer : public Component {
public:
    Renderer();
    ~Renderer() override;

    /// Adds what is visible, in the order that is already set. Called once for each camera that shows the
    /// object, and never without a window: nothing in play may depend on it.
    virtual void Draw(DrawList& list) = 0;

    /// The renderer's own copy if it has one, or else the shared material.
    const Material* CurrentMaterial() const;
    /// A copy for this renderer alone, created by the first call.
    Material& OwnMaterial();
    void DropOwnMaterial();

    int sortingLayer = 0;
    int sortingOrder = 0;
    Ref<Material> material;  // null: plain

protected:
    void OnEnabled() override;  // overrides must call this

private:
    friend class Stage;

    std::unique_ptr<Material> ownMaterial;
    bool isOnStage = false;

    BOOST_DESCRIBE_CLASS(Renderer, (Component), (sortingLayer, sortingOrder, material), (), ())
};

}  // namespace engine
