#include "battle/hud/Heads.h"

#include <algorithm>
#include <cctype>

#include "engine/data/Assets.h"

namespace quib {

Ref<Sprite> HeadOf(std::string_view name, std::string_view face) {
    std::string picture = "interface/head-" + std::string(name) + "-" + std::string(face) + ".svg";
    std::ranges::transform(picture, picture.begin(),
                           [](unsigned char letter) { return std::tolower(letter); });
    return Assets::Get<Sprite>(picture);
}

}  // namespace quib
