/*
 * Holds a list of texts and the index of the current one; click and submit both go through
 * OnSubmit.
 */
#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/ui/Selectable.h"

namespace engine {
class UiText;
}

namespace quib {

/// Shows one of several options. Each press selects the next.
class Dropdown : public Selectable, public PointerClickHandler, public SubmitHandler {
public:
    // chosen must not be negative. Beyond the end, it leaves the label's text unchanged.
    void SetOptions(std::vector<std::string> value, int chosen);
    int Index() const { return index; }
    const std::vector<std::string>& Options() const { return options; }

    void OnPointerClick(const PointerEvent&) override { OnSubmit(); }
    void OnSubmit() override;

    // Gets the new index, after the label has been updated.
    Multicast<int> OnChanged;

private:
    void Show(int value);

    Ref<UiText> label;
    std::vector<std::string> options;
    int index = 0;

    BOOST_DESCRIBE_CLASS(Dropdown, (Selectable), (), (), (label))
};

}  // namespace quib
