#pragma once

#include "engine/events/Multicast.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/ui/UiComponent.h"
#include "game/flow/LoadingScreen.h"

namespace engine {
class CanvasGroup;
class UiImage;
}  // namespace engine

namespace quib {

/// The loading screen: a menu with an animation chosen by the load. The animation slides in from the left and
/// out to the right, so that it never mixes with a scene.
class LoadingScreenUI : public UiComponent, public LoadingScreen {
public:
    const LoadSettings& DefaultSettings() const override { return defaultSettings; }
    bool IsUp() const override { return isUp; }
    Routine FadeIn(LoadSettings settings) override;
    Routine FadeOut(LoadSettings settings) override;
    void CloseMenus() override;

    /// The screen is opaque from now on.
    Multicast<> OnLoadingScreenFadedIn;

protected:
    void OnLateFrame() override;

private:
    Object* Choose(LoadAnimation animation) const;
    void ShowOnly(const Object* animation) const;
    Routine FadeContent(float alpha, float duration);

    LoadSettings defaultSettings{.fadeIn = 0.35f,
                                 .minLoadDuration = 1,
                                 .animation = LoadAnimation::Space,
                                 .backgroundColor = {0, 0, 0, 1}};
    Ref<UiImage> background;
    Ref<CanvasGroup> contentContainer;
    StoredDictionary<LoadAnimation, Ref<Object>> animations;
    bool isUp = false;

    BOOST_DESCRIBE_CLASS(LoadingScreenUI, (UiComponent), (), (),
                         (defaultSettings, background, contentContainer, animations))
};

}  // namespace quib
