#include "battle/hud/windows/GuestPicture.h"

#include <algorithm>
#include <cctype>

#include "battle/flow/heroes/HeroBattle.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/ui/UiImage.h"

namespace quib {

REGISTER_COMPONENT(GuestPicture)

void GuestPicture::OnEnabled() {
    const PlayerElement* guest = HeroBattle::Main() ? HeroBattle::Main()->ZendriPlayer() : nullptr;
    if (!guest || !guest->playerProfile) return;
    std::string name = guest->playerProfile->name;
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    Ref(Get<UiImage>())->SetSprite(Assets::Get<Sprite>("figures/" + name + ".svg"));
}

}  // namespace quib
