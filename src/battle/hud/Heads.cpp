/*
 * Builds the picture's path and lowercases all of it: "Quib" and "Angry" give
 * interface/head-quib-angry.svg.
 */
#include "battle/hud/Heads.h"

#include <boost/algorithm/string/case_conv.hpp>

#include "engine/data/Assets.h"

namespace quib {

Ref<Sprite> HeadOf(std::string_view name, std::string_view face) {
    const std::string picture = "interface/head-" + std::string(name) + "-" + std::string(face) + ".svg";
    return Assets::Get<Sprite>(boost::to_lower_copy(picture));
}

}  // namespace quib
