#pragma once

#include <boost/describe/class.hpp>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/drawing/Material.h"

namespace quib {

/// A special look for all pictures of a hero, such as while he is invisible. Null materials change nothing.
struct SpriteEffect {
    Ref<Material> mainMaterial{};
    Color mainColor;
    Ref<Material> cloneMaterial{};  // for a second copy on top of each picture
    Color cloneColor;
    Color edge{1, 1, 1, 0};  // of light, all around him

    BOOST_DESCRIBE_CLASS(SpriteEffect, (), (mainMaterial, mainColor, cloneMaterial, cloneColor, edge), (), ())
};

/// Draws a hero or his ghost, and can give them a special look. It is a child of the element.
class ISpecialLook {
public:
    /// Null: the normal look.
    virtual void SetSpecialEffect(const SpriteEffect* effect) = 0;

protected:
    virtual ~ISpecialLook() = default;
};

}  // namespace quib
