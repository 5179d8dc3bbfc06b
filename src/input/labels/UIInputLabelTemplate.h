#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "core/data/Flags.h"
#include "engine/objects/Component.h"
#include "input/UIInputLabelsLibrary.h"

namespace quib {

/// What a label is made of: where its text, its picture and its colour go. It stands on the top of a
/// template.
class UIInputLabelTemplate : public Component {
public:
    /// What is different about a label.
    enum class Feature { None = 0, Hold = 1, Prompt = 2, NoShadow = 4 };
    BOOST_DESCRIBE_NESTED_ENUM(Feature, None, Hold, Prompt, NoShadow)
    friend constexpr void IsSetOfFlags(Feature) {}

    void UpdateLabel(const UIInputLabelsLibrary::Label& label, Feature currentFeatures = Feature::None);

private:
    /// Things that are there with this feature, or without it.
    struct FeatureConfig {
        Feature feature = Feature::None;
        Ref<Object> activate, deactivate;
        Ref<Component> enable, disable;

        BOOST_DESCRIBE_CLASS(FeatureConfig, (), (feature, activate, deactivate, enable, disable), (), ())
    };

    // On a canvas they are UiTexts and UiImages, in the world TextRenderers and SpriteRenderers.
    std::vector<Ref<Object>> setLabelText, setLabelSprite, setBackgroundColor;
    bool useDialogueLabel = false;
    Ref<Sprite> defaultSprite;  // of a label that has none
    Color defaultTextColor;
    Color defaultBackgroundColor{0, 0, 0, 1};
    std::vector<FeatureConfig> features;

    BOOST_DESCRIBE_CLASS(UIInputLabelTemplate, (Component), (), (),
                         (setLabelText, setLabelSprite, setBackgroundColor, useDialogueLabel, defaultSprite,
                          defaultTextColor, defaultBackgroundColor, features))
};

}  // namespace quib
