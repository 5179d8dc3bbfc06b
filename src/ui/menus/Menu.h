#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiComponent.h"
#include "tween/Tween.h"
#include "ui/menus/MenuManager.h"

namespace engine {
class AudioSnapshot;
class Canvas;
class Selectable;
}  // namespace engine

namespace quib {

/// A screen in front of the game, on a canvas of its own. The MenuManager opens and closes it by its id. Its
/// fields define how it behaves while open.
class Menu : public UiComponent {
public:
    MenuId OwnId() const { return menuId; }
    bool Closable() const { return closable; }
    bool Locking() const { return locking; }
    void SetLocking(bool value) { locking = value; }
    int OverlayPriority() const { return overlayPriority; }
    bool HidesIngameUI() const { return hideIngameUI; }
    void SetHidesIngameUI(bool value) { hideIngameUI = value; }
    float FadeIn() const { return fadeIn; }
    float FadeOut() const { return fadeOut; }

    bool IsOpen() const { return isOpen; }
    Canvas* MenuCanvas() const;

    /// Whether its controls can be used. Set by the MenuManager.
    bool Interactable();
    void SetInteractable(bool value);

    /// Selects this control when the menu opens, if it is usable then.
    void SelectFirst(Selectable& control);

    /// Whether input goes to the menu below.
    bool InputPassthrough() const { return inputPassthrough; }
    void SetInputPassthrough(bool value);

    /// Restores the game's normal sound before the menu closes. Can be called from files.
    void ResetMenuSnapshot();

    Multicast<Menu&> OnMenuOpen;            // before the fade-in
    Multicast<Menu&> OnMenuClose;           // before the fade-out
    Multicast<Menu&> OnBeforeDeactivation;  // after the fade-out
    Multicast<Menu&> OnInputPassthroughChanged;
    /// A listener that returns false keeps the player from closing the menu, and must force it closed later.
    /// The last listener decides.
    ListenerList<bool, Menu&> OnOverrideMenuClose;

private:
    friend class MenuManager;

    void Show(float fadeDuration, float fadeInDelay);
    void Hide(float fadeDuration);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

    CanvasGroup& Group();
    void Fade(float alpha, float duration, float delay);
    void FadeEnded(const TweenEventArgs& args);
    void Deactivate();
    void ReleaseRequests(float fadeDuration);

    MenuId menuId = MenuId::None;
    bool closable = true;      // whether the player can close it
    bool locking = false;      // keeps the player from opening another menu on top
    int overlayPriority = 0;   // above 0: an overlay, above menus of lower priority and kept by CloseAll
    bool pauseTime = false;    // while it is open
    bool hideIngameUI = true;  // while it is open
    float fadeIn = -1;         // in seconds; negative: the default of all menus
    float fadeOut = -1;
    Ref<AudioSnapshot> audioSnapshot;               // the audio mix while it is open
    bool disableNavigation = false;                 // for pointers only
    std::vector<Ref<Selectable>> initialSelection;  // the first usable one is selected
    bool confirmActivatesDefault = false;           // a press also counts before anything is selected
    bool inputPassthrough = false;

    bool isOpen = true;  // until the MenuManager first hides it
    Ref<CanvasGroup> group;
    Tween fade;

    BOOST_DESCRIBE_CLASS(Menu, (UiComponent), (), (),
                         (menuId, closable, locking, overlayPriority, pauseTime, hideIngameUI, fadeIn,
                          fadeOut, audioSnapshot, disableNavigation, initialSelection,
                          confirmActivatesDefault, inputPassthrough))
};

}  // namespace quib
