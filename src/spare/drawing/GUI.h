#pragma once

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace engine {
class DrawList;
class Sprite;
}  // namespace engine

namespace quib {

/// Draws a sprite as large as it fits into a rectangle. For listeners of Stage::OnDraw, which call it in
/// every frame.
void GUI(DrawList& list, const Sprite& sprite, const Rect& rect);

}  // namespace quib
