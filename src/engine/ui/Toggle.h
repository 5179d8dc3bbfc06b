#pragma once

#include "engine/events/Multicast.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/Selectable.h"

namespace engine {

/// Is on or off, and changes when it is clicked or submitted.
class Toggle : public Selectable, public PointerClickHandler, public SubmitHandler {
public:
    bool IsOn() const { return isOn; }
    void SetOn(bool value);
    /// Changes it without telling the listeners.
    void SetOnSilently(bool value);

    void OnPointerClick(const PointerEvent& event) override;
    void OnSubmit() override;

    Multicast<bool> OnChanged;

protected:
    void OnEnabled() override;

private:
    void UpdateMark(bool instant);

    bool isOn = false;
    Ref<UiGraphic> mark;  // visible while it is on
    std::vector<AuthoredCall> onChanged;

    BOOST_DESCRIBE_CLASS(Toggle, (Selectable), (), (), (isOn, mark, onChanged))
};

}  // namespace engine
