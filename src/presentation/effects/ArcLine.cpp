#include "presentation/effects/ArcLine.h"

#include <algorithm>
#include <cmath>

#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Arc.h"

namespace quib {

REGISTER_COMPONENT(ArcLine)

void ArcLine::OnEnabled() {
    line = Get<LineRenderer>();
    std::fill_n(versions, 3, 0);
    if (!start || !end || !line) SetEnabled(false);
}

void ArcLine::OnLateFrame() {
    if (!start || !end || !line) return SetEnabled(false);
    const Transform& place = Owner().transform;
    const uint32_t now[] = {start->transform.Version(), end->transform.Version(), place.Version()};
    if (std::equal(now, now + 3, versions)) return;
    std::copy_n(now, 3, versions);

    const Arc arc(ToLocalPoint(place, start->transform, {0, 0, 0}),
                  ToLocalPoint(place, end->transform, {0, 0, 0}), height);
    const int count = std::max(2, int(std::nearbyint(arc.CalculateArcLength() * segmentsPerUnit)));
    line->points.clear();
    for (int i = 0; i < count; ++i)
        line->points.emplace_back(arc.Evaluate(float(i) / float(count - 1)), 0);
    if (top) {
        const auto highest = std::ranges::max_element(line->points, {}, &glm::vec3::y);
        top->transform.SetWorldPosition(place.ToWorld(*highest));
    }
}

}  // namespace quib
