#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Color.h"
#include "engine/drawing/Sprite.h"
#include "game/catalog/InputType.h"
#include "input/UIInputLabelsAppearance.h"

namespace quib {

/// A family of devices with the same labels, and the label of each control:
///
///     {"class": "UIInputLabelsDevice", "layouts": ["Gamepad"], "inputType": "Gamepad", "labels": [
///         {"controlPath": "<Gamepad>/south", "sprite": "interface/pad-south.svg"}]}
class UIInputLabelsDevice : public Asset {
public:
    struct InputControlLabel {
        std::string controlPath;
        std::string label;  // empty: the control's name, unless there is a sprite
        Ref<Sprite> sprite;
        bool customColors = false;  // uses the next two instead of the appearance's colours
        Color textColor;
        Color backgroundColor{0, 0, 0, 1};
        std::string dialogueLabel;  // used in dialogues, if set
        Ref<Sprite> dialogueSprite;
        Ref<UIInputLabelsAppearance> appearance;  // null: that of the device family

        /// Whether the label is for this control. Compares the device layout and the control's path. A label
        /// for "<Gamepad>/leftStick" also matches its parts.
        bool MatchesPath(std::string_view ownLayout, std::string_view actionControlPath) const;

        BOOST_DESCRIBE_CLASS(InputControlLabel, (),
                             (controlPath, label, sprite, customColors, textColor, backgroundColor,
                              dialogueLabel, dialogueSprite, appearance),
                             (), ())
    };
    /// Pictures of the whole device.
    struct Visuals {
        Ref<Object> deviceIcon;
        Ref<Object> helpDiagram;  // has a UIInputLabelsDiagramTemplate

        BOOST_DESCRIBE_CLASS(Visuals, (), (deviceIcon, helpDiagram), (), ())
    };

    std::vector<std::string> layouts;
    InputType inputType = InputType::Undefined;
    Visuals visuals;
    Ref<UIInputLabelsAppearance> defaultAppearance;
    std::vector<InputControlLabel> labels;
    Ref<UIInputLabelsDevice> fallbackLabels;  // searched for controls without a label here

    /// The first of its layouts that `layoutName` is based on; empty if there is none.
    std::string_view MatchingLayout(std::string_view layoutName) const;
    bool MatchesLayout(std::string_view layoutName) const { return !MatchingLayout(layoutName).empty(); }
    bool HasConnectedDevice() const;
    /// The layout for its own controls. Warns and returns an empty string if it has none.
    std::string_view GetFallbackLayout() const;
    /// Whether a binding refers to no particular device.
    static bool ShouldUseFallbackLayout(std::string_view layout);

    /// The first matching label, or null.
    const InputControlLabel* GetLabel(std::string_view layoutName, std::string_view controlPath) const;

private:
    BOOST_DESCRIBE_CLASS(UIInputLabelsDevice, (Asset),
                         (layouts, inputType, visuals, defaultAppearance, labels, fallbackLabels), (), ())
};

}  // namespace quib
