/*
 * Runs the credits and sends the player on afterwards. Play keeps the return point in a part of
 * the World and loads the credits scene, where this component listens to input, the skip button
 * and the Timeline. A press just reveals the skip button, which OnFrame then fades. Holding that
 * button long enough or the end of the Timeline leads to EndCredits, which takes effect once and
 * starts LoadNextPlace: first the comic, then the load.
 */
#include "story/credits/CreditsManager.h"

#include <algorithm>

#include "core/time/TimeManager.h"
#include "engine/animation/Timeline.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/ComicPlayer.h"
#include "game/flow/GameManager.h"
#include "ui/buttons/OverTimeButton.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(CreditsManager)

/// Survives the change of scenes.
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
        WhileEnabled(skipButton->onPressedOverSeconds, &CreditsManager::Skip);
    }
    // Without a Timeline no stop event would come, so the credits end at once and the player still
    // gets on.
    if (!Check(bool(director), "CreditsManager: Credits director not set")) return EndCredits();
    WhileEnabled(director->OnStopped, &CreditsManager::EndCredits);
}

// Once the hookup is cleared, SpeedUpCanceled can't arrive any more, so a speed-up that is still
// held has to be reset here.
void CreditsManager::OnDisabled() {
    hookup.Clear();
    TimeManager::ResetTimeScale(*this);
}

void CreditsManager::SpeedUpStarted(const ActionEvent&) {
    TimeManager::SetTimeScale(*this, speedUpFactor, TimeManager::effect);
}

void CreditsManager::SpeedUpCanceled(const ActionEvent&) {
    TimeManager::ResetTimeScale(*this);
}

void CreditsManager::ShowSkipButton() {
    if (!skipButton || creditsComplete || skipButton->Owner().IsActive()) return;
    // Starts out invisible, so that OnFrame fades it in from zero and not from an alpha left over
    // from before.
    if (auto* group = skipButton->Owner().Get<CanvasGroup>()) group->SetAlpha(0);
    skipButton->Owner().SetActive(true);
}

/// Fades the skip button in, and out again unless it is held. Holding it while it fades out brings it back.
void CreditsManager::OnFrame() {
    if (!skipButton || !skipButton->Owner().IsActive()) return;
    const Time& time = World::Current().time;
    // The unscaled clock keeps the delay the same while the credits are sped up. With
    // hideSkipAfter at 3, a button last held at 10 s is wanted until 13 s.
    const bool isWanted = hideSkipAfter <= 0 ||
                          time.Exact(Clock::Unscaled) < skipButton->LastHoldUnscaledTime() + hideSkipAfter;
    constexpr float fadeSeconds = 0.5f;
    const float step = time.Delta(Clock::Unscaled) / fadeSeconds;
    auto* group = skipButton->Owner().Get<CanvasGroup>();
    // A frame of 0.05 s changes alpha by 0.1, so a full fade takes ten such frames. Without a
    // CanvasGroup alpha counts as 0, and the button vanishes as soon as it isn't wanted.
    const float alpha = group ? std::clamp(group->Alpha() + (isWanted ? step : -step), 0.0f, 1.0f) : 0;
    if (group) group->SetAlpha(alpha);
    if (!isWanted && alpha <= 0) skipButton->Owner().SetActive(false);
}

/// Not behind a menu: the time stands still there, so the comic after the credits would never end.
void CreditsManager::Skip() {
    const MenuManager* menus = MenuManager::Instance();
    if (!menus || !menus->CaptureInput()) EndCredits();
}

void CreditsManager::EndCredits() {
    // A skip and the end of the Timeline can both arrive; the second must not start another
    // LoadNextPlace.
    if (std::exchange(creditsComplete, true)) return;
    TimeManager::ResetTimeScale(*this);
    if (skipButton) skipButton->Owner().SetActive(false);
    Start(LoadNextPlace());
}

Routine CreditsManager::LoadNextPlace() {
    const bool wasRead = co_await AwaitIfAny(PlayComic(comic));
    GameManager* game = GameManager::Instance();
    if (!wasRead || !game) co_return;
    // Taking the return point out leaves it unset, so it can't be used again for later credits.
    GameLoadReference next = std::exchange(LoadAfterCredits(), {});
    if (!next.IsSet()) {
        LogError("CreditsManager: Return point after credits is not set");
        next = defaultReturnTo;
        if (!next.IsSet()) next.load = GameLoadReference::LoadType::Start;
    }
    game->Load(next, game->GetLoadingPreset(next.preset));
}

}  // namespace quib
