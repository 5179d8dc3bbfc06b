#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/objects/Object.h"

namespace quib {

/// Templates for the labels of controls, such as a key or a gamepad button.
class UIInputLabelsAppearance : public Asset {
public:
    /// Where the label is placed. Automatic detects it.
    enum class Context { Automatic, UI, Sprite };
    BOOST_DESCRIBE_NESTED_ENUM(Context, Automatic, UI, Sprite)

    /// The label's template, which has a UIInputLabelTemplate. Throws for Automatic.
    const Ref<Object>& GetTemplateForContext(Context context) const;

private:
    Ref<Object> uiTemplate, spriteTemplate;

    BOOST_DESCRIBE_CLASS(UIInputLabelsAppearance, (Asset), (), (), (uiTemplate, spriteTemplate))
};

}  // namespace quib
