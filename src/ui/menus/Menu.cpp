/*
 * Carries out the opening and closing that the MenuManager orders. Show activates the object,
 * requests selection, sound and time as configured, and fades in; Hide gives these back, blocks
 * further use and fades out, after which Deactivate switches the object off. The flag isOpen
 * changes at the start of both, and later steps check it again, because listeners may reverse the
 * decision halfway.
 */
#include "ui/menus/Menu.h"

#include "core/objects/ObjectExtensions.h"
#include "core/time/TimeManager.h"
#include "engine/data/Describe.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "input/InputManager.h"
#include "presentation/audio/AudioManager.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(Menu)
REGISTER_CALL(Menu, ResetMenuSnapshot)

void Menu::OnCreated() {
    if (!disableNavigation) return;
    for (Selectable* control : Owner().AllInChildren<Selectable>())
        control->navigation.mode = NavigationMode::None;
}

void Menu::OnEnabled() {
    if (MenuManager* manager = MenuManager::Instance()) manager->Register(*this);
}

void Menu::OnDestroyed() {
    // A menu destroyed while open never gets to Hide, so its requests are given back here, or the
    // game would stay paused.
    if (isOpen) ReleaseRequests(AudioManager::defaultTime);
    if (MenuManager* manager = MenuManager::Instance()) manager->Unregister(*this);
}

Canvas* Menu::MenuCanvas() const {
    return Get<Canvas>();
}

CanvasGroup& Menu::Group() {
    // Looked up or added at first use, then kept.
    if (!group) group = Get<CanvasGroup>();
    if (!group) group = &Owner().Add<CanvasGroup>();
    return *group;
}

bool Menu::Interactable() {
    return Group().IsInteractable();
}

/// Something in it may have been selected while it wasn't interactable.
void Menu::SetInteractable(bool value) {
    if (Interactable() != value) Group().SetInteractable(value);
    if (value) return;
    auto& events = World::Current().Part<EventSystem>();
    if (events.Selected() && events.Selected()->GetInParents<Menu>() == this) events.Select(nullptr);
}

void Menu::SelectFirst(Selectable& control) {
    // Erased first so that the control is listed once: with A, B in the list, choosing B gives B,
    // A.
    std::erase(initialSelection, &control);
    initialSelection.insert(initialSelection.begin(), &control);
}

void Menu::SetInputPassthrough(bool value) {
    if (inputPassthrough == value) return;
    inputPassthrough = value;
    InvokeWithCatch(OnInputPassthroughChanged, *this);
}

void Menu::Show(float fadeDuration, float fadeInDelay) {
    if (isOpen) return;
    isOpen = true;
    Owner().SetActive(true);
    InputManager* input = InputManager::Main();
    if (input && !disableNavigation)
        input->PushSelectionRoot(Owner(), initialSelection, confirmActivatesDefault);
    if (audioSnapshot) AudioManager::Instance()->TransitionToSnapshot(*this, audioSnapshot.Get());
    // ReleaseRequests reads pauseTime and audioSnapshot again, so neither may change while the
    // menu is open, or the request made here would remain.
    if (pauseTime) TimeManager::SetTimeScale(*this, 0, TimeManager::pause);
    Group().SetBlocksPointers(true);
    Fade(1, fadeDuration, fadeInDelay);
    InvokeWithCatch(OnMenuOpen, *this);
}

void Menu::Hide(float fadeDuration) {
    if (!isOpen) return;
    isOpen = false;
    ReleaseRequests(fadeDuration);
    // From now on presses are meant for what is below, even while the menu is still fading out.
    Group().SetBlocksPointers(false);
    SetInteractable(false);
    // Raised before the object is deactivated, or its own components would miss it.
    InvokeWithCatch(OnMenuClose, *this);
    if (!isOpen) Fade(0, fadeDuration, 0);  // a listener may have reopened it
}

void Menu::ReleaseRequests(float fadeDuration) {
    if (InputManager* input = InputManager::Main()) input->PopSelectionRoot(Owner());
    // The game's sound returns softly even if the menu disappears at once, such as behind the loading screen.
    const float soundDuration = fadeDuration > 0 ? fadeDuration : AudioManager::defaultTime;
    if (audioSnapshot) AudioManager::Instance()->ResetSnapshot(*this, audioSnapshot.Get(), soundDuration);
    if (pauseTime) TimeManager::ResetTimeScale(*this);
}

void Menu::ResetMenuSnapshot() {
    // Gives back the sound alone; paused time and the selection root stay until Hide.
    if (audioSnapshot)
        AudioManager::Instance()->ResetSnapshot(*this, audioSnapshot.Get(), AudioManager::defaultTime);
}

void Menu::Fade(float alpha, float duration, float delay) {
    // An earlier fade must not work against the new one, such as when a menu is reopened while
    // fading out.
    fade.Stop();
    // With neither duration nor delay the change is complete when this returns, which Register
    // relies on to hide new menus at once.
    if (duration <= 0 && delay <= 0) {
        Group().SetAlpha(alpha);
        if (!isOpen) Deactivate();
        return;
    }
    // A delay alone still needs a tween: Show(0, 0.5) waits half a second, then appears within
    // 0.0001 seconds.
    fade = Animate::To(Group(), std::max(duration, 0.0001f), "alpha", alpha)
               .Delay(std::max(delay, 0.0f))
               .Timing(TweenTiming::Menu)
               .OnComplete(this, &Menu::FadeEnded);
}

void Menu::FadeEnded(const TweenEventArgs& args) {
    // A fade that was stopped early doesn't count, nor one whose menu has been opened again.
    if (args.completedBy == TweenCompletedBy::Complete && !isOpen) Deactivate();
}

void Menu::Deactivate() {
    InvokeWithCatch(OnBeforeDeactivation, *this);
    // A listener may just have reopened the menu, and then it has to stay active.
    if (isOpen) return;
    AnnounceEnd(Owner());
    Owner().SetActive(false);
}

}  // namespace quib
