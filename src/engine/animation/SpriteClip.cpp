/*
 * Puts a loaded sprite clip in order and picks the sprite for a frame. OnLoaded settles the number
 * of frames, limits the settings and drops events that can't be called. SpriteAt relies on there
 * being at least one frame.
 */
#include "engine/animation/SpriteClip.h"

#include <algorithm>

#include "engine/animation/ClipCall.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/log/Log.h"

namespace engine {

REGISTER_ASSET(SpriteClip)

SpriteClip::SpriteClip(std::vector<Ref<Sprite>> sprites, int hold, bool loops, std::vector<ClipEvent> events)
    : frames(std::max(1, int(sprites.size()))),
      hold(hold),
      loop(loops),
      sprites(std::move(sprites)),
      events(std::move(events)) {}

// Spreads the sprites evenly: with 3 of them over 6 frames, frame 3 shows 3 * 3 / 6 = 1, the
// second. `frame` has to be below `frames`.
Sprite* SpriteClip::SpriteAt(int frame) const {
    return sprites.empty() ? nullptr : sprites[frame * int(sprites.size()) / frames].Get();
}

void SpriteClip::OnLoaded() {
    auto limit = [&](auto& value, auto least, auto most, const char* name) {
        if (value >= least && value <= most) return;
        LogError("{0}: {1} has to be from {2} to {3}", Path(), name, least, most);
        value = std::clamp(value, least, most);
    };
    // Comes before the limits, which would take 0 for a mistake, and before the events, which are
    // checked against the final number.
    if (frames == 0) frames = int(sprites.size());
    limit(frames, 1, 10000, "the number of frames");
    limit(hold, 1, 1000, "\"hold\"");
    limit(frameRate, 0.01f, 1000.0f, "\"frameRate\"");
    std::erase_if(events, [&](const ClipEvent& event) {
        if (!IsClipCall(event.call))
            LogError("{0}: event at frame {1}: there is nothing to call \"{2}\"", Path(), event.frame,
                     event.call);
        else if (event.frame < 0 || event.frame >= frames)
            LogError("{0}: event \"{1}\": there is no frame {2}", Path(), event.call, event.frame);
        else
            return false;
        return true;
    });
    // Stable, so events at the same frame keep their order from the file.
    std::stable_sort(events.begin(), events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.frame < b.frame; });
}

}  // namespace engine
