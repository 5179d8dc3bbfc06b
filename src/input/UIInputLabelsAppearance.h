#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/objects/Object.h"

namespace quib {

/// A look for the labels of controls: a key, a button of a gamepad.
class UIInputLabelsAppearance : public Asset {
public:
    /// Where a label stands. It can see that for itself.
    enum class Context { Automatic, UI, Sprite };
    BOOST_DESCRIBE_NESTED_ENUM(Context, Automatic, UI, Sprite)

    /// The template for labels there, with a UIInputLabelTemplate. Throws for Automatic.
    const Ref<Object>& GetTemplateForContext(Context context) const;

private:
    Ref<Object> uiTemplate, spriteTemplate;

    BOOST_DESCRIBE_CLASS(UIInputLabelsAppearance, (Asset), (), (), (uiTemplate, spriteTemplate))
};

}  // namespace quib
