#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Color.h"
#include "engine/drawing/Sprite.h"
#include "game/catalog/InputType.h"
#include "input/UIInputLabelsAppearance.h"

namespace quib {

/// A family of devices whose controls look alike, and what each of them looks like:
///
///     {"class": "UIInputLabelsDevice", "layouts": ["Gamepad"], "inputType": "Gamepad", "labels": [
///         {"controlPath": "<Gamepad>/south", "sprite": "interface/pad-south.svg"}]}
class UIInputLabelsDevice : public Asset {
public:
    struct InputControlLabel {
        std::string controlPath;
        std::string label;  // without one, and without a picture, it is the control's name
        Ref<Sprite> sprite;
        bool customColors = false;  // the next two instead of the look's own
        Color textColor;
        Color backgroundColor{0, 0, 0, 1};
        std::string dialogueLabel;  // in dialogues; else the same as above
        Ref<Sprite> dialogueSprite;
        Ref<UIInputLabelsAppearance> appearance;  // none: that of its family

        /// Its control has this path. Both are read as a device's layout and what comes after it, of which
        /// "<Gamepad>/leftStick" also matches each part.
        bool MatchesPath(std::string_view ownLayout, std::string_view actionControlPath) const;

        BOOST_DESCRIBE_CLASS(InputControlLabel, (),
                             (controlPath, label, sprite, customColors, textColor, backgroundColor,
                              dialogueLabel, dialogueSprite, appearance),
                             (), ())
    };
    /// Pictures of the whole device.
    struct Visuals {
        Ref<Object> deviceIcon;
        Ref<Object> helpDiagram;  // with a UIInputLabelsDiagramTemplate

        BOOST_DESCRIBE_CLASS(Visuals, (), (deviceIcon, helpDiagram), (), ())
    };

    std::vector<std::string> layouts;
    InputType inputType = InputType::Undefined;
    Visuals visuals;
    Ref<UIInputLabelsAppearance> defaultAppearance;
    std::vector<InputControlLabel> labels;
    Ref<UIInputLabelsDevice> otherwise;  // has the controls that look the same there

    /// The first of its layouts that this one is a kind of, or empty.
    std::string_view MatchingLayout(std::string_view layoutName) const;
    bool MatchesLayout(std::string_view layoutName) const { return !MatchingLayout(layoutName).empty(); }
    bool HasConnectedDevice() const;
    /// What its own controls are called by; empty, and a warning, if it has no layout.
    std::string_view GetFallbackLayout() const;
    /// A binding names no device in particular.
    static bool ShouldUseFallbackLayout(std::string_view layout);

    /// The first of several that match, or none.
    const InputControlLabel* GetLabel(std::string_view layoutName, std::string_view controlPath) const;

private:
    BOOST_DESCRIBE_CLASS(UIInputLabelsDevice, (Asset),
                         (layouts, inputType, visuals, defaultAppearance, labels, otherwise), (), ())
};

}  // namespace quib
