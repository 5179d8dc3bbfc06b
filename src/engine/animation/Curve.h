#pragma once

namespace engine {

/// The two values of a list between which a clip is, and how far on the way.
struct CurvePlace {
    int from = 0;
    int to = 0;
    double share = 0;  // how much of `to`
};

/// Clips describe a movement by a list of values: one for each frame, or fewer, which are spread evenly over
/// the clip and eased in between. A loop also eases back to the first value, so [-4, 4] is a whole swing.
CurvePlace PlaceOnCurve(double frame, int values, int frames, bool loops, bool eases = true);

/// For values that can't be blended: each is held until the next one's turn.
int HeldValue(double frame, int values, int frames);

}  // namespace engine
