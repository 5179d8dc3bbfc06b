#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/animation/FieldCurve.h"
#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace engine {

class Sprite;

/// Calls a function of the animated object's components at a frame of the clip; see ClipCall.h.
///
///     {"frame": 4, "call": "TriggerSound", "asset": "sounds/step.json"}
struct ClipEvent {
    int frame = 0;
    std::string call;
    float number = 0;  // the argument is one of these three, or missing
    std::string text;
    Ref<Asset> asset;

    BOOST_DESCRIBE_CLASS(ClipEvent, (), (frame, call, number, text, asset), (), ())
};

/// A sequence of pictures, fields that change with them, and functions that are called on the way.
///
///     {"class": "SpriteClip",
///      "sprites": ["effects/spark-1.svg", "effects/spark-2.svg", "effects/spark-3.svg"], "hold": 2,
///      "curves": [{"field": "Glow/SpriteRenderer.color", "colors": ["#ffc65c", "#ffc65c00"]}],
///      "events": [{"frame": 1, "call": "TriggerSound", "asset": "sounds/crackle.json"}]}
///
/// The pictures go to the first component with a field "sprite", on the object or below it. A figure's clips
/// are such clips, too: "figures/quib/walk.clip"; see Figure.h.
class SpriteClip : public Asset {
public:
    SpriteClip() = default;
    SpriteClip(std::vector<Ref<Sprite>> sprites, int hold, bool loops, std::vector<ClipEvent> events);

    int Frames() const { return frames; }
    /// In seconds. The clip's length includes its last frame.
    double FrameLength() const { return hold / double(frameRate); }
    double Length() const { return frames * FrameLength(); }
    float FrameRate() const { return frameRate; }
    /// Whether its last frame leads back to its first one.
    bool Loops() const { return loop; }

    /// Null if the clip leaves the picture as it is.
    Sprite* SpriteAt(int frame) const;
    bool HasSprites() const { return !sprites.empty(); }
    const std::vector<FieldCurve>& Curves() const { return curves; }
    const std::vector<ClipEvent>& Events() const { return events; }

protected:
    void OnLoaded() override;

private:
    int frames = 0;  // 0: as many as there are pictures
    int hold = 1;    // how long each frame lasts, in 1 / frameRate seconds
    float frameRate = 12;
    bool loop = false;
    std::vector<Ref<Sprite>> sprites;
    std::vector<FieldCurve> curves;
    std::vector<ClipEvent> events;

    BOOST_DESCRIBE_CLASS(SpriteClip, (Asset), (), (frames, hold, frameRate, loop, sprites, curves, events),
                         ())
};

}  // namespace engine
