#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "core/data/Flags.h"
#include "engine/objects/Component.h"
#include "input/UIInputLabelsLibrary.h"

namespace quib {

/// Connects a label's template with its contents: where the text, the picture and the colour go. Attached to
/// the template's root.
class UIInputLabelTemplate : public Component {
public:
    /// Variations of a label.
    enum class Feature { None = 0, Hold = 1, Prompt = 2, NoShadow = 4 };
    BOOST_DESCRIBE_NESTED_ENUM(Feature, None, Hold, Prompt, NoShadow)
    friend constexpr void IsSetOfFlags(Feature) {}

    void UpdateLabel(const UIInputLabelsLibrary::Label& label, Feature currentFeatures = Feature::None);

private:
    /// Objects and components to switch on or off with a feature.
    struct FeatureConfig {
        Feature feature = Feature::None;
        Ref<Object> activate, deactivate;
        Ref<Component> enable, disable;

        BOOST_DESCRIBE_CLASS(FeatureConfig, (), (feature, activate, deactivate, enable, disable), (), ())
    };

    // These are UiTexts and UiImages on a canvas, or TextRenderers and SpriteRenderers in the world.
    std::vector<Ref<Object>> setLabelText, setLabelSprite, setBackgroundColor;
    bool useDialogueLabel = false;
    Ref<Sprite> defaultSprite;  // for labels without one
    Color defaultTextColor;
    Color defaultBackgroundColor{0, 0, 0, 1};
    std::vector<FeatureConfig> features;

    BOOST_DESCRIBE_CLASS(UIInputLabelTemplate, (Component), (), (),
                         (setLabelText, setLabelSprite, setBackgroundColor, useDialogueLabel, defaultSprite,
                          defaultTextColor, defaultBackgroundColor, features))
};

}  // namespace quib
