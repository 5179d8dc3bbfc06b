/*
 * Works out the value of an animated field at a frame. The value comes from whichever of the three
 * lists is filled, as a pointer to its floats, so that numbers, vectors and colors go through the
 * same copying or blending. The places in the list come from Curve.h.
 */
#include "engine/animation/FieldCurve.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Curve.h"

namespace engine {

int FieldCurve::ValueSize() const {
    // Exactly one list may be filled. Vectors must also agree in size, since At reads the same
    // number of floats from both neighbors.
    if (int(!numbers.empty()) + int(!vectors.empty()) + int(!colors.empty()) != 1) return 0;
    if (vectors.empty()) return colors.empty() ? 1 : 4;
    size_t size = vectors[0].size();
    auto isLikeFirst = [size](const auto& vector) { return vector.size() == size; };
    return size <= 4 && std::all_of(vectors.begin(), vectors.end(), isLikeFirst) ? int(size) : 0;
}

int FieldCurve::Count() const {
    return int(std::max({numbers.size(), vectors.size(), colors.size()}));
}

const float* FieldCurve::Value(int index) const {
    if (!numbers.empty()) return &numbers[index];
    return colors.empty() ? vectors[index].data() : &colors[index].r;
}

// Needs a curve whose ValueSize isn't 0. Only the first ValueSize() elements of `value` are
// written.
void FieldCurve::At(double frame, int frames, bool loops, float (&value)[4]) const {
    int size = ValueSize();
    if (ease == Ease::Hold) {
        std::copy_n(Value(HeldValue(frame, Count(), frames)), size, value);
        return;
    }
    CurvePlace place = PlaceOnCurve(frame, Count(), frames, loops, ease == Ease::Smooth);
    const float* from = Value(place.from);
    const float* to = Value(place.to);
    for (int i = 0; i < size; ++i)
        value[i] = std::lerp(from[i], to[i], float(place.share));
}

}  // namespace engine
