#pragma once

#include <string_view>

#include "core/Engine.h"
#include "engine/drawing/Sprite.h"
#include "engine/references/Ref.h"

namespace quib {

/// The head of a hero or a boss with one of his faces: "normal", "happy", "angry", "shock", "stun", and for
/// heroes "sleep".
Ref<Sprite> HeadOf(std::string_view name, std::string_view face);

}  // namespace quib
