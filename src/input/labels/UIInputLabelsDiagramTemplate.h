#pragma once

#include <vector>

#include "input/labels/UIInputLabel.h"

namespace quib {

/// Explains a device: a drawing with labels at its controls, and legends that say what they do. It stands on
/// the top of a template.
class UIInputLabelsDiagramTemplate : public Component {
public:
    /// How the label of an action is shown.
    struct InputConfig {
        ActionReference action;
        bool show = false, prompt = false, legend = false;

        BOOST_DESCRIBE_CLASS(InputConfig, (), (action, show, prompt, legend), (), ())
    };

    void UpdateDiagram(const std::vector<InputConfig>& inputs, const InputConfig& inputDefault);

private:
    std::vector<Ref<UIInputLabel>> inputLabels;  // those that were there at first

    BOOST_DESCRIBE_CLASS(UIInputLabelsDiagramTemplate, (Component), (), (), ())
};

}  // namespace quib
