#include "adventure/decor/Animation_seq.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(Animation_seq)

void Animation_seq::OnFirstFrame() {
    if (!frames.empty() && fps > 0) Start(Play());
}

Routine Animation_seq::Play() {
    while (true) {
        ShowNext();
        co_await Wait::ForSeconds(1 / fps);
    }
}

void Animation_seq::ShowNext() {
    const auto* renderer = Get<Renderer>();
    if (renderer && renderer->material) renderer->material->SetPicture("_MainTex", frames[frameIndex]);
    frameIndex = (frameIndex + 1) % frames.size();
}

}  // namespace quib
