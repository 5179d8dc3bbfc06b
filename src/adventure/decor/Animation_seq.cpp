#include "adventure/decor/Animation_seq.h"

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(Animation_seq)

void Animation_seq::OnFirstFrame() {
    if (!frames.empty() && fps > 0) Start(Play());
}

/// Every wait ends with a frame of the game, and so a little late. The next one makes up for it.
Routine Animation_seq::Play() {
    const Time& time = World::Current().time;
    double due = time.Exact(Clock::Scaled);
    while (true) {
        ShowNext();
        due += 1.0 / fps;
        const double left = due - time.Exact(Clock::Scaled);
        if (left > 0) co_await Wait::ForSeconds(left);
    }
}

void Animation_seq::ShowNext() {
    const auto* renderer = Get<Renderer>();
    if (renderer && renderer->material) renderer->material->SetPicture("_MainTex", frames[frameIndex]);
    frameIndex = (frameIndex + 1) % frames.size();
}

}  // namespace quib
