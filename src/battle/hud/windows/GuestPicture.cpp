/*
 * When enabled, gives its image the figure named after the guest's profile in lower case, so that
 * a profile "Ann" leads to figures/ann.svg. Without a battle, guest or profile the image keeps its
 * sprite.
 */
#include "battle/hud/windows/GuestPicture.h"

#include <boost/algorithm/string/case_conv.hpp>

#include "battle/flow/heroes/HeroBattle.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/ui/UiImage.h"

namespace quib {

REGISTER_COMPONENT(GuestPicture)

void GuestPicture::OnEnabled() {
    const PlayerElement* guest = HeroBattle::Main() ? HeroBattle::Main()->ZendriPlayer() : nullptr;
    if (!guest || !guest->playerProfile) return;
    const std::string name = boost::to_lower_copy(guest->playerProfile->name);
    Ref(Get<UiImage>())->SetSprite(Assets::Get<Sprite>("figures/" + name + ".svg"));
}

}  // namespace quib
