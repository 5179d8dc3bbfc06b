#pragma once

#include <boost/describe/class.hpp>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/drawing/Material.h"

namespace quib {

/// A special look for all pictures of a hero, such as when nobody can see him. A material that is missing
/// changes nothing.
struct SpriteEffect {
    Ref<Material> mainMaterial{};
    Color mainColor;
    Ref<Material> cloneMaterial{};  // for a second picture on top of each
    Color cloneColor;

    BOOST_DESCRIBE_CLASS(SpriteEffect, (), (mainMaterial, mainColor, cloneMaterial, cloneColor), (), ())
};

/// What shows a hero, or his ghost, and can give him such a look. It lies below the element.
class ISpecialLook {
public:
    /// None: as usual.
    virtual void SetSpecialEffect(const SpriteEffect* effect) = 0;

protected:
    virtual ~ISpecialLook() = default;
};

}  // namespace quib
