#pragma once

#include <optional>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "engine/routines/Routine.h"
#include "engine/ui/UiEvents.h"
#include "input/actions/InputHookup.h"

namespace engine {
class CanvasGroup;
class UiImage;
}  // namespace engine

namespace quib {

/// A button that has to be held for a while, so that nobody skips anything by mistake.
class OverTimeButton : public Component,
                       public PointerDownHandler,
                       public PointerUpHandler,
                       public PointerExitHandler {
public:
    Multicast<> onPressedOverSeconds;

    /// When the button was last held or enabled, in unscaled seconds.
    double LastHoldUnscaledTime() const { return lastHoldUnscaledTime; }
    /// Cancels the current hold.
    void Clean();

    // Dims the screen meanwhile, if it has a screenCenterIndication. In seconds: at once for 0, and within
    // the current hold if negative.
    void ShowScreenCenter(float duration = -1) { FadeScreenCenter(screenCenterAlpha, duration); }
    void HideScreenCenter(float duration = -1) { FadeScreenCenter(0, duration); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override { LetGo(event.pointer); }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Begin(float seconds, std::optional<int> pointer);
    void LetGo(std::optional<int> pointer);
    void End(bool success);
    void HoldStarted(const ActionEvent& event);
    void HoldPerformed(const ActionEvent&) { End(true); }
    void HoldCanceled(const ActionEvent&) { LetGo({}); }
    Routine ShowHint();
    void FadeScreenCenter(float alpha, float duration);

    float timePressed = 1;        // seconds
    Ref<UiImage> slider;          // fills up during the hold
    ActionReference gamepadSkip;  // its HoldInteraction has its own duration
    Ref<CanvasGroup> screenCenterIndication;
    float screenCenterAlpha = 0.25f;
    Ref<Object> hint;  // shown after too short a press: "hold the button"

    InputHookup hookup;
    RoutineHandle hinting;
    bool isHeld = false;
    std::optional<int> holder;  // the pointer, or none for a key
    double heldSince = 0;
    float currentTimePressed = 1;  // duration of the current hold
    double lastHoldUnscaledTime = 0;

    BOOST_DESCRIBE_CLASS(OverTimeButton, (Component), (), (),
                         (timePressed, slider, gamepadSkip, screenCenterIndication, screenCenterAlpha, hint))
};

}  // namespace quib
