#pragma once

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <vector>

#include "core/Engine.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"

namespace quib {

/// The materials of a ground. Each splatmap defines where four layers are visible: red, green and blue stand
/// for the first three, black for the fourth.
class SplatmapsData : public Asset {
public:
    struct SplatmapLayer {
        Ref<Sprite> texture;
        glm::vec4 scaleOffset{1, 1, 0, 0};  // tiling (xy) and offset (zw)

        BOOST_DESCRIBE_CLASS(SplatmapLayer, (), (texture, scaleOffset), (), ())
    };

    glm::vec2 size{1};  // in units
    std::vector<Ref<Sprite>> splatmaps;
    std::vector<SplatmapLayer> layers;

    BOOST_DESCRIBE_CLASS(SplatmapsData, (Asset), (size, splatmaps, layers), (), ())
};

/// Draws a ground painted with textures, centred on its object. Draws nothing while any texture is missing.
class Splatmaps : public Renderer {
public:
    Splatmaps() { sortingLayer = -3; }

    void Draw(DrawList& list) override;
    bool IsValid() const;

    Ref<SplatmapsData> data;

private:
    std::unique_ptr<Material> MakeMaterial(size_t map) const;

    std::vector<std::unique_ptr<Material>> materials;  // one per splatmap

    BOOST_DESCRIBE_CLASS(Splatmaps, (Renderer), (data), (), ())
};

}  // namespace quib
