/*
 * Runs the loading screen as a menu whose content fades and slides along with it. FadeIn picks the
 * animation, opens the menu, waits until it is opaque, announces that and then fades in the
 * content; FadeOut goes the other way. Both share isUp, which also tells the per-frame slide which
 * side to use.
 */
#include "ui/loading/LoadingScreenUI.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiImage.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"
#include "tween/Animate.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(LoadingScreenUI)

Routine LoadingScreenUI::FadeIn(LoadSettings settings) {
    if (isUp) co_return;
    // A screen with neither animation nor background colour doesn't count as up, so a real load
    // can still pass the check above and take it over.
    isUp = settings.animation != LoadAnimation::None || settings.backgroundColor.a > 0;
    if (background) background->SetColor(settings.backgroundColor);
    Object* animation = Choose(settings.animation);
    if (contentContainer) {
        Animate::Stop(*contentContainer);  // the last fade-out may have been interrupted
        // With no fade-in time FadeContent does nothing, so the content must start fully visible
        // here.
        contentContainer->SetAlpha(animation && settings.contentFadeIn <= 0 ? 1 : 0);
    }
    ShowOnly(animation);
    if (MenuManager* menus = MenuManager::Instance())
        menus->Open(MenuId::Loading, settings.fadeIn, settings.fadeInDelay);
    Sound::Play(*this, settings.sound.Get());
    co_await AwaitIfAny(Wait::ForUnscaledSeconds(settings.fadeInDelay + settings.fadeIn));
    OnLoadingScreenFadedIn();
    if (animation) co_await AwaitIfAny(FadeContent(1, settings.contentFadeIn));
}

Routine LoadingScreenUI::FadeOut(LoadSettings settings) {
    isUp = false;
    co_await AwaitIfAny(FadeContent(0, settings.contentFadeOut));
    // FadeIn may have set isUp again during the wait, and closing the menu now would take the
    // screen away from that load.
    if (isUp) co_return;  // another load has begun
    if (MenuManager* menus = MenuManager::Instance()) menus->Close(MenuId::Loading, settings.fadeOut);
    co_await AwaitIfAny(Wait::ForUnscaledSeconds(settings.fadeOut));
}

/// Moves the content with the fade of the menu.
void LoadingScreenUI::OnLateFrame() {
    const auto* menu = Get<CanvasGroup>();
    if (!contentContainer || !menu) return;
    constexpr float edge = 200;  // extra distance on both sides
    const float hidden = 1 - menu->Alpha();
    const float way = Area().LocalRect().size.x + edge;
    // The square makes the content settle gently. At a menu alpha of 0.5 and a width of 1800 the
    // offset is 0.25 * 2000 = 500, to the left while up and to the right otherwise. The side
    // switches unnoticed while the menu is opaque, since the offset is then 0.
    contentContainer->Area().SetAnchoredPosition({(isUp ? -1 : 1) * hidden * hidden * way, 0});
}

void LoadingScreenUI::CloseMenus() {
    if (MenuManager* menus = MenuManager::Instance()) menus->CloseAll(0, MenuId::Loading, true);
}

Object* LoadingScreenUI::Choose(LoadAnimation animation) const {
    if (animation == LoadAnimation::None) return nullptr;
    const Ref<Object>* found = animations.Find(animation);
    if (found && *found) return found->Get();
    LogWarning("Loading Screen: No game object defined for animation {0}", NameOf(animation));
    return nullptr;
}

void LoadingScreenUI::ShowOnly(const Object* animation) const {
    // Null hides all animations.
    for (const auto& [key, object] : animations)
        if (object) object->SetActive(object == animation);
}

Routine LoadingScreenUI::FadeContent(float alpha, float duration) {
    if (duration <= 0 || !contentContainer) co_return;
    co_await Animate::To(*contentContainer, duration, "alpha", alpha)
        .Timing(TweenTiming::Menu)
        .WaitForTweenDuration();
}

}  // namespace quib
