#pragma once

namespace engine {

/// Between which two values of a list a clip is, and how far on the way.
struct CurvePlace {
    int from = 0;
    int to = 0;
    double share = 0;  // of `to`
};

/// Clips say how something moves by a list of values. It has one for each frame, or fewer, which are spread
/// evenly over the clip and eased between; in a loop back to the first one. So [-4, 4] is a whole swing.
CurvePlace PlaceOnCurve(double frame, int values, int frames, bool loops, bool eases = true);

/// For what can't lie between two values: each is held until the next one's turn.
int HeldValue(double frame, int values, int frames);

}  // namespace engine
