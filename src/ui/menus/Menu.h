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

/// A screen of the game that isn't the game itself: it lies on a canvas of its own, and the MenuManager opens
/// and closes it by its id. The file says how it behaves meanwhile.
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

    /// The controls on it can be used. The MenuManager decides that.
    bool Interactable();
    void SetInteractable(bool value);

    /// Selected when it opens, if it can be used then.
    void SelectFirst(Selectable& control);

    /// Input goes to the menu below it.
    bool InputPassthrough() const { return inputPassthrough; }
    void SetInputPassthrough(bool value);

    /// Lets the game sound as usual before the menu closes; files can call it.
    void ResetMenuSnapshot();

    Multicast<Menu&> OnMenuOpen;            // as it begins to fade in
    Multicast<Menu&> OnMenuClose;           // as it begins to fade out
    Multicast<Menu&> OnBeforeDeactivation;  // it can't be seen any more
    Multicast<Menu&> OnInputPassthroughChanged;
    /// A listener that answers false keeps the player from closing it, and has to close it by force later on.
    /// The last answer counts.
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
    void LetGo(float fadeDuration);

    MenuId menuId = MenuId::None;
    bool closable = true;      // by the player
    bool locking = false;      // the player can't open another one on top of it
    int overlayPriority = 0;   // above 0 it lies over all menus with a smaller one, and stays when they go
    bool pauseTime = false;    // while it is open
    bool hideIngameUI = true;  // likewise
    float fadeIn = -1;         // in seconds; below 0 as long as with all menus
    float fadeOut = -1;
    Ref<AudioSnapshot> audioSnapshot;               // how the game sounds meanwhile
    bool disableNavigation = false;                 // only pointers use it
    std::vector<Ref<Selectable>> initialSelection;  // the first one that can be used
    bool confirmsFirst = false;                     // even if that press comes before it shows as selected
    bool inputPassthrough = false;

    bool isOpen = true;  // until the MenuManager hides it for the first time
    Ref<CanvasGroup> group;
    Tween fade;

    BOOST_DESCRIBE_CLASS(Menu, (UiComponent), (), (),
                         (menuId, closable, locking, overlayPriority, pauseTime, hideIngameUI, fadeIn,
                          fadeOut, audioSnapshot, disableNavigation, initialSelection, confirmsFirst,
                          inputPassthrough))
};

}  // namespace quib
