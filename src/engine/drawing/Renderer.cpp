/*
 * Chooses between a renderer's shared material and its own copy, and puts the renderer on the
 * stage when it is enabled.
 */
#include "engine/drawing/Renderer.h"

#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Stage.h"

namespace engine {

REGISTER_COMPONENT(Renderer)

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

const Material* Renderer::CurrentMaterial() const {
    return ownMaterial ? ownMaterial.get() : material.Get();
}

Material& Renderer::OwnMaterial() {
    // Copied once: later changes to the shared material don't show here until DropOwnMaterial.
    if (!ownMaterial) ownMaterial = material ? Assets::Copy(*material) : std::make_unique<Material>();
    return *ownMaterial;
}

void Renderer::DropOwnMaterial() {
    ownMaterial = nullptr;
}

void Renderer::OnEnabled() {
    World::Current().Part<Stage>().Add(*this);
}

}  // namespace engine
