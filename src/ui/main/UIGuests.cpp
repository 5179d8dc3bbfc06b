/*
 * Fills the seats each time the component is enabled: it sends out an empty list, lets listeners
 * add their clips, and seats them in that order.
 */
#include "ui/main/UIGuests.h"

#include "engine/data/Describe.h"
#include "engine/ui/UiImage.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

REGISTER_COMPONENT(UIGuests)

void UIGuests::OnEnabled() {
    Guests guests;
    World::Current().Part<Invitation>().OnSent(guests);
    if (guests.empty()) guests.push_back(host);
    for (size_t i = 0; i < seats.size(); ++i) {
        const Ref<SpriteClip> clip = i < guests.size() ? guests[i] : nullptr;
        // Guests beyond the last seat are left out. With two guests and three seats, seat 2 gets
        // no clip and is switched off.
        const Ref<Sprite> picture = clip ? clip->SpriteAt(0) : nullptr;
        seats[i]->SetActive(bool(picture));
        if (!picture) continue;
        auto& figure = *seats[i]->GetInChildren<UiImage>();
        figure.SetSprite(picture);
        figure.Area().SetPivot(picture->Pivot());  // stand on their feet
        figure.SetNaturalSize();
        figure.Get<SpriteAnimationPlayer>()->PlayIdle(clip);
    }
}

}  // namespace quib
