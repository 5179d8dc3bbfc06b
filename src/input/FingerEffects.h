#pragma once

#include "core/Engine.h"
#include "engine/objects/Ref.h"

namespace engine {
struct Finger;
class Object;
}  // namespace engine

namespace quib {

/// Shows one of these templates where the finger is: the second one if it is over the menus. None shows
/// nothing.
void ShowAtFinger(const Finger& finger, const Ref<Object>& effect, const Ref<Object>& effectUI);

}  // namespace quib
