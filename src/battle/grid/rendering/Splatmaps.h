#pragma once

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <vector>

#include "core/Engine.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"

namespace quib {

/// What a ground is made of: each splatmap says where there is how much of four layers. Its red, green and
/// blue are the first three, black is the fourth.
class SplatmapsData : public Asset {
public:
    struct SplatmapLayer {
        Ref<Sprite> texture;
        glm::vec4 scaleOffset{1, 1, 0, 0};  // how often it lies side by side, and from where

        BOOST_DESCRIBE_CLASS(SplatmapLayer, (), (texture, scaleOffset), (), ())
    };

    glm::vec2 size{1};  // in units
    std::vector<Ref<Sprite>> splatmaps;
    std::vector<SplatmapLayer> layers;

    BOOST_DESCRIBE_CLASS(SplatmapsData, (Asset), (size, splatmaps, layers), (), ())
};

/// A ground that is painted with textures, around its object. Nothing is drawn as long as any of them is
/// missing.
class Splatmaps : public Renderer {
public:
    Splatmaps() { sortingLayer = -3; }

    void Draw(DrawList& list) override;
    bool IsValid() const;

    Ref<SplatmapsData> data;

private:
    std::unique_ptr<Material> MakeMaterial(size_t map) const;

    std::vector<std::unique_ptr<Material>> materials;  // one for each splatmap

    BOOST_DESCRIBE_CLASS(Splatmaps, (Renderer), (data), (), ())
};

}  // namespace quib
