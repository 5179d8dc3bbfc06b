#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"
#include "game/catalog/GameLoadReference.h"
#include "input/actions/InputHookup.h"

namespace engine {
class Timeline;
}

namespace quib {

class OverTimeButton;

/// Plays the credits, then loads the place it was given:
///
///     CreditsManager::Play(GameLoadReference::FromRoom(bedroom, "morning"));
///
/// Pressing anywhere shows the skip button.
class CreditsManager : public Component, public PointerDownHandler {
public:
    static void Play(const GameLoadReference& returnTo);

    void OnPointerDown(const PointerEvent&) override { ShowSkipButton(); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void SpeedUpStarted(const ActionEvent&);
    void SpeedUpCanceled(const ActionEvent&);
    void ActivateSkipPerformed(const ActionEvent&) { ShowSkipButton(); }
    void ShowSkipButton();
    void Skip();
    void EndCredits();
    Routine LoadNextPlace();

    Ref<Timeline> director;
    GameLoadReference defaultReturnTo;
    Ref<Object> comic;  // played after the credits
    float speedUpFactor = 1.5f;
    ActionReference speedUpAction;
    Ref<OverTimeButton> skipButton;
    ActionReference activateSkipAction;
    float hideSkipAfter = 3;  // seconds since it was last held; 0: never

    InputHookup hookup;
    bool creditsComplete = false;

    BOOST_DESCRIBE_CLASS(CreditsManager, (Component), (), (),
                         (director, defaultReturnTo, comic, speedUpFactor, speedUpAction, skipButton,
                          activateSkipAction, hideSkipAfter))
};

}  // namespace quib
