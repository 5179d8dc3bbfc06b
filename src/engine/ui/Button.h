#pragma once

#include "engine/events/Multicast.h"
#include "engine/routines/Routine.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/Selectable.h"

namespace engine {

/// Does something when it is clicked, or submitted while it is selected.
class Button : public Selectable, public PointerClickHandler, public SubmitHandler {
public:
    /// Acts as if it had been clicked. Does nothing while the button can't be used.
    void Press();

    void OnPointerClick(const PointerEvent& event) override;
    void OnSubmit() override;

    Multicast<> OnClick;

private:
    Routine ShowPressed();

    std::vector<AuthoredCall> onClick;  // made before the listeners are called

    BOOST_DESCRIBE_CLASS(Button, (Selectable), (), (), (onClick))
};

}  // namespace engine
