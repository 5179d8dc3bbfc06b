#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/SpriteClip.h"

namespace engine {

/// What a part of a figure can do. Each is a list of values over the clip; see Curve.h.
enum class PartProperty {
    X,
    Y,
    Ahead,   // along the floor, the way the figure faces
    Turn,    // in degrees, clockwise
    Size,    // 1 is as drawn
    Squash,  // flat and wide; below 0 tall and thin
    Fade,    // 1 is opaque
    Count
};

/// What one part does in a clip.
struct PartAnimation {
    std::string part;
    std::array<std::vector<double>, size_t(PartProperty::Count)> moves{};
    std::vector<std::string> show{};  // the variants to show

    double At(PartProperty move, double otherwise, int frame, int frames, bool loops) const;
};

/// One clip of a figure, the same for its front and its back:
///
///     "walk": {"frames": 8, "loop": true,
///         "body": {"turn": [-4, 4], "squash": [0.06, -0.04, 0.06, -0.04]},
///         "face": {"show": "joy"},
///         "events": [{"frame": 3, "call": "StepSound"}]}
struct FigureClip {
    std::string name;
    int frames = 1;
    int hold = 1;  // how long each frame lasts, in twelfths of a second
    bool loops = false;
    std::vector<ClipEvent> events{};
    std::vector<PartAnimation> parts{};

    const PartAnimation* Find(std::string_view part) const;
};

/// Reads a figure's clips. Mistakes are logged with their place, and the rest is read. `parts` are all parts
/// of the figure.
std::vector<FigureClip> ReadFigureClips(const std::string& file, const std::vector<std::string>& parts);

}  // namespace engine
