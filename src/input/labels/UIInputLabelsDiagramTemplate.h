#pragma once

#include <vector>

#include "input/labels/UIInputLabel.h"

namespace quib {

/// A diagram of a device, with labels at its controls and legends for what they do. Attached to the
/// template's root.
class UIInputLabelsDiagramTemplate : public Component {
public:
    /// How to show the label of an action.
    struct InputConfig {
        ActionReference action;
        bool show = false, prompt = false, legend = false;

        BOOST_DESCRIBE_CLASS(InputConfig, (), (action, show, prompt, legend), (), ())
    };

    void UpdateDiagram(const std::vector<InputConfig>& inputs, const InputConfig& inputDefault);

private:
    std::vector<Ref<UIInputLabel>> inputLabels;  // the labels found at first

    BOOST_DESCRIBE_CLASS(UIInputLabelsDiagramTemplate, (Component), (), (), ())
};

}  // namespace quib
