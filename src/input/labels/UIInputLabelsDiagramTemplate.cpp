/*
 * Applies a list of per-action settings to the labels below this object, with a default for
 * actions not listed.
 */
#include "input/labels/UIInputLabelsDiagramTemplate.h"

#include <algorithm>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIInputLabelsDiagramTemplate)

void UIInputLabelsDiagramTemplate::UpdateDiagram(const std::vector<InputConfig>& inputs,
                                                 const InputConfig& inputDefault) {
    using Feature = UIInputLabel::Feature;
    // Searched again only while the list is empty, so labels added later are not picked up.
    if (inputLabels.empty())
        for (UIInputLabel* label : Owner().AllInChildren<UIInputLabel>())
            inputLabels.push_back(label);
    for (const Ref<UIInputLabel>& label : inputLabels) {
        if (!label) continue;
        const auto found = std::ranges::find(inputs, label->Action(), &InputConfig::action);
        const InputConfig& config = found == inputs.end() ? inputDefault : *found;
        label->Owner().SetActive(config.show);
        if (!config.show) continue;
        // Changes just the Prompt flag: Hold and Prompt (3) without a prompt becomes Hold (1). The
        // label reads its features when it updates, hence the call below.
        label->features =
            (label->features & ~Feature::Prompt) | (config.prompt ? Feature::Prompt : Feature::None);
        if (label->legend) label->legend->SetActive(config.legend);
        label->UpdateLabel();
    }
}

}  // namespace quib
