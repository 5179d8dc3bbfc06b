#include "story/credits/CreditsManager.h"

#include "core/time/TimeManager.h"
#include "engine/animation/Timeline.h"
#include "engine/data/Describe.h"
#include "engine/frame/Time.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/ComicPlayer.h"
#include "game/flow/GameManager.h"
#include "ui/buttons/OverTimeButton.h"

namespace quib {

REGISTER_COMPONENT(CreditsManager)

/// Outlives the change of scenes.
static GameLoadReference& LoadAfterCredits() {
    struct ReturnPoint : WorldPart {
        GameLoadReference reference;
    };
    return World::Current().Part<ReturnPoint>().reference;
}

void CreditsManager::Play(const GameLoadReference& returnTo) {
    if (!Check(returnTo.IsSet(), "CreditsManager.Play: returnTo is not set")) return;
    LoadAfterCredits() = returnTo;
    GameManager::Current().LoadCreditsScene();
}

void CreditsManager::OnFirstFrame() {
    if (speedUpAction.IsAssigned())
        hookup.Connect(speedUpAction, "speedUpAction")
            .ToStarted(this, &CreditsManager::SpeedUpStarted)
            .ToCanceled(this, &CreditsManager::SpeedUpCanceled);
    if (activateSkipAction.IsAssigned())
        hookup.Connect(activateSkipAction, "activateSkipAction")
            .ToPerformed(this, &CreditsManager::ActivateSkipPerformed);
    if (skipButton) {
        skipButton->Owner().SetActive(false);
        WhileEnabled(skipButton->onPressedOverSeconds, &CreditsManager::EndCredits);
    }
    if (!Check(bool(director), "CreditsManager: Credits director not set")) return EndCredits();
    WhileEnabled(director->OnStopped, &CreditsManager::EndCredits);
}

void CreditsManager::OnDisabled() {
    hookup.Clear();
    TimeManager::ResetTimeScale(*this);
}

void CreditsManager::SpeedUpStarted(const ActionEvent&) {
    TimeManager::SetTimeScale(*this, speedUpFactor, 0);
}

void CreditsManager::SpeedUpCanceled(const ActionEvent&) {
    TimeManager::ResetTimeScale(*this);
}

void CreditsManager::ShowSkipButton() {
    if (skipButton && !creditsComplete) skipButton->Owner().SetActive(true);
}

void CreditsManager::OnFrame() {
    if (!skipButton || !skipButton->Owner().IsActive() || hideSkipAfter <= 0) return;
    const double now = World::Current().time.Exact(Clock::Unscaled);
    if (now >= skipButton->LastHoldUnscaledTime() + hideSkipAfter) skipButton->Owner().SetActive(false);
}

void CreditsManager::EndCredits() {
    if (std::exchange(creditsComplete, true)) return;
    TimeManager::ResetTimeScale(*this);
    if (skipButton) skipButton->Owner().SetActive(false);
    Start(GoOn());
}

Routine CreditsManager::GoOn() {
    const bool wasRead = co_await AwaitIfAny(PlayComic(comic));
    GameManager* game = GameManager::Instance();
    if (!wasRead || !game) co_return;
    GameLoadReference next = std::exchange(LoadAfterCredits(), {});
    if (!next.IsSet()) {
        LogError("CreditsManager: Return point after credits is not set");
        next = defaultReturnTo;
        if (!next.IsSet()) next.load = GameLoadReference::LoadType::Start;
    }
    game->Load(next, game->GetLoadingPreset(next.preset));
}

}  // namespace quib
