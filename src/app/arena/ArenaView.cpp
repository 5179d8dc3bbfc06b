/*
 * Sizes the camera so that the wanted area fits, then scales the sky to cover the view, once when
 * enabled and again whenever the screen changes.
 */
#include "app/arena/ArenaView.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Sprite.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(ArenaView)

void ArenaView::OnEnabled() {
    WhileEnabled(World::Current().Part<Screen>().OnChanged, &ArenaView::Fit);
    Fit();
}

void ArenaView::Fit() {
    auto* camera = Get<Camera>();
    if (!camera) return;
    // For 16 by 9 units on a square screen this is max(9, 16 / 1) / 2 = 8.
    camera->size = std::max(shown.y, shown.x / camera->Aspect()) / 2;
    if (!sky || !sky->sprite) return;
    constexpr float margin = 1.05f;  // for when the picture shakes
    const glm::vec2 size = sky->sprite->Size();
    const float scale = std::max(camera->VisibleWidth() / size.x, camera->VisibleHeight() / size.y) * margin;
    sky->Owner().transform.SetLocalScale({scale, scale, 1});
}

}  // namespace quib
