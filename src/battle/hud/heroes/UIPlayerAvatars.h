#pragma once

#include <string_view>

#include "core/Engine.h"
#include "engine/ui/UiImage.h"

namespace quib {

class PlayerElement;

/// The heads of the heroes in their bed: whom the player commands is awake, the other one sleeps. When they
/// strike together both are awake and angry, and in the monsters' turn both hide under the blanket.
class UIPlayerAvatars : public UiComponent {
protected:
    void OnEnabled() override;
    void OnFrame() override { Update(); }

private:
    struct Head {
        Ref<UiImage> image;
        float hides = 0;  // so deep that only the eyes look out; a part of the bed's height

        // What is shown.
        Ref<PlayerElement> hero{};
        std::string_view face{};
        float depth = 1;

        BOOST_DESCRIBE_CLASS(Head, (), (image, hides), (), ())
    };
    void Update();
    void Show(Head& head, PlayerElement* hero, std::string_view face, float depth);
    void HoldBegan(float) { isHeld = true; }
    void HoldEnded(bool) { isHeld = false; }

    Head quib, zendri;
    float asleepScale = 0.85f;

    bool isHeld = false;  // the end of the turn

    BOOST_DESCRIBE_CLASS(UIPlayerAvatars, (UiComponent), (), (), (quib, zendri, asleepScale))
};

}  // namespace quib
