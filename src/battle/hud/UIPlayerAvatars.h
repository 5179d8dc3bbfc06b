#pragma once

#include "core/Engine.h"
#include "engine/ui/UiImage.h"

namespace quib {

class PlayerElement;

/// The heads of the heroes: whom the player commands is awake, the other one sleeps.
class UIPlayerAvatars : public Component {
protected:
    void OnEnabled() override { Update(); }
    void OnFrame() override { Update(); }

private:
    void Update();
    void Show(UiImage& image, std::string& shown, const PlayerElement* hero, bool isAwake);

    Ref<UiImage> quibImage, zendriImage;
    float asleepScale = 0.85f;
    std::string quibShown, zendriShown;  // their pictures

    BOOST_DESCRIBE_CLASS(UIPlayerAvatars, (Component), (), (), (quibImage, zendriImage, asleepScale))
};

}  // namespace quib
