#pragma once

#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"
#include "spare/effects/SDFGenerator.h"

namespace quib {

/// Prepares a picture for outlines whose thickness a shader can choose: measures it once, and stores the
/// distances from its edge as another picture, to be drawn behind it.
///
///     outline.CreateSDF(true, 0.5f);
///     renderer.OwnMaterial().SetFloat("_SDFThreshold", outline.Threshold(2));
///
/// SpriteOutline needs no preparation, but measures the picture each time it is drawn.
class SpriteOutlineAsset : public Asset {
public:
    /// `pad` adds room for the outline around the picture; a smaller `scale` saves memory.
    void CreateSDF(bool pad, float scale = 1, const SDFGenerator::SDFSettings& settings = {});

    /// The threshold for an outline of this many pixels. A negative thickness shrinks the shape.
    float Threshold(float thickness) const;

    Ref<Sprite> sprite;
    Ref<Material> outlineMaterial;  // its shader compares the distances with "_SDFThreshold"
    float pixelsPerUnit = 100;      // at which the picture is measured
    float sdfSpriteScale = 1;       // enlarges the outline to the size of the picture
    float insideDistance = 0;       // the largest distances that were measured, in pixels
    float outsideDistance = 0;
    std::unique_ptr<Sprite> outlineSprite;

private:
    BOOST_DESCRIBE_CLASS(SpriteOutlineAsset, (Asset), (sprite, outlineMaterial, pixelsPerUnit), (), ())
};

}  // namespace quib
