#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiImage.h"

namespace quib {

class PlayerElement;

/// The heads of the heroes in their bed: the one the player commands is awake, the other sleeps. When they
/// strike together both are awake and angry, and in the monsters' turn both hide under the blanket.
class UIPlayerAvatars : public UiComponent {
protected:
    void OnEnabled() override;
    void OnFrame() override { Update(); }

private:
    struct Head {
        Ref<UiImage> image;

        // What is shown now.
        Ref<PlayerElement> hero{};
        std::string_view face{};
        float depth = 1;  // in the bed, as a share of its height
    };
    struct HidingPlace {
        std::string hero;
        float depth = 0;

        BOOST_DESCRIBE_CLASS(HidingPlace, (), (hero, depth), (), ())
    };
    float HidingDepth(const PlayerElement* hero) const;
    static void HideBelowSheet(UiImage& image);
    void Update();
    void Show(Head& head, PlayerElement* hero, std::string_view face, float depth);

    Ref<UiImage> quibImage, zendriImage;
    std::vector<HidingPlace> hidingPlaces;  // how deep each hero hides, with only his eyes looking out
    float asleepScale = 0.85f;

    Head quib, zendri;

    BOOST_DESCRIBE_CLASS(UIPlayerAvatars, (UiComponent), (), (),
                         (quibImage, zendriImage, hidingPlaces, asleepScale))
};

}  // namespace quib
